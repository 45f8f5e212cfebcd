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
        catch (Exception reason) when (reason is XmlException or InvalidDataException or FormatException)
        {
            throw file.Broken(reason);
        }
    }

    /// <param name="shown">A hidden group that takes the place of its visible neighbour, or nothing.</param>
    internal PictureLayer[] Layers(string shown)
    {
        if (_cuts.TryGetValue(shown, out var known)) return known;

        var layers = Cut(shown);
        _cuts[shown] = layers;
        return layers;
    }

    private static string? Id(XElement element) => element.Attribute("id")?.Value;

    private static PictureLayer ReadLayer(XElement root, XElement group, List<string> names)
    {
        var name = Id(group)!;
        var drift = float.Parse(group.Attribute("data-drift")?.Value ?? "0");
        var follows = names.IndexOf(group.Attribute("data-follows")?.Value ?? "");
        return new PictureLayer(name, new VectorPicture(new VectorPart(root, name)), drift, ReadJoint(group), follows);
    }

    private static Vector2? ReadJoint(XElement group) => group.Attribute("data-joint")?.Value.Split(',', ' ') switch
    {
        null => null,
        [var x, var y] => new Vector2(float.Parse(x), float.Parse(y)),
        _ => throw new FormatException($"the joint of {Id(group)} is not two numbers"),
    };

    private static void RefuseCircles(PictureLayer[] layers)
    {
        foreach (var layer in layers)
        {
            var steps = 0;
            for (var above = layer.Follows; above >= 0; above = layers[above].Follows)
            {
                steps++;
                if (steps > layers.Length) throw new InvalidDataException($"{layer.Name} follows itself");
            }
        }
    }

    private PictureLayer[] Cut(string shown)
    {
        var root = new XElement(_root);
        root.SetAttributeValue("viewBox", $"{-Overhang} 0 {Size.X + 2 * Overhang} {Size.Y}");
        if (shown != "") Show(root, shown);

        var groups = root.Elements(root.Name.Namespace + "g").ToList();
        var names = groups.ConvertAll(group => Id(group) ?? throw new InvalidDataException("every outermost group needs an id"));
        PictureLayer[] layers = [.. groups.Select(group => ReadLayer(root, group, names))];
        RefuseCircles(layers);
        return layers;
    }

    /// <summary>Groups that take each other's place share the start of their ids: face_neutral, face_happy.</summary>
    private void Show(XElement root, string id)
    {
        // Code chooses faces while frames are painted, where an exception would end the game.
        if (root.Descendants().FirstOrDefault(each => Id(each) == id) is not { } wanted)
        {
            Log.Error($"{_path}: no group is called \"{id}\"");
            return;
        }

        var family = id[..(id.IndexOf('_') + 1)];
        if (family != "")
        {
            foreach (var kin in wanted.Parent!.Elements())
            {
                if (Id(kin)?.StartsWith(family, StringComparison.Ordinal) == true) kin.SetAttributeValue("display", "none");
            }
        }

        wanted.SetAttributeValue("display", null);
    }
}
