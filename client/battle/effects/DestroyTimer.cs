namespace LanternDrift.Client;

/// <summary>Destroys its object some seconds after its start, on the world's clock: a pause takes nothing from them.</summary>
public sealed class DestroyTimer : Component
{
    [Bound] public float _time = 1;

    private double _endsAt;

    public static void After(SceneObject obj, float seconds) => obj.Add<DestroyTimer>()._time = seconds;

    protected override void OnStart() => _endsAt = Time.WorldNow + _time;

    protected override void OnUpdate()
    {
        if (Time.WorldNow >= _endsAt) SceneObject.Destroy();
    }
}
