namespace LanternDrift.Client;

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

/// <summary>Forwards to the platform's component. A desktop has none: a request for deletion gets no answer.</summary>
public sealed class AccountManagerHelper(IAccountManagerWrapper? wrapper = null) : IAccountManagerWrapper
{
    public void SetLanguage(string lang) => wrapper?.SetLanguage(lang);

    public void DeletionAccount(AccountDeletionResultWrapperDelegate resultDelegate) =>
        wrapper?.DeletionAccount(resultDelegate);

    public void RevokeDeletion() => wrapper?.RevokeDeletion();

    public bool HasSubmitDeletionYet() => wrapper?.HasSubmitDeletionYet() ?? false;

    public long GetDeletionTimeRemaining() => wrapper?.GetDeletionTimeRemaining() ?? 0;

    public void SaveUserId(string userId) => wrapper?.SaveUserId(userId);
}

public sealed class TSLAccountManager
{
    private readonly AccountManagerHelper _managerHelper;

    public TSLAccountManager(int systemLanguage, IAccountManagerWrapper? wrapper = null)
        : this(new TSLLanguageProvider(systemLanguage), wrapper) { }

    public TSLAccountManager(TSLLanguageProvider provider, IAccountManagerWrapper? wrapper = null)
    {
        _managerHelper = new AccountManagerHelper(wrapper);
        SetLanguageProvider(provider);
    }

    public void SetLanguage(int systemLanguage) => SetLanguageProvider(new TSLLanguageProvider(systemLanguage));

    public void SetLanguageProvider(TSLLanguageProvider provider) => _managerHelper.SetLanguage(provider.GetLanguageRegionCode());

    public void DeletionAccount(TSLDeletionResultDelegate resultDelegate) =>
        _managerHelper.DeletionAccount(result => resultDelegate((TSLDeletionResult)result));

    public bool HasSubmitDeletionYet() => _managerHelper.HasSubmitDeletionYet();

    public long GetDeletionTimeRemaining() => _managerHelper.GetDeletionTimeRemaining();
}
