namespace LanternDrift.Client;

/// <summary>Remembers how its heads were turned when it started.</summary>
public sealed class LookAtSun : Component
{
    [Bound] public SceneObject[] _heads = [];

    public Quaternion[] _originLocalRotation { get; private set; } = [];

    protected override void OnStart() => _originLocalRotation = Array.ConvertAll(_heads, head => head.LocalRotation);
}
