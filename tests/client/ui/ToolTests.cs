/*
 * Exercises the UITools helpers for texts, countdowns, pictures and scrolling, together with the
 * canvas's fonts and backdrop. A test opens its own UIRun and disposes of it at the end. WithText
 * supplies a table with a single row where the wording matters, and WithGameContent brings the
 * real tables and pictures. Pictures arrive some frames after they are requested, so those tests
 * let the run settle before they look at the image.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class ToolTests
{
    /// <summary>
    /// Shown in place of a picture that could not be loaded.
    /// </summary>
    private const string Warning = "AddressableBundle/Icon/Stage/BattleType_Warning.png";
    private const string Star = "Kit/star.png";

    /// <summary>
    /// Arguments are put in one after the other, so a first argument that itself reads [%S2] is
    /// filled by the second, giving "b before b, b". A placeholder without an argument stays
    /// visible, and an unknown key comes back as it is.
    /// </summary>
    [Theory]
    [InlineData("two", "a", "b", "b before a, a")]
    [InlineData("two", "a", null, "[%S2] before a, a")]
    [InlineData("two", "[%S2]", "b", "b before b, b")]
    [InlineData("unknown", "a", null, "unknown")]
    [InlineData("", "a", null, "")]
    public void Arguments_fill_numbered_placeholders(string key, string first, string? second, string expected)
    {
        using var run = WithText("text_english", "two", "[%S2] before [%S1], [%S1]");

        Assert.Equal(expected, UITools.GetLocalizeText(key, second is null ? [first] : [first, second]));
    }

    /// <summary>
    /// Here an inserted "{1}" is not filled again, unlike in the numbered placeholders above.
    /// Whatever is not a plain index with an argument stays as written and must not throw: spaces,
    /// a missing argument 2, a padding width, and an index too large for an int.
    /// </summary>
    [Theory]
    [InlineData("{1} and {0}", "2.5 and {1}")]
    [InlineData("{ {0 } {2} {0,99999999} {99999999999}", "{ {0 } {2} {0,99999999} {99999999999}")]
    public void A_spoken_text_takes_only_plain_numbers_in_braces(string contents, string expected)
    {
        using var run = WithText("text_d_english", "line", contents);

        Assert.Equal(expected, UITools.GetDialogueLocalizeText("line", "{1}", 2.5));
    }

    [Fact]
    public void A_typed_name_shows_as_it_stands_inside_a_text_with_markup()
    {
        using var run = WithText("text_english", "greeting", "<b>Hello</b> [%S1]");
        var label = run.Show("<text/>").Get<Label>()!;

        // Without Literal the typed color tag would be read as markup and vanish, as the bold tags
        // of the text do.
        label.Text = UITools.GetLocalizeText("greeting", Markup.Literal("<color=#FF0000>Mar"));

        // ShownLines may hold word joiners (U+2060), which cannot be seen, so they are removed
        // before comparing.
        Assert.Equal("Hello <color=#FF0000>Mar", label.ShownLines.Single().Replace("\u2060", ""));
    }

    /// <summary>
    /// 90,061 seconds are 1 day, 1 hour, 1 minute and 1 second, of which Normal keeps the two
    /// largest units. 86,399 is cut to 23 h 59 min and not rounded up. Energy shows the time within
    /// the day, so 90,125, or 1 day 01:02:05, loses its day. Negative time counts as zero.
    /// </summary>
    [Theory]
    [InlineData(90_061, UITools.eCountdownTextType.Normal, "01 d 01 h")]
    [InlineData(86_399, UITools.eCountdownTextType.Normal, "23 h 59 min")]
    [InlineData(90_125, UITools.eCountdownTextType.Energy, "01:02:05")]
    [InlineData(-5, UITools.eCountdownTextType.Energy, "00:00:00")]
    public void Countdowns_show_two_digits_of_the_largest_units(long seconds, UITools.eCountdownTextType type, string expected)
    {
        using var run = UIRun.WithGameContent();

        Assert.Equal(expected, UITools.GetCountdownText(seconds, type));
    }

    [Fact]
    public void Every_name_and_icon_of_an_enumeration_exists_and_other_values_give_nothing()
    {
        using var run = UIRun.WithGameContent();
        // GetValues sorts by value, so the ranges leave out the lowest weapon type and the highest
        // damage type, which are not asked for a name here.
        string[] names =
        [
            .. Enum.GetValues<eBattleAttr>().Select(UITools.GetBattleAttrName),
            .. Enum.GetValues<eSkillType>().Select(UITools.SkillTypeToLocalizeText),
            .. Enum.GetValues<eSortByActor>().Select(UITools.GetFilterName_SortByActor),
            .. Enum.GetValues<eSortByWeapon>().Select(UITools.GetFilterName_SortByWeapon),
            .. Enum.GetValues<eSortByItem>().Select(UITools.GetFilterName_SortByItem),
            .. Enum.GetValues<eOtherFilter>().Select(UITools.GetFilterName_Other),
            .. Enum.GetValues<eWeaponType>()[1..].Select(UITools.GetFilterName_WeaponType),
            .. Enum.GetValues<eDamageType>()[..^1].Select(UITools.GetFilterName_DmgType),
            .. Enumerable.Range(1, 5).Select(UITools.GetFilterName_Rarity),
            .. Enumerable.Range(0, 12).Select(team => UITools.GetLocalizeText(UITools.GetDefaultTeamName(team))),
        ];

        // A key without a text comes back unchanged, so a missing entry shows itself by its "ui_"
        // prefix.
        Assert.DoesNotContain(names, name => name == "" || name.StartsWith("ui_", StringComparison.Ordinal));
        Assert.All(Enumerable.Range(1, 6), number => Assert.True(
            Assets.Exists(UITools.GetWeaponTypeImgPath((eWeaponType)number))
            && Assets.Exists(UITools.GetDmgTypeImgPath((eDamageType)number))));
        // Both calls must give an empty string for the joined result to be empty.
        Assert.Equal("", UITools.GetBattleAttrName((eBattleAttr)29) + UITools.GetWeaponTypeImgPath(eWeaponType.CommonWeapon));
        Assert.Equal((0, 999), (UITools.GetBattleAttrOrder(eBattleAttr.HPMax), UITools.GetBattleAttrOrder(eBattleAttr.DMClassE)));
    }

    [Fact]
    public void A_text_with_a_key_waits_for_the_tables()
    {
        // WithFiles does not load the tables, so the label can start with a key that has no text
        // yet. Loading them later must fill it without a new label.
        using var run = UIRun.WithFiles(TextFile("text_english", "late", "Here"));
        var label = run.Show("<text key='late'/>").Get<Label>()!;
        Assert.Equal("", label.Text);

        run.LoadTables();

        Assert.Equal("Here", label.Text);
    }

    [Theory]
    [InlineData(ClientOptions.ChineseTraditional, "Fonts/Traditional.font", "Fonts/Default.font")]
    [InlineData(ClientOptions.English, "Fonts/Default.font", "Fonts/Traditional.font")]
    public void Texts_get_the_font_of_the_language_and_follow_a_change(int language, string font, string otherFont)
    {
        using var run = UIRun.WithGameContent(language);
        // The template names the wrong font on purpose, so the right one can only come from the
        // component.
        var label = run.Show($"<text component='UILocalizeFont' font='{otherFont}'/>").Get<Label>()!;
        Assert.Equal([Assets.Get<Font>(font), Assets.Get<Font>(font)], [Font.Default, label.Font]);

        ClientOptions.Instance._Language =
            language == ClientOptions.English ? ClientOptions.ChineseTraditional : ClientOptions.English;
        // The new language reaches the default font and the labels already shown through this
        // call.
        UIManager.ResetSystemFont();

        Assert.Equal([Assets.Get<Font>(otherFont), Assets.Get<Font>(otherFont)], [Font.Default, label.Font]);
    }

    [Fact]
    public void The_backdrop_follows_the_cameras_target_and_takes_a_new_still_for_each_blur()
    {
        using var run = UIRun.WithGameContent();
        var images = run.Canvas.GetAllInChildren<Image>(includeInactive: true);
        var live = images[0];
        var blurred = images[1];
        // The resize comes before the check, so the live image must show the camera's target as it
        // is after the change.
        Screen.Resize(1280, 720);
        Assert.Same(MainSystem.Instance!._MainCameraRenderTarget, live.Picture);

        UIManager.SetBlur3D(true);
        var still = blurred.Picture;
        // Blur is already on, yet the second call must replace the still, or the backdrop would
        // keep an old view.
        UIManager.SetBlur3D(true);
        Assert.Equal((false, true, false), (live.IsActive(), blurred.IsActive(), still == blurred.Picture));

        UIManager.SetBlur3D(false);
        Assert.Equal((true, false), (live.IsActive(), blurred.IsActive()));
    }

    [Fact]
    public void A_picture_that_fails_shows_the_warning_and_is_not_tried_again()
    {
        using var run = UIRun.WithGameContent();
        var first = run.Show("<image/>").Get<Image>()!;
        var second = run.Show("<image/>").Get<Image>()!;

        // The image is disabled as soon as the request is made and comes back with the warning.
        // The check is given the requested address, not the warning's, or it would refuse here.
        UITools.SetRawImage(first, "missing.png", hideWhenFailed: true, check: address => address == "missing.png");
        Assert.False(first.Enabled);
        run.Settle();
        UITools.SetRawImage(second, "missing.png");
        // One frame is enough for the second image, because the failure is remembered and nothing
        // is loaded.
        run.Step();

        Assert.Equal((true, Warning, Warning), (first.Enabled, first.Picture?.Address, second.Picture?.Address));
    }

    /// <summary>
    /// In the first row the late failure of the old request must not cover the star with the
    /// warning. In the second an empty address drops the request before it.
    /// </summary>
    [Theory]
    [InlineData("missing.png", Star, true, Star)]
    [InlineData(Star, "", true, null)]
    [InlineData("", Star, false, null)]
    public void Only_the_latest_request_reaches_an_image_and_only_if_its_check_agrees(
        string first, string second, bool agrees, string? shown)
    {
        using var run = UIRun.WithGameContent();
        var image = run.Show("<image/>").Get<Image>()!;

        UITools.SetRawImage(image, first);
        UITools.SetRawImage(image, second, check: _ => agrees);
        run.Settle();

        Assert.Equal(shown, image.Picture?.Address);
    }

    /// <summary>
    /// A step is 100 + 10, so index 3 lies at 330. Ten cells take 1090 and the view 320, which caps
    /// the offset at 770 where index 9 would ask for 990. An index equal to the count gives 0, and
    /// so do three cells, which take just 320 and fit.
    /// </summary>
    [Theory]
    [InlineData(true, 10, 0, 0)]
    [InlineData(true, 10, 3, 330)]
    [InlineData(true, 10, 9, 770)]
    [InlineData(true, 10, 10, 0)]
    [InlineData(false, 10, 3, 330)]
    [InlineData(true, 3, 2, 0)]
    [InlineData(false, 2, 1, 0)]
    public void Aligning_brings_an_item_to_the_start_as_far_as_the_list_reaches(bool vertical, int count, int index, float offset)
    {
        using var run = UIRun.WithGameContent();
        var style = vertical ? "scrolls" : "scrolls-across";
        var view = run.Show($"<scroll style='{style}' size='320'><object size='1090'/></scroll>").Get<ScrollView>()!;
        // Starts away from zero, so that an expected 0 has to be set by the call.
        view.Offset = new Vector2(50);

        UITools.SetScrollRectAlign(view, cellSize: 100, index, count, vertical, spacing: 10);

        Assert.Equal(offset, view.Offset.Length(), tolerance: 0.01);
    }

    /// <summary>
    /// Key and contents go into the JSON unescaped, so they must not hold quotes or backslashes.
    /// </summary>
    private static (string, string) TextFile(string file, string key, string contents) =>
        ($"AddressableBundle/GameData/{file}.json", $$"""[{"ID": "{{key}}", "Contents": "{{contents}}"}]""");

    /// <summary>
    /// The tables are loaded on return, and the caller has to dispose of the run.
    /// </summary>
    private static UIRun WithText(string file, string key, string contents)
    {
        var run = UIRun.WithFiles(TextFile(file, key, contents));
        run.LoadTables();
        return run;
    }
}
