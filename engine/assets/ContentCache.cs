using System.IO.Compression;

namespace LanternDrift.Engine;

/// <summary>Downloaded files. Each is named by its SHA-256, so no name from outside ever becomes a path.</summary>
internal sealed class ContentCache(string folder)
{
    /// <summary>The file's bytes, or null when they aren't here or no longer are what the catalog says.</summary>
    public byte[]? Read(CatalogFile file)
    {
        try
        {
            return ReadStored(file) is { } bytes && Matches(file, bytes) ? bytes : null;
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException)
        {
            Log.Warn($"The cached copy of {file.Path} can't be read: {exception.Message}");
            return null;
        }
    }

    public void Write(CatalogFile file, byte[] bytes, bool compressed)
    {
        if (!Matches(file, bytes)) throw new ContentException(file.Path, "what arrived is not what the catalog lists");
        Folders.WriteWhole(PathOf(file, compressed), compressed ? Pack(bytes) : bytes);
        File.Delete(PathOf(file, !compressed));
    }

    private static bool Matches(CatalogFile file, byte[] bytes) =>
        bytes.Length == file.Size && CatalogFile.Sha256Of(bytes) == file.Sha256;

    private static byte[] Pack(byte[] bytes)
    {
        using var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Fastest)) zip.Write(bytes);
        return packed.ToArray();
    }

    private static byte[] Unpack(string path)
    {
        using var zip = new GZipStream(File.OpenRead(path), CompressionMode.Decompress);
        using var bytes = new MemoryStream();
        zip.CopyTo(bytes);
        return bytes.ToArray();
    }

    private byte[]? ReadStored(CatalogFile file)
    {
        var plain = PathOf(file, compressed: false);
        var packed = PathOf(file, compressed: true);
        if (File.Exists(packed)) return Unpack(packed);

        return File.Exists(plain) ? File.ReadAllBytes(plain) : null;
    }

    private string PathOf(CatalogFile file, bool compressed) =>
        Path.Combine(folder, "content", file.Sha256 + (compressed ? ".gz" : ""));
}
