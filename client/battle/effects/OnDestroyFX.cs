namespace LanternDrift.Client;

/// <summary>Leaves an effect behind, once, when its object is hidden or destroyed.</summary>
public sealed class OnDestroyFX : Component
{
    [Bound] private SceneObject? _fxPrefab;

    /// <summary>For an effect without a <see cref="DestroyTimer"/> of its own.</summary>
    [Bound] private float _fxPlayTime = 1;

    private bool _play;

    public void PlayFX()
    {
        // A root that is no longer active is leaving with its world.
        if (_play || _fxPrefab is null || World.Instance is not { _FXRoot: { IsActiveInHierarchy: true } root }) return;

        _play = true;
        var effect = _fxPrefab.Copy(root);
        effect.Position = SceneObject.Position;
        effect.Rotation = SceneObject.Rotation;
        if (effect.Get<DestroyTimer>() is null) DestroyTimer.After(effect, _fxPlayTime);
    }

    protected override void OnDisable() => PlayFX();

    protected override void OnQuit() => _play = true;
}
