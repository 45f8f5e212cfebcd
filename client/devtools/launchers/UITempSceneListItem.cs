/*
 * Shows one temp_scene record and launches its scene on a click; UITempSceneList sets _Data before
 * activating the row.
 */
namespace LanternDrift.Client;

/// <summary>One test scene.</summary>
public sealed class UITempSceneListItem : LauncherRow
{
    public CDatasetTemp_sceneData? _Data { get; set; }

    protected override void OnStart()
    {
        if (_Data is not { } scene) return;

        _textID.Text = $"ID:{AsId(scene.ID)}{AsName(scene.Notice)} Actor:{scene.Actor}"
            + $" Behaviors:{Listed(scene.Behaviors)} EverBullets:{Listed(scene.EverBullets)}";
        _textPath.Text = scene.Scene;
        _btnEnter.Clicked += () => TestLaunch.TempScene(scene);
    }

    /// <summary>
    /// Each id is followed by a comma, so 3 and 5 read "3,5," and an empty list gives empty text.
    /// </summary>
    private static string Listed(SVecI ids) => string.Concat(ids.Select(static id => $"{id},"));
}
