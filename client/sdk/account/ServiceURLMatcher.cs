namespace LanternDrift.Client.Sdk;

/// <summary>Where a service lives.</summary>
public abstract class ServiceURLMatcher
{
    public abstract string URL();

    public abstract string FamilyRootDomain();

    public string URLWithURI(string uri) => URL() + uri;

    /// <param name="template">Has "{0}" where the root domain belongs.</param>
    public string FamilyBasedURLWithTemplate(string template) => template.Replace("{0}", FamilyRootDomain());
}

/// <summary>The account service belongs to no family of domains: its address is configured whole.</summary>
public sealed class UserIdentificationServiceURLMatcher(string domain) : ServiceURLMatcher
{
    public override string URL() => FamilyBasedURLWithTemplate(domain + "{0}");

    public override string FamilyRootDomain() => "";
}
