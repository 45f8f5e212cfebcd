namespace LanternDrift.Engine;

/// <summary>A tree of objects written as text: a screen, a figure, a scene. The format is in this folder's README.</summary>
public sealed class Template : IAsset<Template>
{
    public const string Extension = ".prefab";

    /// <summary>What stands in for a broken template. It takes the parameter "reason".</summary>
    private const string Placeholder = "Kit/Broken.include";

    private Template(string address, TemplateElement root, params TemplateValue[] arguments)
    {
        Address = address;
        Root = TemplateBuilder.Build(Expansion.OfFile(root, arguments));
    }

    public string Address { get; }

    /// <summary>The file could not be understood, and the placeholder took its place.</summary>
    public bool IsBroken { get; private init; }

    /// <summary>The dormant original. Look at it or copy it, but leave it as it is.</summary>
    public SceneObject Root { get; }

    /// <summary>A broken file is logged with line and reason, and a placeholder that says the same takes its place.</summary>
    public static Template Read(AssetFile file)
    {
        try
        {
            return Parse(file.Text, file.Address);
        }
        catch (ContentException broken) when (Assets.Exists(Placeholder))
        {
            Log.Exception(broken);
            var sign = TemplateElement.Parse($"""<include src="{Placeholder}" component="{nameof(BrokenSign)}"/>""", file.Path);
            sign = sign with { Values = [.. sign.Values, new TemplateValue("reason", broken.Message, sign.Origin)] };
            var isScene = file.Address.EndsWith(Scenes.Extension, StringComparison.Ordinal);
            if (isScene) sign = new TemplateElement("scene", [], [sign], sign.Origin);
            return new Template(file.Address, sign) { IsBroken = true };
        }
    }

    /// <exception cref="ContentException">The text is broken.</exception>
    public static Template Parse(string xml, string address = "template")
    {
        var root = TemplateElement.Parse(xml, address);
        var name = new TemplateValue("name", root["name"] ?? Path.GetFileNameWithoutExtension(address), root.Origin);
        return new Template(address, root, name);
    }

    /// <summary>A live copy, in the parent's local space or at a place in the world. Its creation steps have run.</summary>
    public SceneObject Instantiate(SceneObject? parent = null, (Vector3 Position, Quaternion Rotation)? place = null)
    {
        var copy = Copying.Dormant(Root);
        copy.Attach(parent.IsNull() ? null : parent);
        if (place is { } wanted) (copy.Position, copy.Rotation) = wanted;
        copy.RefreshActivity();
        return copy;
    }
}
