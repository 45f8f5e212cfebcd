namespace LanternDrift.Client;

/// <summary>The time and the beginning of one line of the log, in the colour of its level.</summary>
public sealed class LogRow : Component
{
    [Bound] private Button _button = null!;
    [Bound] private SceneObject _chosenMark = null!;
    [Bound] private Label _time = null!;
    [Bound] private Label _text = null!;
    [Bound] private Color _infoColor;
    [Bound] private Color _warnColor;
    [Bound] private Color _errorColor;

    internal void Show(LogHistory.Line line, bool isChosen, Action<LogHistory.Line> choose)
    {
        _chosenMark.Active = isChosen;
        _time.Text = $"{line.Time:HH:mm:ss.fff}";
        _text.Text = line.Text;
        _text.Color = line.Level switch { LogLevel.Info => _infoColor, LogLevel.Warn => _warnColor, _ => _errorColor };

        _button.ClearListeners();
        _button.Clicked += () => choose(line);
    }
}
