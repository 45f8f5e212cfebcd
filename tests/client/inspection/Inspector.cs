using System.Text.RegularExpressions;
using SkiaSharp;

namespace LanternDrift.Tests;

/// <summary>Finds the faults that anybody would see at a glance, on any screen.</summary>
internal static partial class Inspector
{
    /// <summary>The window is black where nothing is painted. The game's darkest colour is a blue.</summary>
    private const float MostBlackShare = 0.25f;

    private static readonly string[] _screenFolders = ["AddressableBundle/UI", "TSLSDK"];

    /// <summary>They lie among the screens and show nothing: a cover that takes clicks, and a light with a camera.</summary>
    private static readonly string[] _invisibleTemplates = ["ButtonUnlockHint_Empty", "PrefabModelView"];

    /// <summary>The words on the screen that are a text's key, or the place of an argument that nobody filled.</summary>
    public static IEnumerable<string> RawKeys() =>
        from label in Scenes.FindAll<Label>()
        where label.Enabled && label.IsSeen() && !IsInConsole(label)
        from key in RawKey().Matches(label.Text)
        select key.Value;

    public static bool IsEmpty(string pictureFile)
    {
        using var picture = SKBitmap.Decode(pictureFile);
        var pixels = picture.Pixels;
        var blackPixels = pixels.Count(pixel => pixel == SKColors.Black);
        return blackPixels > pixels.Length * MostBlackShare || Painter.IsBlank(pictureFile);
    }

    /// <summary>The addresses of all templates that make a screen, a popup or a tool.</summary>
    public static IEnumerable<string> ScreenTemplates()
    {
        return from folder in _screenFolders
               let path = Path.Combine(Folders.FindContent(), folder)
               from file in Directory.EnumerateFiles(path, "*" + Template.Extension, SearchOption.AllDirectories)
               where !_invisibleTemplates.Contains(Path.GetFileNameWithoutExtension(file))
               select Path.GetRelativePath(Folders.FindContent(), file).Replace('\\', '/');
    }

    /// <summary>Those of the templates of which a copy is to be seen now.</summary>
    public static IEnumerable<string> Shown(IEnumerable<string> addresses)
    {
        var byName = Scenes.Roots.SelectMany(root => root.Tree()).ToLookup(each => each.Name);
        return from address in addresses
               let original = Assets.Get<Template>(address).Root
               where byName[original.Name].Any(each => HasComponentsOf(original, each) && ShowsAnything(each))
               select address;
    }

    /// <summary>Its log and its hierarchy show keys on purpose.</summary>
    private static bool IsInConsole(Label label) => label.SceneObject.GetInParents<UICmd>() is not null;

    private static bool ShowsAnything(SceneObject root) =>
        root.GetAllInChildren<Graphic>().Any(graphic => graphic is not TouchArea && graphic.IsSeen());

    private static bool HasComponentsOf(SceneObject original, SceneObject copy) =>
        original.Components.All(wanted => copy.Components.Any(each => each.GetType() == wanted.GetType()));

    /// <summary>A key that the tables lack is shown as it is, so keys are known by their shape: "label_lobby_id".</summary>
    [GeneratedRegex(@"(?<![A-Za-z0-9_])[a-z]+(_[a-z0-9]+)+|\[%S\d+\]|\{\d+\}")]
    private static partial Regex RawKey();
}
