namespace LanternDrift.Client;

/// <summary>A named set of pictures that are read together. Its file lists their addresses, one on a line.</summary>
public sealed class SpriteAtlas(string name, IReadOnlyList<Picture> pictures) : IAsset<SpriteAtlas>
{
    public string Name => name;

    public IReadOnlyList<Picture> Pictures => pictures;

    internal static Action<string, Action<SpriteAtlas>>? Provider { get; set; }

    public static SpriteAtlas Read(AssetFile file) => new(
        Path.GetFileNameWithoutExtension(file.Address),
        [.. TextLines.Of(file.Text).Select(line => Assets.Get<Picture>(line.Text))]);

    /// <summary>Asks for an atlas by its name alone. The answer may come much later.</summary>
    public static void Request(string name, Action<SpriteAtlas> callback) => Provider?.Invoke(name, callback);
}
