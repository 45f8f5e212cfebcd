namespace LanternDrift.Client.Sdk;

/// <summary>What the reminders need to know of the player's state.</summary>
public interface IReminderFacts
{
    bool HasPlayerInfo { get; }

    /// <summary>In local time.</summary>
    bool GetFirstLoginTime(out DateTime time);

    /// <summary>Seconds; 0 when the energy is full.</summary>
    uint GetEnergyRecoverRemainTime(bool tofull);

    bool OwnsActor(uint actorId);
}

public enum NotificationImportance
{
    None = 0,
    Low = 2,
    Default = 3,
    High = 4,
}

public sealed record NotificationChannel(string Id, string Name, string Description, NotificationImportance Importance);

/// <summary>The platform's notifications.</summary>
public interface INotificationService
{
    bool HasPermission(string permission);

    /// <summary>Nobody waits for the player's answer.</summary>
    void RequestPermission(string permission);

    void RegisterChannel(NotificationChannel channel);

    /// <param name="fireTime">In local time.</param>
    void Schedule(string title, string text, DateTime fireTime);

    /// <summary>Called every frame, also while the window is minimised.</summary>
    void ShowDue();

    /// <summary>Withdraws those that wait and those that are shown.</summary>
    void CancelAll();
}

/// <summary>Reminds a player who has put the game aside: to come back on the second day, and when the energy is full.</summary>
[MonoSingleton(0)]
public sealed class LocalNotification : Component
{
    private const string Permission = "android.permission.POST_NOTIFICATIONS";
    private const string ChannelDescription = "Generic notifications";
    private const string TitleKey = "ui_general_0";
    private const string ReturnKey = "ad_03";
    private const string EnergyKey = "ad_04";

    private static readonly string _channelName = "channel_QUEL";

    public static LocalNotification? Instance { get; private set; }

    /// <summary>Set by the state that knows the player. Without it, there is nobody to remind.</summary>
    public static IReminderFacts? Player { get; set; }

    public INotificationService Service { get; set; } = new DesktopNotifications();

    public void Setup() => Service.RegisterChannel(new NotificationChannel(
        _channelName, UITools.GetLocalizeText(TitleKey), ChannelDescription, NotificationImportance.Default));

    public void SendMsg(string title, string text, DateTime fireTime) => Service.Schedule(title, text, fireTime);

    public void SendAllMsg()
    {
        if (Player is not { HasPlayerInfo: true } player) return;

        var now = Time.Clock.GetLocalNow().DateTime;
        if (player.GetFirstLoginTime(out var first))
        {
            Log.Info($"LogicPlayer.Instance.GetFirstLoginTime {first}");
            var noon = first.Date.AddDays(1).AddHours(12);
            if (now.Date == first.Date || !player.OwnsActor(GlobalDefine.ActorIdRoza))
                Remind(ReturnKey, now < noon ? noon : now.AddHours(1));
        }

        var remain = player.GetEnergyRecoverRemainTime(tofull: true);
        if (remain != 0) Remind(EnergyKey, now.AddSeconds(remain));
        Log.Info($"LogicPlayer.Instance.GetEnergyRecoverRemainTime {remain}");
    }

    public void CancelAll() => Service.CancelAll();

    protected override void OnCreate()
    {
        Instance = this;
        CancelAll();
        if (!Service.HasPermission(Permission)) Service.RequestPermission(Permission);
    }

    protected override void OnUpdate() => Service.ShowDue();

    protected override void OnPause(bool paused)
    {
        if (!paused)
        {
            CancelAll();
        }
        else if (Player is { HasPlayerInfo: true })
        {
            Setup();
            SendAllMsg();
        }
    }

    // A desktop keeps no reminders for a program that has ended.
    protected override void OnDestroy()
    {
        CancelAll();
        if (Instance == this) Instance = null;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Player = null;

    private void Remind(string textKey, DateTime time) =>
        SendMsg(UITools.GetLocalizeText(TitleKey), UITools.GetLocalizeText(textKey), time);
}
