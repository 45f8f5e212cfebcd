namespace LanternDrift.Client.Sdk;

/// <summary>A platform without an account component: a request for deletion gets no answer, and nothing is kept.</summary>
public abstract class EmptyAccountManagerWrapper : IAccountManagerWrapper
{
    public void SetLanguage(string lang) { }

    public virtual void DeletionAccount(AccountDeletionResultWrapperDelegate resultDelegate) { }

    public void RevokeDeletion() { }

    public bool HasSubmitDeletionYet() => false;

    public long GetDeletionTimeRemaining() => 0;

    public void SaveUserId(string userId) { }
}

/// <summary>The one that the game uses, on the desktop too.</summary>
public sealed class AccountManagerWrapperAndroid : EmptyAccountManagerWrapper;

/// <summary>Keeps the request for deletion until the platform answers through the static entry.</summary>
public sealed class AccountManagerWrapperIOS : EmptyAccountManagerWrapper
{
    public const string TAG = nameof(AccountManagerWrapperIOS);

    private static AccountDeletionResultWrapperDelegate? deletionResultDelegate;

    public static void AccountManagerDeletionDelegate(int result)
    {
        UniformLogger.Info(TAG, "DeletionAccount ios callback");
        deletionResultDelegate?.Invoke(result);
    }

    public override void DeletionAccount(AccountDeletionResultWrapperDelegate resultDelegate) =>
        deletionResultDelegate = resultDelegate;

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => deletionResultDelegate = null;
}
