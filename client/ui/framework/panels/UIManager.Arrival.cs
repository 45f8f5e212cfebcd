namespace LanternDrift.Client;

// A new screen asks for its pictures when it is there already. Until it has them, the window goes on showing the old one.
public sealed partial class UIManager
{
    private const string ArrivalLock = "UIManagerArrival";

    /// <summary>In seconds. After that an unfinished screen is better than one that stands still.</summary>
    private const float LongestArrival = 2;

    private UIPanelBase? _arriving;
    private double _arrivedAt;
    private int _arrivalFrame;

    private bool IsArrivalUnfinished =>
        _arriving is { IsDestroyed: false, SceneObject: var screen }
        && (Canvas.LacksPictures || LoadFileManager.IsExpectedIn(screen))
        && Time.UnscaledNow - _arrivedAt < LongestArrival;

    protected override void OnLateUpdate()
    {
        if (_arriving is null) return;

        // Nobody may press what can't be seen yet.
        if (IsArrivalUnfinished) UIScreenBlock.TryLock(ArrivalLock);
        else if (Time.Frame > _arrivalFrame) EndArrival();
    }

    /// <summary>
    /// Takes a frame at least, since only a frame with the new screen tells which of its pictures are still to be drawn.
    /// </summary>
    private void BeginArrival(UIPanelBase screen)
    {
        // It hides all this anyway.
        if (IsOpen<UILoading>()) return;

        _arriving = screen;
        _arrivedAt = Time.UnscaledNow;
        _arrivalFrame = Time.Frame;
        Canvas.KeepsPicture = true;
    }

    private void EndArrival()
    {
        _arriving = null;
        Canvas.KeepsPicture = false;
        UIScreenBlock.TryUnlock(ArrivalLock);
    }
}
