/*
 * Plays the start of the game against a content folder that the tests can extend, damage or move
 * away. The constructor builds that source and names it in the settings, after which the game
 * finds its updates there. A typical test changes files with Remove and Write, steps the game
 * until AwaitBox sees the expected box, and answers it with a click. Results are read from the
 * screen, the log and LoadFileManager._IsDownloadFinish, the gate that must stay closed until the
 * content is complete.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

/// <summary>The game with a content source that has its own files, and two new ones: one under "pk", one under "ncpk".</summary>
public sealed class DownloadTests : IDisposable
{
    private const string Picture = "AddressableBundle/Art/new.txt";
    private const string Sound = "AddressableBundle/Audio/new.txt";
    private const string Table = "AddressableBundle/GameData/version.json";

    /// <summary>
    /// The two files add up to 1,500,000 bytes. Divided by 1,048,576 that is the 1.431MB on offer,
    /// and the picture alone is 0.954MB or 66.67% of it.
    /// </summary>
    private readonly TempFolder _source =
        TempFolder.WithGameContent((Picture, new string('p', 1_000_000)), (Sound, new string('s', 500_000)));

    private readonly TestGame _game;

    public DownloadTests()
    {
        var settings = new Dictionary<string, string> { ["content.source"] = _source.Path };
        _game = new TestGame(change: options => options with { Settings = settings });
    }

    private static DownloadManager Downloads => DownloadManager._Instance;

    public void Dispose()
    {
        // The game is shut down first, so the source folder still exists for as long as the game
        // may use it.
        _game.Dispose();
        _source.Dispose();
    }

    [Fact]
    public void New_content_is_offered_shown_as_it_arrives_and_not_asked_for_again()
    {
        AwaitBox("Download 1.431MB");
        Assert.False(_game.Logged("patch_start"));
        _game.Click("OK");
        AwaitText("66.67% (0.954MB/1.431MB)");
        _game.StepUntil(() => MainSystem.IsInit);

        Assert.Equal(500_000, Assets.Get<PlainFile>(Sound).Bytes.Length);
        Assert.Equal(["", ".gz"], Directory.GetFiles(Path.Combine(Folders.Cache, "content")).Select(Path.GetExtension).Order());
        // Nobody clicks after the restart, so a second offer would leave the wait below hanging.
        _game.Restart();
        _game.StepUntil(() => MainSystem.IsInit);
    }

    [Fact]
    public void The_local_server_plays_by_the_tables_that_the_client_has_downloaded()
    {
        const string variables = "AddressableBundle/GameData/var_int.json";
        // Remove returns the text it deletes, so the table goes back with a single value changed
        // from 50 to 7.
        _source.Write(variables, Remove(variables).Replace("""{"ID": 202, "Value": 50}""", """{"ID": 202, "Value": 7}"""));
        Remove(Picture);
        Remove(Sound);
        _game.LogIn();

        var jewels = _game.Server.Player.Amount(AttributeIds.Jewel);
        // The first change of name is free and the second is paid. A server that kept the game's
        // own table would take 50 jewels, not 7.
        LogicPlayer.Instance.SendChangePlayerName("Free of charge");
        LogicPlayer.Instance.SendChangePlayerName("Seven jewels");
        _game.Settle();
        Assert.Equal(jewels - 7, _game.Server.Player.Amount(AttributeIds.Jewel));
    }

    [Fact]
    public void Declining_quits()
    {
        AwaitBox("New content");
        _game.Click("Cancel");
        Assert.Equal((true, false), (Application.IsQuitting, LoadFileManager._IsDownloadFinish));
    }

    /// <summary>
    /// Null leaves the file missing; the text stands for a file that arrives with other contents
    /// than the catalog promised.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("not what the catalog lists")]
    public void A_download_that_fails_keeps_the_gate_closed_and_a_retry_needs_no_second_yes(string? whatArrives)
    {
        AwaitBox("New content");
        // The file is spoilt only after the box has appeared, when the catalog already lists it,
        // so it is the download that fails and not the check before it.
        Remove(Sound);
        if (whatArrives is not null) _source.Write(Sound, whatArrives);
        _game.Click("OK");
        AwaitBox("The download broke off");
        Assert.Equal((false, false), (_game.Logged("patch_ok"), LoadFileManager._IsDownloadFinish));

        // The mended text differs from the file first listed, so the retry has to read the catalog
        // again to accept it.
        _source.Write(Sound, "mended");
        RetryAndStart();
        Assert.Equal("mended", Assets.Get<PlainFile>(Sound).Text);
    }

    [Fact]
    public void A_source_out_of_reach_is_told_in_the_players_language()
    {
        ClientOptions.Instance._Language = ClientOptions.ChineseTraditional;
        Directory.Move(_source.Path, _source.Path + "-away");
        AwaitBox("遊戲資料載入失敗");

        // Moving the folder back lets the retry succeed and also lets Dispose find it under its
        // own path.
        Directory.Move(_source.Path + "-away", _source.Path);
        _game.Click("OK");
        AwaitBox("發現新內容");
    }

    [Fact]
    public void A_failed_measuring_does_not_count_as_nothing_to_download()
    {
        // The handler strikes between the arrival of the table and the measuring of the sizes, so
        // a listed file is gone when its size is wanted.
        Downloads._OnDownloadTableFinish += () => Remove("AddressableBundle/Audio/Music/danger.ogg");
        AwaitBox("The update check failed");
        Assert.False(LoadFileManager._IsDownloadFinish);
    }

    /// <summary>
    /// Without the last two values the file is missing. With them it is present but broken, because
    /// dropping a bracket or a comma makes the JSON invalid.
    /// </summary>
    [Theory]
    [InlineData(Table, "The game data didn't load")]
    [InlineData(Table, "The game data didn't load", "]", "")]
    [InlineData(Table, "The game data didn't load", "},", "}")]
    [InlineData(MainSystem.Address, "The game couldn't start")]
    [InlineData("AddressableBundle/Default/UICanvas.prefab", "The game couldn't start")]
    [InlineData(UILoginRelease.Address, "The game couldn't start")]
    public void Content_that_the_start_lacks_is_told_and_can_be_fetched_again(
        string address, string title, string? sound = null, string? damage = null)
    {
        var text = Remove(address);
        if (sound is not null)
        {
            // Here sound is the intact piece of text that damage replaces; it has nothing to do
            // with the Sound address.
            _source.Write(address, text.Replace(sound, damage));
            _game.ExpectError("no valid JSON");
        }

        // Without the two new files there is nothing to agree to, so the start runs into the
        // damaged content with no click in between.
        Remove(Picture);
        Remove(Sound);
        AwaitBox(title);

        _source.Write(address, text);
        RetryAndStart();
        _game.StepUntil(UIManager.IsOpen<UILoginRelease>);
        // The extra steps give a second login panel, left over from the failed start, time to show
        // up.
        _game.Step(10);
        Assert.Single(UIPanelBase._Panels.OfType<UILoginRelease>());
    }

    [Theory]
    [InlineData(MainSystem._LobbyScenePath)]
    [InlineData(MainSystem._LobbyScenePath, "<scene")]
    [InlineData(UILobbyMain.Address)]
    public void A_lobby_that_lacks_a_file_says_so_and_leads_back_to_the_downloads(string address, string? damaged = null)
    {
        if (address == MainSystem._LobbyScenePath) _game.ExpectError("Load scene failed");
        var text = Remove(address);
        if (damaged is not null)
        {
            _game.ExpectError("Unexpected end of file");
            _source.Write(address, damaged);
        }

        AwaitBox("New content");
        _game.Click("OK");
        AwaitBox($"{DownloadTexts.DamageAdvice}");

        // The file is restored before Escape answers the box, because the way back through the
        // downloads has to find it.
        _source.Write(address, text);
        _game.PressKeys(Key.Escape);
        _game.StepUntil(UIManager.IsOpen<UILobbyMain>);
    }

    [Fact]
    public void A_battle_that_lacks_its_scene_says_so_in_the_lobby()
    {
        const string battle = "AddressableBundle/Scene/Battle_meadow.scene";
        _game.ExpectError("Load scene failed");
        Remove(battle);
        AwaitBox("New content");
        _game.Click("OK");
        _game.LogIn();

        SceneManager.Instance!.LoadScene(battle);
        AwaitBox($"{DownloadTexts.DamageAdvice}");
        _game.StepUntil(UIManager.IsOpen<UILobbyMain>);
        // The lobby is open again, but the hint must still lie on top of it or the player would
        // miss the message.
        Assert.IsType<UIHint>(UIManager.GetTopPanel());
    }

    [Fact]
    public void A_missing_account_is_told_and_asked_for_again()
    {
        _game.ExpectError("http request error");
        _game.ExpectError("ERROR Code:");
        _game.Faults.AccountServiceDown = true;
        AwaitBox("Your account is out of reach");
        Assert.True(Downloads._IsAwake);
        Assert.Contains("110102-4000", Hand.Texts());

        _game.Faults.AccountServiceDown = false;
        _game.Click("OK");
        AwaitBox("New content");
    }

    [Fact]
    public void A_folder_that_cannot_be_written_is_named_and_tried_again()
    {
        _game.ExpectError("The device id can't be kept");
        // A directory in the place of the device id file makes writing that file fail. It is
        // deleted below before the retry.
        Directory.CreateDirectory(DeviceIdCreateHelper.FilePath);
        AwaitBox("Your save is out of reach");
        Assert.Contains(Folders.Data, Hand.Texts());

        Directory.Delete(DeviceIdCreateHelper.FilePath);
        _game.Click("OK");
        AwaitBox("New content");
    }

    [Fact]
    public void What_an_abandoned_run_was_waiting_for_opens_no_gate()
    {
        AwaitBox("New content");
        // The download is abandoned before any step, and the ten steps that follow give its late
        // results a chance to open the gate by mistake.
        Downloads.DownloadAll();
        Downloads.ResetStatus();
        _game.Step(10);
        Assert.Equal((true, false), (Downloads._IsAwake, LoadFileManager._IsDownloadFinish));
    }

    [Fact]
    public void A_return_to_the_login_scene_finds_what_the_source_has_gained_since()
    {
        AwaitBox("New content");
        _game.Click("OK");
        _game.LogIn();
        Assert.False(DownloadManager.CheckNewDownload());

        // One byte is far below 0.001MB, so the size in the box below is rounded up and does not
        // read as zero.
        _source.Write(Picture, "x");
        Assert.True(DownloadManager.CheckNewDownload());
        LogicLogin.Instance.GoToSceneLogin();
        AwaitBox("Download 0.001MB");
        // The main system must be gone while the login scene waits for the answer.
        Assert.Null(MainSystem.Instance);
    }

    /// <summary>
    /// Hands back the deleted text so that a test can restore or alter the file. A wrong address
    /// throws here and does not pass unnoticed.
    /// </summary>
    private string Remove(string address)
    {
        var path = Path.Combine(_source.Path, address);
        var text = File.ReadAllText(path);
        File.Delete(path);
        return text;
    }

    private void AwaitText(string text) => _game.StepUntil(() => Hand.Texts().Contains(text), what: text);

    private void AwaitBox(string text)
    {
        AwaitText(text);
        _game.StepSeconds(0.3f);
    }

    /// <summary>
    /// Expects the failure box to be open and clicks once, so a second request for consent would
    /// stall the start.
    /// </summary>
    private void RetryAndStart()
    {
        _game.Click("OK");
        _game.StepUntil(() => MainSystem.IsInit);
        Assert.True(_game.Logged("patch_ok"));
    }
}
