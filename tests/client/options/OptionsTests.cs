using LanternDrift.Client.Sdk;
using static LanternDrift.Client.ClientOptions;
using static LanternDrift.Client.MainSystem;

namespace LanternDrift.Tests;

public sealed class OptionsTests
{
    private static readonly string[] _otherChoices =
        ["Graphics/low", "Edges/off", "Music/off", "Sound/off", "Stick/stick_fixed", "Vibration/off"];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_setting_takes_effect_at_once_and_survives_a_restart(bool closesFirst)
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonSettings", "Graphics/high");
        Assert.Equal((eURP_LV.eHigh, 0, 0, true), InForce());

        game.Choose(_otherChoices);
        Assert.Equal((eURP_LV.eLow, Mixer.SilentLevel, Mixer.SilentLevel, false), InForce());
        Assert.True(game.Logged("event setup_graphic optionno=3"));
        var firstOpenings = FirstOpenings();
        Assert.NotEqual(0, firstOpenings);
        if (closesFirst) game.Choose("UIOptions/ButtonClose");

        game.Restart();
        game.EnterLobby().Choose("ButtonSettings");
        Assert.Equal((eURP_LV.eLow, Mixer.SilentLevel, Mixer.SilentLevel, false), InForce());
        Assert.All(_otherChoices, choice => Assert.True(Hand.Find<Toggle>(choice).IsOn, choice));
        Assert.Equal(firstOpenings, FirstOpenings());

        game.Choose("Music/on");
        Assert.Equal((eURP_LV.eLow, 0, Mixer.SilentLevel, false), InForce());

        int FirstOpenings() => game.LogLines.Count(line => line.Text.Contains("event setup_passed", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("on", true)]
    [InlineData("off", false)]
    public void The_next_battle_has_the_chosen_edges(string edges, bool isSmooth)
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonSettings", $"Edges/{edges}", "UIOptions/ButtonClose");

        game.EnterBattle(101, 1);

        Assert.Equal(isSmooth, CameraController._Camera!.SmoothEdges);
    }

    [Fact]
    public void The_hidden_language_list_asks_and_then_starts_over_in_that_language()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonSettings");
        var row = Hand.Find("UIOptions").Part("Language");
        var englishFont = UIManager._LocalizeFont;
        Assert.False(row.Active);
        game.SwitchInHierarchy("Language");

        Choose("简体中文");
        game.Choose("UIConfirm/ButtonCancel");
        Assert.Equal(("English", English), (Hand.Find<Dropdown>("Languages").ChosenText, ClientOptions.Instance._Language));

        Choose("繁體中文");
        game.Click("UIConfirm/ButtonSubmit");
        game.StepUntil(() => GameStart.Instance.IsNotNull());
        game.EnterLobby().Choose("ButtonSettings");
        Assert.Contains("隱私權政策", Hand.Texts());
        Assert.NotSame(englishFont, UIManager._LocalizeFont);
        Assert.Contains("ClientOption_Language=41", File.ReadAllLines(Preferences.FilePath));

        void Choose(string language)
        {
            game.Choose("Languages");
            game.Click(Hand.FindText(language));
            game.Rest();
            Assert.Contains("Restart Game ?", Hand.Texts());
        }
    }

    [Fact]
    public void The_privacy_page_is_there_and_a_missing_browser_is_told()
    {
        using var game = new TestGame().EnterLobby();
        game.Choose("ButtonSettings");
        var page = "";
        Desktop.Run = (_, arguments) =>
        {
            page = arguments[^1];
            return Task.FromResult<string?>(null);
        };

        game.Choose("ButtonPrivacy");

        var address = $"{game.Server.HttpAddress}/privacy_policy";
        Assert.Equal(address, page);
        Assert.Contains("No browser could be opened.", Hand.Texts());
        using var browser = new HttpClient(new HttpClientHandler { UseProxy = false });
        using var answer = browser.Send(new HttpRequestMessage(HttpMethod.Get, address));
        Assert.True(answer.IsSuccessStatusCode);
    }

    private static (eURP_LV Graphics, float Music, float Sound, bool Vibrates) InForce() =>
        (MainSystem.Instance!._URP_LV, Mixer.GetLevel(SoundGroup.Music), Mixer.GetLevel(SoundGroup.SFX), Vibration._Enable);
}
