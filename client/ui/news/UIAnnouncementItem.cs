namespace LanternDrift.Client;

/// <summary>A page of the news. It is a plain copy inside its screen, and the panel manager never sees it.</summary>
public sealed class UIAnnouncementItem : UIPanelBase
{
    /// <summary>Leads to the main task that brings Ilvane, until she has joined.</summary>
    [Bound] private Button? _buttonGo;

    [Bound] private AnnouncementAcion?[] _actions = [];

    public void InitButtonGo()
    {
        if (_buttonGo is null) return;

        var hasJoined = LogicActor.Instance.DataMgrBaseId.Get(GlobalDefine.ActorIdRoza) is not null;
        _buttonGo.SetActive(!hasJoined);
        if (!hasJoined) _buttonGo.Clicked += GoToHerTask;
    }

    protected override void OnStart()
    {
        InitButtonGo();
        foreach (var action in _actions)
            action?.Init();
    }

    private static void GoToHerTask() =>
        GoButton.Follow(0, GlobalEnum.eUIType.UITask, [(int)eTaskType.eTaskType_NewMain, GlobalDefine.TaskIdGetRoza]);
}
