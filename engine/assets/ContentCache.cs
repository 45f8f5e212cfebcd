using System.IO.Compression;
using System.Text;
using LanternDrift.Records;

namespace LanternDrift.Engine;

/// <summary>Downloaded files. Each is named by its SHA-256, so no name from outside ever becomes a path.</summary>
internal sealed class ContentCache(string folder)
{
    private readonly string _files = Path.Combine(folder, "content");

    /// <summary>The file's bytes, or null when they aren't here or no longer are what the catalog says.</summary>
    public byte[]? Read(CatalogFile file)
    {
        try
        {
            return HeldFile.Insist(() => ReadStored(file)) is { } bytes && Matches(file, bytes) ? bytes : null;
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException)
        {
            Log.Warn($"The cached copy of {file.Path} can't be read: {exception.Message}");
            return null;
        }
    }

    /// <summary>
    /// What has arrived of a file that is not complete yet. It outlives a lost connection and the end of the game.
    /// </summary>
    public FileStream OpenPart(CatalogFile file)
    {
        Directory.CreateDirectory(_files);
        return new FileStream(PartOf(file), FileMode.OpenOrCreate, FileAccess.ReadWrite);
    }

    /// <summary>Keeps the part as the file, if it is what the catalog lists. Otherwise the next try begins anew.</summary>
    public void CompletePart(CatalogFile file, bool compressed)
    {
        var bytes = File.ReadAllBytes(PartOf(file));
        if (!Matches(file, bytes))
        {
            File.Delete(PartOf(file));
            throw new ContentException(file.Path, "what arrived is not what the catalog lists");
        }

        Folders.WriteWhole(PathOf(file, compressed), compressed ? Pack(bytes) : bytes);
        File.Delete(PathOf(file, !compressed));
        File.Delete(PartOf(file));
    }

    /// <summary>The catalog that was kept for this source, or null.</summary>
    public Catalog? ReadCatalog(string source)
    {
        try
        {
            return File.Exists(CatalogOf(source)) ? Catalog.Parse(File.ReadAllText(CatalogOf(source))) : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ContentException)
        {
            Log.Warn($"The kept catalog can't be read: {exception.Message}");
            return null;
        }
    }

    public void KeepCatalog(string source, Catalog catalog)
    {
        try
        {
            Folders.WriteWhole(CatalogOf(source), Encoding.UTF8.GetBytes(catalog.ToString()));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The catalog can't be kept: {exception.Message}");
        }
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

    private string PathOf(CatalogFile file, bool compressed) => Path.Combine(_files, file.Sha256 + (compressed ? ".gz" : ""));

    private string PartOf(CatalogFile file) => Path.Combine(_files, $"{file.Sha256}.part");

    private string CatalogOf(string source) =>
        Path.Combine(folder, "catalogs", $"{CatalogFile.Sha256Of(Encoding.UTF8.GetBytes(source))}.tsv");
}
