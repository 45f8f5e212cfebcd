namespace LanternDrift.Engine;

[Tag("button")]
public sealed class Button : Control
{
    /// <summary>A series of hasty clicks is ignored, until it has lasted this many times <see cref="NoticeSeconds"/>.</summary>
    private const int LongestHaste = 3;

    private double _inSightFrom;
    private double _lastHastyClick = double.NegativeInfinity;

    public event Action? Clicked;

    /// <summary>
    /// Seconds for which it must have been in sight, and uncovered, before it takes a click. Whoever clicks sooner means what
    /// was there before, so this is for whatever spends something or gives it up.
    /// </summary>
    [Bound] public float NoticeSeconds { get; set; }

    /// <summary>Whether a player can have seen by now what a click would do.</summary>
    public bool IsNoticed
    {
        get
        {
            if (NoticeSeconds == 0) return true;

            var secondsInSight = Time.UnscaledNow - _inSightFrom;
            if (secondsInSight < NoticeSeconds) return false;

            var isStillHasty = Time.UnscaledNow - _lastHastyClick < NoticeSeconds;
            return !isStillHasty || secondsInSight >= LongestHaste * NoticeSeconds;
        }
    }

    private bool IsInSight => Input.HitAt(Box.ScreenRect.Center)?.IsInside(SceneObject) == true;

    /// <summary>Runs the listeners as a click does, even while the button is not interactable.</summary>
    public void Click()
    {
        Play(Sound);
        Clicked?.Invoke();
    }

    /// <summary>For a button that has come to do something else while it was in sight.</summary>
    public void BeNoticedAnew() => _inSightFrom = Time.UnscaledNow;

    public void ClearListeners() => Clicked = null;

    protected override void OnEnable()
    {
        base.OnEnable();
        BeNoticedAnew();
    }

    protected internal override void OnLateUpdate()
    {
        base.OnLateUpdate();

        // A frame that has built a whole screen is long over before anybody sees the picture.
        if (NoticeSeconds > 0 && (IsFresh || !IsInSight)) BeNoticedAnew();
    }

    private protected override void Operate(PointerEvent kind, Pointer pointer)
    {
        if (kind != PointerEvent.Click) return;

        if (IsNoticed) Click();
        else _lastHastyClick = Time.UnscaledNow;
    }
}
