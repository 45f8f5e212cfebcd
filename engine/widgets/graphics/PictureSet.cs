namespace LanternDrift.Engine;

/// <summary>
/// A named atlas of pictures, which a screen holds while it lives. Its file lists their addresses, one on a line. The
/// painter packs pixels by itself; a set only decides when its pictures are there.
/// </summary>
public sealed class PictureSet : IAsset<PictureSet>
{
    private readonly Dictionary<string, Picture> _pictures = [];

    /// <param name="pictures">Each is known by its file's name without the extension.</param>
    public PictureSet(string name, params IEnumerable<Picture> pictures)
    {
        Name = name;
        foreach (var picture in pictures)
            _pictures[Path.GetFileNameWithoutExtension(picture.Address)] = picture;
    }

    /// <summary>
    /// An image needs the set of this name. The listener hands it to the callback, at once or at any later time.
    /// </summary>
    public static event Action<string, Action<PictureSet>>? Wanted;

    public string Name { get; }

    public static PictureSet Read(AssetFile file) =>
        new(Path.GetFileNameWithoutExtension(file.Address),
            TextLines.Of(file.Text).Select(line => Assets.Get<Picture>(line.Text)));

    public Picture? Find(string name) => _pictures.GetValueOrDefault(name);

    internal static void Ask(string name, Action<PictureSet> answer) => Wanted?.Invoke(name, answer);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Wanted = null;
}
