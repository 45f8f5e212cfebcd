/*
 * Shows one toggle with three kinds of decoration in the game's UI and compares the enabled images
 * and the target graphic before and after a click.
 */
namespace LanternDrift.Tests;

public sealed class ToggleDecorationTests
{
    [Fact]
    public void Decorations_follow_their_toggle_from_the_start()
    {
        using var run = UIRun.WithGameContent();
        var toggle = run.Show("""
            <toggle name="Switch" size="100" tints="true">
              <ToggleSceneObjects _objectsOn="#Lit none" _objectsOff="#Dark"/>
              <ToggleTransparent _targetToggle="#Switch" _background="#Ground"/>
              <ToggleWithImage _targetToggle="#Switch" _imgOn="#On" _imgOff="#Off" ChangeTargetGraphic="true"/>
              <image name="Ground"/><image name="Lit"/><image name="Dark"/><image name="On"/><image name="Off"/>
            </toggle>
            """).Get<Toggle>()!;
        // Nothing has been clicked yet, so the decorations must have taken the off state by
        // themselves.
        Assert.Equal(("Ground Dark Off", "Off"), Seen());

        run.Click(toggle);

        // One click hides Ground, swaps Dark for Lit and Off for On, and moves the target graphic
        // along with the image.
        Assert.Equal(("Lit On", "On"), Seen());

        (string, string) Seen() => (
            string.Join(' ', toggle.SceneObject.GetAllInChildren<Image>()
                .Where(image => image.Enabled).Select(image => image.SceneObject.Name)),
            toggle.TargetGraphic!.SceneObject.Name);
    }
}
