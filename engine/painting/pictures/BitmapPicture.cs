using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A picture out of pixels: a PNG, JPEG or WebP file.</summary>
internal sealed class BitmapPicture(byte[] file) : Picture
{
    private readonly SKImage _image = SKImage.FromEncodedData(file) ?? throw new InvalidDataException("this is no picture");

    public override Vector2 Size => new(_image.Width, _image.Height);

    internal override void Draw(SKCanvas canvas) =>
        canvas.DrawImage(_image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
}
