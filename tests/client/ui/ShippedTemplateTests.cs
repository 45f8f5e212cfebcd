/*
 * Builds the game's templates and scenes inside a logged-in game and collects what they refer to
 * that does not exist. Addresses finds them on disk, MissingThings reads a template before it is
 * instantiated, and the instance then lives for two frames, so that errors in its start-up
 * surface. Findings are gathered in one list and asserted at the end, so one run reports them
 * together, while an exception stops the run at once.
 */
namespace LanternDrift.Tests;

/// <summary>Holds every template and scene of the game against the code, the texts and the sounds.</summary>
public sealed class ShippedTemplateTests
{
    [Fact]
    public void Every_template_and_scene_is_made_without_an_error_and_names_only_what_exists()
    {
        using var game = new TestGame().LogIn();
        var canvas = UIManager.GetCanvas()!.SceneObject;
        var backstage = new SceneObject("Backstage") { Active = false };
        var addresses = Addresses();
        List<string> problems = [];

        foreach (var address in addresses)
        {
            var template = Assets.Get<Template>(address);
            problems.AddRange(MissingThings(template.Root).Select(thing => $"{address}: {thing}"));

            // A template with a Box somewhere inside needs the canvas above it, and one without is
            // made with no parent. Scenes and the root object go under the inactive backstage, so
            // that they do not start a second game.
            var isWidget = template.Root.GetInChildren<Box>(includeInactive: true) is not null;
            var instance = template.Instantiate(TakesOverTheGame(template) ? backstage : isWidget ? canvas : null);
            game.Step(2);
            instance.DestroyNow();
        }

        // Two known addresses must be among those found, or a wrong folder or filter would leave
        // the loop empty and the test green.
        Assert.Contains(UIHint.Address, addresses);
        Assert.Contains(SceneManager.FirstScene, addresses);
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    private static string[] Addresses() =>
    [
        .. Directory.EnumerateFiles(Folders.FindContent(), "*", SearchOption.AllDirectories)
            .Where(file => Path.GetExtension(file) is Template.Extension or Scenes.Extension)
            .Select(file => Path.GetRelativePath(Folders.FindContent(), file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal),
    ];

    /// <summary>These are built and copied but not woken: the tests that play the game do that.</summary>
    private static bool TakesOverTheGame(Template template) =>
        template.Address.EndsWith(Scenes.Extension, StringComparison.Ordinal) || template.Root.Get<MainSystem>() is not null;

    /// <summary>
    /// Empty sound names are allowed and skipped. A text is checked against the Traditional Chinese
    /// table only.
    /// </summary>
    private static IEnumerable<string> MissingThings(SceneObject root) =>
    [
        .. from text in root.GetAllInChildren<UILocalizeText>(includeInactive: true)
           where text.SceneObject.Get<Label>() is null
               || GameDataManager.GetData<CDatasetText_chinesetraditionalData>(text._key) is null
           select $"the key \"{text._key}\" on {text.SceneObject} has no text, or no label to show it",
        .. from control in root.GetAllInChildren<Control>(includeInactive: true)
           from sound in new[] { control.Sound, control.RefusedSound, (control as Toggle)?.OffSound }
           where !string.IsNullOrEmpty(sound) && !Assets.Exists(sound)
           select $"there is no sound {sound} for {control.SceneObject}",
    ];
}
