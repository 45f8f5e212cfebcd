namespace LanternDrift.Engine;

[Tag("button")]
public sealed class Button : Control
{
    /// <summary>A series of hasty clicks is ignored, until it has lasted this many times <see cref="NoticeSeconds"/>.</summary>
    private const int LongestHaste = 3;

    /// <summary>
    /// Whoever clicks sooner than this after it came in sight was clicking already. A later click was meant for it, so the next
    /// one isn't taken for haste.
    /// </summary>
    private const float ReactionSeconds = 0.4f;

    /// <summary>One that draws it, and one that begins when the player has the picture.</summary>
    private const int FramesUntilSeen = 2;

    private int _unseenInFrame;
    private double _inSightFrom;
    private double _lastHastyClick = double.NegativeInfinity;

    public event Action? Clicked;

    /// <summary>
    /// Seconds for which it must have been in sight, and uncovered, before it takes a click. Whoever clicks sooner means what
    /// was there before, so this is for whatever spends something or gives it up.
    /// </summary>
    [Bound] public float NoticeSeconds { get; set; }

    /// <summary>Whether a player can have seen by now what a click would do.</summary>
    public bool IsNoticed => NoticeSeconds == 0
        || SecondsInSight >= (IsInHaste ? LongestHaste : 1) * NoticeSeconds;

    private double SecondsInSight => Input.HeardSince - _inSightFrom;

    private bool IsInHaste => Input.HeardSince - _lastHastyClick < NoticeSeconds;

    private bool IsInSight => Input.HitAt(Box.ScreenRect.Center)?.IsInside(SceneObject) == true;

    /// <summary>Runs the listeners as a click does, even while the button is not interactable.</summary>
    public void Click()
    {
        Play(Sound);
        Clicked?.Invoke();
    }

    /// <summary>For a button that has come to do something else while it was in sight.</summary>
    public void BeNoticedAnew()
    {
        _unseenInFrame = Time.Frame;
        _inSightFrom = Time.UnscaledNow;
    }

    public void ClearListeners() => Clicked = null;

    protected override void OnEnable()
    {
        base.OnEnable();
        BeNoticedAnew();
    }

    protected internal override void OnLateUpdate()
    {
        base.OnLateUpdate();

        if (NoticeSeconds > 0 && !IsInSight) BeNoticedAnew();

        // Nobody sees it before the frame that draws it has ended, which takes long for a whole new screen.
        if (Time.Frame <= _unseenInFrame + FramesUntilSeen) _inSightFrom = Time.UnscaledNow;
    }

    private protected override void Operate(PointerEvent kind, Pointer pointer)
    {
        if (kind != PointerEvent.Click) return;

        if (IsNoticed) Click();
        else if (SecondsInSight < ReactionSeconds || IsInHaste) _lastHastyClick = Time.UnscaledNow;
    }
}
