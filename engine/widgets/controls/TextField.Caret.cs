namespace LanternDrift.Engine;

// Where the characters stand: the caret, the selection, and the sliding of a text that is larger than its field.
public sealed partial class TextField
{
    private const double BlinkSeconds = 1.06;

    /// <summary>Units from the start of a line, and lines from the first.</summary>
    private readonly record struct CaretSpot(float X, int Row);

    /// <summary>Shows the text. It slides within its parent, which should be a mask.</summary>
    [Bound] public Label? TextLabel { get; set; }

    /// <summary>A child of the text's label, pinned to the start of the first line.</summary>
    [Bound] public Graphic? Caret { get; set; }

    /// <summary>Pinned likewise. Several lines need three bands: for the first line, those between, and the last.</summary>
    [Bound] public List<Graphic> Selection { get; set; } = [];

    private bool HasSelection => _editor.SelectionStart != _editor.SelectionEnd;

    private static float RowHeight(Label label) => label.FontSize * label.LineHeight;

    private CaretSpot SpotOf(Label label, int index)
    {
        label.Text = Text;
        var x = label.OffsetOf(index) - label.OffsetOf(_editor.LineStart(index));
        return new CaretSpot(x, Text.AsSpan(0, index).Count('\n'));
    }

    /// <summary>The nearest index at which the caret can stand. By halving, since each measuring walks the whole text.</summary>
    private int IndexAt(Label label, CaretSpot place)
    {
        var stops = _editor.StopsOfRow(place.Row);
        var low = 0;
        var high = stops.Length - 1;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (Beyond(middle) > 0) high = middle;
            else low = middle;
        }

        return stops[Math.Abs(Beyond(low)) <= Math.Abs(Beyond(high)) ? low : high];

        float Beyond(int stop) => SpotOf(label, stops[stop]).X - place.X;
    }

    private void StepRows(int rows, bool selecting)
    {
        if (TextLabel is not { } label) return;

        var caret = SpotOf(label, _editor.Caret);
        _editor.MoveTo(IndexAt(label, caret with { Row = caret.Row + rows }), selecting);
    }

    private void ShowCaret(Label label, CaretSpot caret)
    {
        var isLit = (Time.UnscaledNow - _lastActivity) % BlinkSeconds < BlinkSeconds / 2;
        Caret?.Enabled = (IsFocused && isLit && !HasSelection) || Preview == ControlPreview.On;
        Caret?.Box.X = caret.X;
        Caret?.Box.Y = -caret.Row * RowHeight(label);
    }

    private void ShowSelection(Label label)
    {
        foreach (var band in Selection)
            band.Enabled = false;
        if (!IsFocused || !HasSelection) return;

        var start = SpotOf(label, _editor.SelectionStart);
        var end = SpotOf(label, _editor.SelectionEnd);
        if (start.Row == end.Row)
        {
            ShowBand(0, start, end.X, rows: 1);
            return;
        }

        ShowBand(0, start, label.Box.Width, rows: 1);
        ShowBand(1, new CaretSpot(0, start.Row + 1), label.Box.Width, rows: end.Row - start.Row - 1);
        ShowBand(2, end with { X = 0 }, end.X, rows: 1);

        void ShowBand(int index, CaretSpot from, float right, int rows)
        {
            if (index >= Selection.Count) return;

            var band = Selection[index];
            band.Enabled = true;
            band.Box.X = from.X;
            band.Box.Y = -from.Row * RowHeight(label);
            band.Box.Size = new Vector2(Math.Max(0, right - from.X), rows * RowHeight(label));
        }
    }

    /// <summary>The text slides only as far as it must to keep the caret in sight.</summary>
    private void SlideTo(Label label, CaretSpot caret)
    {
        if (!IsFocused)
        {
            label.Box.X = 0;
            label.Box.Y = 0;
            return;
        }

        var window = label.SceneObject.Parent!.Get<Box>()!.Size;
        var lineLength = SpotOf(label, _editor.LineEnd(_editor.Caret)).X;
        var width = window.X - 2 * (Caret?.Box.Width ?? 0);
        label.Box.X = -Slide(-label.Box.X, caret.X, lineLength, width);
        if (!Multiline) return;

        var step = RowHeight(label);
        label.Box.Y = Slide(label.Box.Y, caret.Row * step, SpotOf(label, Text.Length).Row * step, window.Y - step);
    }

    /// <summary>How much of the text has slid out of the window along one axis. It leaves no gap behind the end.</summary>
    private static float Slide(float hidden, float caret, float end, float room)
    {
        room = Math.Max(0, room);
        hidden = Math.Clamp(hidden, caret - room, caret);
        return Math.Max(0, Math.Min(hidden, end - room));
    }
}
