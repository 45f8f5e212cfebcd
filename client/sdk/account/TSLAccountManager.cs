namespace LanternDrift.Client.Sdk;

public enum TSLDeletionResult
{
    SubmitSuccess,
    Cancel,
    RepeatSubmit,
}

public delegate void TSLDeletionResultDelegate(TSLDeletionResult result);

public delegate void AccountDeletionResultWrapperDelegate(int result);

/// <summary>The platform's own account component, which alone can delete an account.</summary>
public interface IAccountManagerWrapper
{
    void SetLanguage(string lang);

    void DeletionAccount(AccountDeletionResultWrapperDelegate resultDelegate);

    void RevokeDeletion();

    bool HasSubmitDeletionYet();

    long GetDeletionTimeRemaining();

    void SaveUserId(string userId);
}

public sealed class TSLAccountManager
{
    private readonly AccountManagerHelper managerHelper;

    public TSLAccountManager(int systemLanguage, IAccountManagerWrapper? wrapper = null)
        : this(new TSLLanguageProvider(systemLanguage), wrapper) { }

    public TSLAccountManager(TSLLanguageProvider provider, IAccountManagerWrapper? wrapper = null)
    {
        managerHelper = new AccountManagerHelper(wrapper);
        SetLanguageProvider(provider);
    }

    public void SetLanguage(int systemLanguage) => SetLanguageProvider(new TSLLanguageProvider(systemLanguage));

    public void SetLanguageProvider(TSLLanguageProvider provider) => managerHelper.SetLanguage(provider.GetLanguageRegionCode());

    public void DeletionAccount(TSLDeletionResultDelegate resultDelegate) =>
        managerHelper.DeletionAccount(result => resultDelegate((TSLDeletionResult)result));

    public bool HasSubmitDeletionYet() => managerHelper.HasSubmitDeletionYet();

    public long GetDeletionTimeRemaining() => managerHelper.GetDeletionTimeRemaining();
}
