namespace LanternDrift.Client;

/// <summary>For the picture of the keys that walk: whoever tries one has understood, and the tutorial goes on.</summary>
public sealed class GuideMoveKeys : Component
{
    private static readonly Key[] _keys = [Key.W, Key.A, Key.S, Key.D, Key.Up, Key.Left, Key.Down, Key.Right];

    protected override void OnUpdate()
    {
        if (Array.Exists(_keys, Input.WasPressed)) UIGuide.Instance?.ToNext();
    }
}
