using System.Xml;
using System.Xml.Linq;

namespace LanternDrift.Engine;

/// <summary>One of the outermost groups of a vector file, as a picture of the whole drawing's size.</summary>
/// <param name="Drift">From data-drift: its share of the camera's way.</param>
/// <param name="Joint">From data-joint: what it turns about, from the drawing's upper left corner.</param>
/// <param name="Follows">From data-follows: the layer that it hangs on, or -1.</param>
internal sealed record PictureLayer(string Name, VectorPicture Picture, float Drift, Vector2? Joint, int Follows);

/// <summary>A vector drawing whose outermost groups can move against each other.</summary>
public sealed class LayeredPicture : IAsset<LayeredPicture>
{
    /// <summary>What is kept of a layer beyond the left and right edges: room to drift, or the rest of a glow.</summary>
    internal const float Overhang = 80;

    private readonly string _path;
    private readonly XElement _root;
    private readonly Dictionary<string, PictureLayer[]> _cuts = [];

    private LayeredPicture(AssetFile file)
    {
        _path = file.Path;
        _root = VectorPicture.Parse(file);
        Size = new VectorPart(_root, null).Size;
    }

    public Vector2 Size { get; }

    public static LayeredPicture Read(AssetFile file)
    {
        try
        {
            var picture = new LayeredPicture(file);
            var layers = picture.Layers("");

            // A drawing with hidden groups waits for the graphic that tells which of them shows.
            if (!picture._root.Descendants().Attributes("display").Any())
                Array.ForEach(layers, layer => layer.Picture.InterpretAhead());
            return picture;
        }
        catch (Exception broken) when (broken is XmlException or InvalidDataException or FormatException)
        {
            throw new ContentException(file.Path, (broken as XmlException)?.LineNumber ?? 0, broken.Message);
        }
    }

    /// <param name="shown">A hidden group that takes the place of its visible neighbour, or nothing.</param>
    internal PictureLayer[] Layers(string shown) =>
        _cuts.TryGetValue(shown, out var layers) ? layers : _cuts[shown] = Cut(shown);

    private static string? Id(XElement element) => element.Attribute("id")?.Value;

    private static Vector2? ReadJoint(XElement group) => group.Attribute("data-joint")?.Value.Split(',', ' ') switch
    {
        null => null,
        [var x, var y] => new Vector2(float.Parse(x), float.Parse(y)),
        _ => throw new FormatException($"the joint of {Id(group)} is not two numbers"),
    };

    private PictureLayer[] Cut(string shown)
    {
        var root = new XElement(_root);
        root.SetAttributeValue("viewBox", $"{-Overhang} 0 {Size.X + 2 * Overhang} {Size.Y}");
        if (shown != "") Show(root, shown);

        var groups = root.Elements(root.Name.Namespace + "g").ToList();
        var names = groups.ConvertAll(group => Id(group) ?? throw new InvalidDataException("every outermost group needs an id"));
        var layers = groups.Select((group, i) => new PictureLayer(
            names[i],
            new VectorPicture(new VectorPart(root, names[i])),
            float.Parse(group.Attribute("data-drift")?.Value ?? "0"),
            ReadJoint(group),
            names.IndexOf(group.Attribute("data-follows")?.Value ?? ""))).ToArray();

        for (var first = 0; first < layers.Length; first++)
        {
            for (int at = first, steps = 0; at >= 0; at = layers[at].Follows)
                if (++steps > layers.Length) throw new InvalidDataException($"{names[first]} follows itself");
        }

        return layers;
    }

    /// <summary>Groups that take each other's place share the start of their ids: face_neutral, face_happy.</summary>
    private void Show(XElement root, string id)
    {
        var wanted = root.Descendants().FirstOrDefault(each => Id(each) == id)
            ?? throw new ContentException(_path, $"no group is called \"{id}\"");
        var family = id[..(id.IndexOf('_') + 1)];
        foreach (var other in wanted.Parent!.Elements()
            .Where(each => family != "" && Id(each)?.StartsWith(family, StringComparison.Ordinal) == true))
            other.SetAttributeValue("display", "none");
        wanted.SetAttributeValue("display", null);
    }
}
