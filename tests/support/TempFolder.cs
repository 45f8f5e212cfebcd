namespace LanternDrift.Tests;

/// <summary>A folder that lasts as long as the test.</summary>
public sealed class TempFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("lantern-drift-test-").FullName;

    /// <summary>A content folder with the game's settings and labels, and nothing but the given files.</summary>
    public static TempFolder WithContent(params (string Path, string Text)[] files)
    {
        var folder = new TempFolder();
        foreach (var name in new[] { Settings.FileName, "labels.txt" })
            folder.Write(name, File.ReadAllText(System.IO.Path.Combine(Folders.FindContent(), name)));

        foreach (var (path, text) in files)
            folder.Write(path, text);

        return folder;
    }

    /// <summary>A copy of the game's content, in which the given files are added or replaced.</summary>
    public static TempFolder WithGameContent(params (string Path, string Text)[] files)
    {
        var folder = new TempFolder();
        var content = Folders.FindContent();
        foreach (var file in Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories))
        {
            var copy = System.IO.Path.Combine(folder.Path, System.IO.Path.GetRelativePath(content, file));
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        foreach (var (path, text) in files)
            folder.Write(path, text);

        return folder;
    }

    public string Write(string relativePath, string text)
    {
        var path = System.IO.Path.Combine(Path, relativePath);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return path;
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
