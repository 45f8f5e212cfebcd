using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>What a button on a page of the news does, as its template says.</summary>
public sealed class AnnouncementAcion
{
    /// <summary>Only a button can set the action off.</summary>
    [Bound] public Control? BindingGUI;

    [Bound] public eActionType ActionType;

    /// <summary>For <see cref="eActionType.OpenUI"/>: the screen's <see cref="eUIType"/>, then its values.</summary>
    [Bound] public int[] IntParams = [];

    private Action? _action;

    public enum eActionType { None, OpenUI }

    public void Init()
    {
        _action = null;
        if (ActionType == eActionType.OpenUI) InitOpenUI();
    }

    public void InitOpenUI()
    {
        if (BindingGUI is not Button button) return;
        if (IntParams is not [var screen, .. var values] || !Enum.IsDefined((eUIType)screen)) return;

        _action = () =>
        {
            RedirectionUI.Go((eUIType)screen, values);
            UIManager.CloseUIPanel<UIAnnouncement>();
        };
        button.Clicked += Invoke;
    }

    public void Invoke() => _action?.Invoke();
}
