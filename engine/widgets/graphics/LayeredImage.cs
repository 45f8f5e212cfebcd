using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Shows a drawing whose layers move a little by themselves. Each layer is drawn once and then only moved.</summary>
public abstract class LayeredImage : Graphic
{
    private PictureLayer[] _layers = [];

    // For each layer: its pixels, and the way from these to the stroke's.
    private HeldRaster[] _held = [];
    private Matrix3x2[] _poses = [];

    /// <summary>From the drawing's units to the stroke's pixels.</summary>
    private Matrix3x2 _place;

    [Bound] public LayeredPicture? Picture { get; set; }

    /// <summary>Where the drawing stands in a box of another shape.</summary>
    [Bound] public Alignment Align { get; set; } = Alignment.Center;

    /// <summary>A hidden group of the drawing to show in place of its kin, such as "face_happy".</summary>
    [Bound] public string Show { get; set; } = "";

    /// <inheritdoc cref="Image.Late"/>
    [Bound] public bool Late { get; set; }

    /// <summary>Whether it fills its box and is cut, or fits into it.</summary>
    private protected abstract bool Covers { get; }

    private protected virtual bool HidesAllBehind => false;

    /// <summary>The motions are slow, and every change is painted anew, so they move less often than there are frames.</summary>
    private protected abstract int StepsPerSecond { get; }

    internal override bool MayOverflow => !Covers;

    /// <summary>How the layer lies at that time, in the drawing's units.</summary>
    private protected abstract Matrix3x2 PoseOf(PictureLayer[] layers, int index, double seconds);

    /// <summary>From -1 to 1 and back.</summary>
    /// <param name="period">In seconds.</param>
    /// <param name="phase">In periods.</param>
    private protected static float Wave(double seconds, float period, float phase = 0) =>
        MathF.Sin((float)(seconds % period / period + phase) * MathF.Tau);

    internal override int? Prepare(ref Stroke stroke, RasterCache rasters)
    {
        if (Picture is null || stroke.Color.Alpha == 0 || stroke.Ink.IsEmpty) return null;

        TakeLayers(Picture);
        var ratio = stroke.Size / Picture.Size;
        var scale = Covers ? Math.Max(ratio.X, ratio.Y) : Math.Min(ratio.X, ratio.Y);
        var corner = (stroke.Size - Picture.Size * scale) * Align.Shares();
        _place = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(corner);

        var isReady = OrderLayers(scale, stroke, rasters);
        if (!isReady && Late && rasters.CanWait)
        {
            rasters.LacksPictures = true;
            return null;
        }

        var look = PoseLayers(scale, stroke, rasters);
        if (Covers) stroke.IsOpaque = HidesAllBehind;
        else stroke.Ink = Reach();
        return look;
    }

    internal override void Paint(Brush brush, in Stroke stroke)
    {
        // Faded one by one, the layers would shine through each other.
        var canvas = brush.Canvas;
        var before = stroke.Color.Alpha == 255 ? canvas.Save() : canvas.SaveLayer(stroke.Ink, brush.Fill(stroke.Color));
        canvas.ClipRect(stroke.Ink);
        brush.Tint(stroke.Color.WithAlpha(255));
        for (var i = 0; i < _layers.Length; i++)
        {
            var raster = _held[i].Raster;
            if (raster.Image is not { } image) continue;
            var source = SKRect.Create(raster.Origin + raster.Ink.Location, raster.Ink.Size);
            canvas.SetMatrix(Brush.Convert(_poses[i] * stroke.Matrix));
            brush.DrawImage(image, source, raster.Ink, exact: stroke.IsAligned && IsShift(_poses[i]));
        }

        canvas.RestoreToCount(before);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        foreach (var layer in Picture?.Layers(Show) ?? [])
            layer.Picture.InterpretAhead();
    }

    /// <summary>Whether it neither turns nor scales.</summary>
    private static bool IsShift(in Matrix3x2 pose) => pose is { M11: 1, M12: 0, M22: 1 };

    private void TakeLayers(LayeredPicture picture)
    {
        _layers = picture.Layers(Show);
        if (_held.Length == _layers.Length) return;

        _held = new HeldRaster[_layers.Length];
        _poses = new Matrix3x2[_layers.Length];
    }

    /// <summary>Has workers draw the layers side by side. False while one that has no pixels at all is still in hand.</summary>
    private bool OrderLayers(float scale, in Stroke stroke, RasterCache rasters)
    {
        var isReady = true;
        for (var i = 0; i < _layers.Length; i++)
        {
            var layer = _layers[i].Picture;
            if (_held[i].NewSize(layer, layer.Size * scale, stroke, rasters) is not { } size) continue;
            if (!rasters.Order(layer, size) && !_held[i].Holds(layer, rasters)) isReady = false;
        }

        return isReady;
    }

    /// <summary>
    /// Chooses each layer's pixels and lays them as they lie at this moment. Gives a number that tells the look.
    /// </summary>
    private int PoseLayers(float scale, in Stroke stroke, RasterCache rasters)
    {
        var seconds = Math.Floor(Time.Now * StepsPerSecond) / StepsPerSecond;
        var look = HashCode.Combine(_layers, _place);
        for (var i = 0; i < _layers.Length; i++)
        {
            var layer = _layers[i].Picture;
            var raster = _held[i].Choose(layer, layer.Size * scale, stroke, rasters);
            _poses[i] = PixelsToStroke(layer, raster, PoseOf(_layers, i, seconds), stroke.IsAligned);
            look = HashCode.Combine(look, raster.Size, _poses[i]);
        }

        return look;
    }

    /// <summary>From a layer's pixels to the stroke's.</summary>
    private Matrix3x2 PixelsToStroke(VectorPicture layer, Raster raster, Matrix3x2 pose, bool isAligned)
    {
        var pixels = new Vector2(raster.Size.Width, raster.Size.Height);
        var toDrawing = Matrix3x2.CreateScale(layer.Size / pixels) * Matrix3x2.CreateTranslation(-LayeredPicture.Overhang, 0);
        var matrix = toDrawing * pose * _place;

        // A layer that only shifts goes from whole pixel to whole pixel: it stays sharp, and is far cheaper to draw.
        var isItsOwnSize = Vector2.Distance(new Vector2(matrix.M11, matrix.M22) * pixels, pixels) < 1;
        return isAligned && isItsOwnSize && IsShift(pose)
            ? Matrix3x2.CreateTranslation(Vector2.Round(matrix.Translation))
            : matrix;
    }

    /// <summary>All that the layers touch, with a soft edge around it.</summary>
    private SKRect Reach()
    {
        var reach = SKRect.Empty;
        for (var i = 0; i < _layers.Length; i++)
        {
            if (_held[i].Raster.Image is null) continue;
            var ink = Brush.Convert(_poses[i]).MapRect(_held[i].Raster.Ink);
            reach = reach.IsEmpty ? ink : SKRect.Union(reach, ink);
        }

        return SKRect.Inflate(reach, 1, 1);
    }
}
