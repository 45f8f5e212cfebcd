/*
 * Builds widgets from templates and checks the outcome: rarely used styles must settle with their
 * texts in place, and a faulty template must yield a visible sign instead of an exception.
 */
namespace LanternDrift.Tests;

public sealed class StyleTests : WidgetRun
{
    /// <summary>A style is read only when it is used, so these are the ones that the gallery doesn't use.</summary>
    [Fact]
    public void The_rarer_styles_build_and_come_to_rest()
    {
        Show("""
            <image style="backdrop" picture="Kit/title.png"/>
            <shape name="Shade" style="shade appears"/>
            <column style="plate">
              <shape style="well" height="8"/><shape style="tile" height="8"/><shape style="rule"/>
              <text style="alarm" text="Too short"/>
              <button style="primary large" text="Expedition"/>
              <button style="bare" size="64"/>
              <toggle style="switch" text="Music"/>
              <toggle style="check" text="Remember"/>
            </column>
            """);
        // Gives the shade time to fade in; its alpha must be exactly 1 afterwards.
        StepSeconds(0.3f);
        Assert.Equal(1, Hand.Find<WidgetGroup>("Shade").Alpha);
        Assert.Equal(["Too short", "Expedition", "Music", "Remember"], Hand.Texts());
    }

    [Fact]
    public void A_broken_template_shows_a_sign_with_its_file_and_line()
    {
        ExpectError("Bad.prefab:2");
        Template.Read(new AssetFile("Bad.prefab", "Bad.prefab", "", "<object>\n<text size='big'/></object>"u8.ToArray()))
            .Instantiate();
        Step();
        Assert.Contains(Hand.Texts(), text => text.Contains("Bad.prefab:2"));
    }
}
