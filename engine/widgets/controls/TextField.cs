namespace LanternDrift.Engine;

/// <summary>A text that the player types. It is "on" while it has the focus, which a press elsewhere takes away.</summary>
[Tag("field")]
public sealed partial class TextField : Control
{
    private const double DoubleClickSeconds = 0.35;

    private readonly LineEditor _editor = new();
    private long _focusFrame;
    private double _lastActivity;
    private double _lastPress = double.NegativeInfinity;

    /// <summary>The field that gets what is typed. While there is one, letters are not meant as commands.</summary>
    public static TextField? Focused { get; private set; }

    /// <summary>Only for a real change, by the player or by code.</summary>
    public event Action<string>? Changed;

    /// <summary>The player has pressed Enter in a field of one line.</summary>
    public event Action<string>? Submitted;

    /// <summary>The field has lost the focus, in whatever way.</summary>
    public event Action<string>? EditEnded;

    [Bound]
    public string Text
    {
        get => _editor.Text;
        set
        {
            var before = Text;
            SetSilently(value);
            if (Text != before) Changed?.Invoke(Text);
        }
    }

    /// <summary>How many characters the player may type; 0 for any number.</summary>
    [Bound] public int MaxLength { get; set; }

    /// <summary>It holds a number, which the press that enters the field selects: nobody wants to add digits to it.</summary>
    [Bound] public bool DigitsOnly { get; set; }

    /// <summary>Enter begins a new line and submits nothing. Lines don't wrap.</summary>
    [Bound] public bool Multiline { get; set; }

    /// <summary>Shows while the field is empty.</summary>
    [Bound] public Label? Placeholder { get; set; }

    /// <summary>Shows while <see cref="IsWrong"/> is set.</summary>
    [Bound] public Graphic? WrongMark { get; set; }

    [Bound("wrong")] public bool IsWrong { get; set; }

    public bool IsFocused => Focused == this;

    public override PointerEvent Handles => base.Handles | PointerEvent.Dragging;

    private protected override bool IsChosen => IsFocused;

    public void SetSilently(string text) => _editor.SetText(text);

    public void Focus()
    {
        if (IsFocused || !IsRunning || !Interactable) return;
        Focused?.Unfocus();
        Focused = this;
        _focusFrame = Time.Frame;
        _lastActivity = Time.UnscaledNow;
    }

    public void Unfocus()
    {
        if (!IsFocused) return;
        Focused = null;
        EditEnded?.Invoke(Text);
    }

    protected override void OnDisable() => Unfocus();

    protected internal override void OnUpdate()
    {
        // The press of a very short click may have opened this field's dialog in the same frame.
        var isPressedElsewhere = Input.PressInThisFrame is (true, var over) && over?.IsInside(SceneObject) != true;
        if (!Interactable || (isPressedElsewhere && Time.Frame != _focusFrame)) Unfocus();

        for (var i = 0; IsFocused && i < Input.Keystrokes.Count; i++)
        {
            var before = Text;
            Apply(Input.Keystrokes[i]);
            _lastActivity = Time.UnscaledNow;
            if (Text != before) Changed?.Invoke(Text);
        }
    }

    protected internal override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Placeholder?.Enabled = Text.Length == 0;
        WrongMark?.Enabled = IsWrong;
        if (TextLabel is not { } label) return;

        var caret = SpotOf(label, _editor.Caret);
        ShowCaret(label, caret);
        ShowSelection(label);
        SlideTo(label, caret);
    }

    private protected override void Operate(PointerEvent kind, Pointer pointer)
    {
        if (kind == PointerEvent.Press && !IsFocused) Play(Sound);
        if (kind is not (PointerEvent.Press or PointerEvent.Drag)) return;

        var isEntering = !IsFocused;
        Focus();
        _lastActivity = Time.UnscaledNow;
        if (TextLabel is { } label && label.Box.TryToLocal(pointer.Position, out var local))
        {
            var area = label.Box.Rect;
            var place = new CaretSpot(local.X - area.X, (int)((area.Top - local.Y) / RowHeight(label)));
            _editor.MoveTo(IndexAt(label, place), selecting: kind == PointerEvent.Drag || Input.IsHeld(Key.Shift));
        }

        if (kind != PointerEvent.Press) return;
        var isDoubleClick = Time.UnscaledNow - _lastPress < DoubleClickSeconds;
        if (isDoubleClick || (DigitsOnly && isEntering)) _editor.SelectAll();
        _lastPress = Time.UnscaledNow;
    }

    private void Apply(Keystroke stroke)
    {
        switch (stroke)
        {
            case { Text: { } typed }: Insert(typed); break;
            case { Key: Key.V, Control: true }: Insert(Clipboard.Text); break;
            case { Key: Key.A, Control: true }: _editor.SelectAll(); break;
            case { Key: Key.C or Key.X, Control: true } when _editor.Selected.Length > 0:
                Clipboard.Text = _editor.Selected;
                if (stroke.Key == Key.X) _editor.Erase(0);
                break;
            case { Key: Key.Left or Key.Right }: _editor.Step(stroke.Key == Key.Left ? -1 : 1, stroke.Shift); break;
            case { Key: Key.Up or Key.Down } when Multiline: StepRows(stroke.Key == Key.Up ? -1 : 1, stroke.Shift); break;
            case { Key: Key.Home }: _editor.MoveTo(_editor.LineStart(_editor.Caret), stroke.Shift); break;
            case { Key: Key.End }: _editor.MoveTo(_editor.LineEnd(_editor.Caret), stroke.Shift); break;
            case { Key: Key.Backspace or Key.Delete }: _editor.Erase(stroke.Key == Key.Backspace ? -1 : 1); break;
            case { Key: Key.Enter } when Multiline: Insert("\n"); break;
            case { Key: Key.Enter }:
                Unfocus();
                Submitted?.Invoke(Text);
                break;
        }
    }

    private void Insert(string text)
    {
        text = string.Concat(text.Where(Takes));
        if (text.Length > 0) _editor.Insert(text, MaxLength);
    }

    private bool Takes(char character)
    {
        if (character == '\n') return Multiline;
        return DigitsOnly ? char.IsAsciiDigit(character) : !char.IsControl(character);
    }
}
