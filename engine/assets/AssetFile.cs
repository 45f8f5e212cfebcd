using System.Text;
using System.Xml;

namespace LanternDrift.Engine;

/// <summary>A kind of asset, which knows how to read itself. One that is disposable is disposed when it is unloaded.</summary>
public interface IAsset<TSelf> where TSelf : class, IAsset<TSelf>
{
    /// <summary>Throws <see cref="ContentException"/> when the file is broken.</summary>
    static abstract TSelf Read(AssetFile file);
}

/// <summary>What lies behind an address.</summary>
/// <param name="Path">The file's place in the content, for messages and for its extension.</param>
/// <param name="Fragment">The part of the file that is meant: an id or a crop. Empty for all of it.</param>
public sealed record AssetFile(string Address, string Path, string Fragment, byte[] Bytes)
{
    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    /// <summary>What to throw where reading the file has failed, with the line if the reason knows it.</summary>
    internal ContentException Broken(Exception reason) =>
        new(Path, (reason as XmlException)?.LineNumber ?? 0, reason.Message);
}

/// <summary>Something authored is missing or broken. The message names file, line and reason.</summary>
public sealed class ContentException(string file, int line, string reason)
    : Exception(line > 0 ? $"{file}:{line}: {reason}" : $"{file}: {reason}")
{
    public ContentException(string file, string reason) : this(file, 0, reason) { }
}

/// <summary>A file as it is, read as text or as bytes.</summary>
public sealed class PlainFile(AssetFile file) : IAsset<PlainFile>
{
    public byte[] Bytes => file.Bytes;

    public string Text => file.Text;

    public static PlainFile Read(AssetFile file) => new(file);
}
