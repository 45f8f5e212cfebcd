namespace GameCenterPlugin;

/// <summary>The twin of a view that shows a body. When the body is gone it answers with the last that it knew.</summary>
internal abstract class BodyTwin : Twin, IView
{
    private Vector3 _lastPosition;
    private float _lastYaw;

    /// <summary>The battle that it was bound in, which need not be the current one.</summary>
    protected Battle Battle { get; private set; } = null!;

    protected Body? Body { get; private set; }

    public void BindDataC(Block block)
    {
        var uid = block.Read<ulong>(0);
        Body?.DismissView();
        if (Library.World?.Battle is not { } battle || Find(battle, uid) is not { } body)
        {
            Library.Log.Warning($"There is no {Class.Name} {uid} to bind a view to");
            return;
        }

        body.DismissView();
        body.View = this;
        Battle = battle;
        Body = body;
        OnBound();
    }

    public void IsEndC(Block block) => block.WriteFlag(0, Body?.IsGone ?? true);

    public override void OnDestroy() => Body?.DismissView();

    public virtual void Dismiss()
    {
        NotePlacement(blend: 1);
        Body = null;
    }

    public abstract void Play(in Cue cue);

    protected abstract Body? Find(Battle battle, ulong uid);

    protected virtual void OnBound()
    {
    }

    /// <summary>From the end, where the newborn are.</summary>
    protected static T? Among<T>(ReadOnlySpan<T> bodies, ulong uid) where T : Body
    {
        for (var i = bodies.Length - 1; i >= 0; i--)
        {
            if (bodies[i].Uid == uid) return bodies[i];
        }

        return null;
    }

    /// <summary>Interpolated between the places of the last two ticks, so that the view glides at any frame rate.</summary>
    protected void WritePlacement(Block block)
    {
        if (Body is not null) NotePlacement(Battle.Blend);
        block.Write(0, _lastPosition);
        block.Write(12, _lastYaw);
    }

    private void NotePlacement(float blend)
    {
        if (Body is null) return;

        var frame = Battle.Ground.Frame;
        _lastPosition = frame.PointToWorld(Body.Before + (Body.Position - Body.Before) * blend);
        _lastYaw = frame.YawOf(Body.Heading);
    }
}
