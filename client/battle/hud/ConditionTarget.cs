namespace LanternDrift.Client;

/// <summary>The line that says what the section asks of the squad.</summary>
public sealed class ConditionTarget : Component
{
    [Bound] public SceneObject? _bg { get; private set; }

    [Bound] public Label _textCondition { get; private set; } = null!;

    [Bound] public Label? _textBarCount { get; private set; }
}
