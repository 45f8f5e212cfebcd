using SkiaSharp;

namespace LanternDrift.Tests;

public sealed class InspectorTests
{
    [Theory]
    [InlineData("Set out", null)]
    [InlineData("label_lobby_id", "label_lobby_id")]
    [InlineData("<color=#FFB84D>stage_999_name</color> is won", "stage_999_name")]
    [InlineData("通关stage_101_name后开放", "stage_101_name")]
    [InlineData("Clear [%S1] first", "[%S1]")]
    public void A_key_is_found_anywhere_in_a_text(string text, string? key)
    {
        using var game = new TestGame().EnterLobby();
        UIHint.Open(null, text);
        game.Rest();

        Assert.Equal(key, Inspector.RawKeys().SingleOrDefault());
    }

    [Fact]
    public void A_template_counts_as_shown_only_while_it_is_seen()
    {
        using var game = new TestGame().EnterLobby();
        Assert.Contains(UIHint.Address, Inspector.ScreenTemplates());
        Assert.False(ShowsHint());

        UIHint.Open(null, "Ahoy");
        game.Rest();
        Assert.True(ShowsHint());

        UIManager.GetUIPanel<UIHint>()!.Hide();
        Assert.False(ShowsHint());

        static bool ShowsHint() => Inspector.Shown([UIHint.Address]).Any();
    }

    [Theory]
    [InlineData("#0E1726", 0, true)]
    [InlineData("#000000", 30, true)]
    [InlineData("#0E1726", 30, false)]
    public void A_picture_is_empty_with_nothing_on_its_ground_or_without_a_ground(string ground, int things, bool isEmpty)
    {
        using TempFolder folder = new();
        using SKBitmap picture = new(width: 10, height: 10);
        picture.Erase(SKColor.Parse(ground));
        for (var i = 0; i < things; i++)
            picture.SetPixel(i % 10, i / 10, new SKColor(255, 255, (byte)i));

        var file = Path.Combine(folder.Path, "picture.png");
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, data.AsSpan());

        Assert.Equal(isEmpty, Inspector.IsEmpty(file));
    }
}
