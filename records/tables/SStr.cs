using System.Text;

namespace LanternDrift.Records;

/// <summary>A text inside a record. Converts to <c>string</c> by itself, and is never null.</summary>
public readonly struct SStr
{
    private readonly Image _image;

    public SStr(ReadOnlySpan<byte> utf8) => _image = Image.Of(utf8);

    /// <summary>The text stays in memory until the process ends: this is for tables, not for passing texts around.</summary>
    public SStr(string text) : this(Encoding.UTF8.GetBytes(text))
    {
    }

    public string Text => Encoding.UTF8.GetString(Utf8);

    public ReadOnlySpan<byte> Utf8 => _image.As<byte>();

    public bool IsEmpty => _image.Count == 0;

    /// <summary>Where the text lies, ended by a zero byte; 0 when it is empty.</summary>
    public nint Address => _image.Address;

    public static implicit operator string(SStr text) => text.Text;

    public override string ToString() => Text;
}
