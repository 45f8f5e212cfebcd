/*
 * Shows a number in the world and keeps it turned like the camera. Setting Value writes the text
 * and raises "Play"; once the animator has cleared that flag, the next update destroys the object.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>A number that its animator moves. It goes when the animator clears "Play".</summary>
public sealed class FX_TextDamage : Component
{
    private static readonly int _hashPlay = Animator.Id("Play");

    private WorldText? _text;
    private Animator? _animator;
    private int _value;

    public int Value
    {
        get => _value;
        set
        {
            // An equal value is not skipped, so setting it again raises "Play" again.
            _value = value;
            SetDirty();
        }
    }

    public void SetDirty()
    {
        if (_animator is not null)
        {
            SceneObject.Active = true;
            _animator.SetBool(_hashPlay, true);
        }

        _text?.Text = _value.ToString();
    }

    protected override void OnCreate()
    {
        _text = SceneObject.GetInChildren<WorldText>(includeInactive: true);
        _animator = SceneObject.GetInChildren<Animator>(includeInactive: true);
    }

    protected override void OnUpdate()
    {
        // Without an animator there is no end signal, so the number stays until other code removes
        // it.
        if (_animator is not null && !_animator.GetBool(_hashPlay)) SceneObject.Destroy();
        else if (CameraController._Camera is { } camera) SceneObject.Rotation = camera.SceneObject.Rotation;
    }
}
