namespace GameCenterPlugin;

/// <param name="Text">The text key of a tip.</param>
internal readonly record struct BattleEvent(World.EventType Type, int Number = 0, string? Text = null);

internal readonly record struct CameraMove(int Id, float Seconds, float Tilt, float Zoom);

/// <param name="Way">Where the blow was heading.</param>
/// <param name="Damage">Below 0 for healing.</param>
internal readonly record struct HitReport(Vector2 Way, int BulletId, float Damage, Actor.DamageStatus Status);

internal enum CueKind { Hit, Action, Effect, BuffEffects, HitScenery }

/// <summary>Something for one view to play.</summary>
internal readonly record struct Cue(IView View, CueKind Kind, int Number, HitReport Hit);

/// <summary>What the battle has to tell, kept until somebody takes it. Nothing that is put here acts back on the fight.</summary>
internal sealed class News
{
    /// <summary>More than the busiest update brings. It is reached only when nobody takes any.</summary>
    private const int MostCues = 2048;
    private const int MostEvents = 256;

    private bool _isOpen;

    public Queue<Cue> Cues { get; } = new(MostCues);

    public Queue<BattleEvent> Events { get; } = new(MostEvents);

    /// <summary>The camera can follow only one wish, the latest.</summary>
    public CameraMove? Camera { get; set; }

    public bool HasEvents => Events.Count > 0;

    /// <summary>Nothing is told before the start or after the end.</summary>
    public void Raise(World.EventType type, int number = 0, string? text = null)
    {
        if (type == World.EventType.eStart) _isOpen = true;
        if (!_isOpen) return;

        var isEnd = type is World.EventType.eSuccessEnd or World.EventType.eFailEnd;
        if (isEnd || Events.Count < MostEvents) Events.Enqueue(new BattleEvent(type, number, text));
        if (isEnd) _isOpen = false;
    }

    public void Cue(Body body, CueKind kind, int number = 0, HitReport hit = default)
    {
        if (body.View is { } view && Cues.Count < MostCues) Cues.Enqueue(new Cue(view, kind, number, hit));
    }

    /// <summary>Shows what a behavior looks like, without what it fires.</summary>
    public void Show(Unit unit, BehaviorRule behavior)
    {
        foreach (var gesture in behavior.Gestures)
        {
            switch (gesture.Kind)
            {
                case GestureKind.Act: Cue(unit, CueKind.Action, gesture.Number); break;
                case GestureKind.Effect: Cue(unit, CueKind.Effect, gesture.Number); break;
                case GestureKind.Shake: Raise(World.EventType.eCameraShake, gesture.Number); break;
                case GestureKind.Camera: Camera = gesture.Camera; break;
            }
        }
    }
}
