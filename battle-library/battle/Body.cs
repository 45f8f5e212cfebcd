namespace GameCenterPlugin;

/// <summary>Whatever shows a body to the player.</summary>
internal interface IView
{
    /// <summary>The last chance to read the body: it is about to become another.</summary>
    void Dismiss();
}

/// <summary>Anything that has a place in the battle: a keeper, a creature, a shot or a pickup.</summary>
internal abstract class Body
{
    /// <summary>Never given twice in a battle, whereas the object is used again. See <see cref="Handle{T}"/>.</summary>
    public ulong Uid;

    public Vector2 Position;

    /// <summary>The position a tick ago.</summary>
    public Vector2 Before;

    /// <summary>Of length 1.</summary>
    public Vector2 Heading;

    /// <summary>Dead, spent or collected.</summary>
    public bool IsGone;

    /// <summary>No rule may depend on this, nor on <see cref="View"/>: views come when the machine has time for them.</summary>
    public bool WasAnnounced;

    public IView? View;

    /// <summary>Its row in the actor, mob or bullet table.</summary>
    public abstract int TableId { get; }

    /// <summary>In units a second.</summary>
    public Vector2 Velocity => (Position - Before) * Ticks.PerSecond;

    public void DismissView()
    {
        View?.Dismiss();
        View = null;
    }

    protected void Appear(ulong uid, Vector2 position, Vector2 heading)
    {
        Uid = uid;
        Position = position;
        Before = position;
        Heading = heading;
        IsGone = false;
        WasAnnounced = false;
    }
}
