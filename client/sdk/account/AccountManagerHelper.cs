namespace LanternDrift.Client.Sdk;

/// <summary>Forwards to the platform's account component.</summary>
public class AccountManagerHelper(IAccountManagerWrapper? wrapper = null)
{
    public const string TAG = nameof(AccountManagerHelper);

    private readonly IAccountManagerWrapper accountManagerWrapper = wrapper ?? new AccountManagerWrapperAndroid();

    public virtual void SetLanguage(string lang) => accountManagerWrapper.SetLanguage(lang);

    public virtual void DeletionAccount(AccountDeletionResultWrapperDelegate resultDelegate) =>
        accountManagerWrapper.DeletionAccount(resultDelegate);

    public virtual void RevokeDeletion() => accountManagerWrapper.RevokeDeletion();

    public virtual bool HasSubmitDeletionYet() => accountManagerWrapper.HasSubmitDeletionYet();

    public virtual long GetDeletionTimeRemaining() => accountManagerWrapper.GetDeletionTimeRemaining();

    public virtual void SaveUserId(string userId) => accountManagerWrapper.SaveUserId(userId);
}
