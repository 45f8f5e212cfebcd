/*
 * Checks that a player's save survives crashes, damage, a second running copy, changed tables and
 * a disk that refuses to write. Each test has a temporary folder of its own, and Start opens a
 * server on it; starting a second server there stands for a restart. The save lies at SavePath,
 * with neighbours that the tests touch by name: .new while it is written, .previous.json for the
 * save before, .lock for access and .damaged-N for what was set aside. CheckAccount shows the code
 * a player gets before login, and TakeError the line that was logged.
 */
using System.Text;

namespace LanternDrift.Tests;

public sealed class SaveTests : IDisposable
{
    private readonly TempFolder _folder = new();

    private string SavePath => Path.Combine(_folder.Path, $"{TestServer.AccountId}.json");

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void A_second_start_finds_the_player_as_the_last_reply_left_them_whatever_a_crash_left_half_written()
    {
        // This server stays open while the second starts, so no save made on closing can help: the
        // second finds just what was written along with the replies.
        using var first = Start();
        var client = first.LogIn();
        client.Ask<Stage_Start_SC>(new Stage_Start_CS { TeamId = 1, BlockId = 1001, StageId = 101, OrderId = 1 });
        client.Ask<Quel_Lottery_Play_SC>(new Quel_Lottery_Play_CS { LotteryId = 2 });
        File.WriteAllText(SavePath + ".new", """{ "Name": "Half""");

        using var second = Start();
        client = second.LogIn();
        Assert.Equal(PlayerJson.Write(first.Player), PlayerJson.Write(second.Player));
        client.Ask<Stage_Complete_SC>(
            new Stage_Complete_CS { TeamId = 1, BlockId = 1001, StageId = 101, OrderId = 1, Passed = 1 });
    }

    /// <summary>
    /// Both servers write to the same file, so each change has to start from the newest save. If
    /// one overwrote the other's work, the count at the end would fall short of 2 * 40 = 80.
    /// </summary>
    [Fact]
    public async Task Two_copies_of_the_game_on_one_folder_build_on_each_others_saves()
    {
        using TestServer first = Start();
        using TestServer second = Start();
        WireClient one = first.LogIn();
        WireClient other = second.LogIn();
        Task OpenScreens(WireClient client) => Task.Run(() =>
        {
            for (var i = 0; i < 40; i++)
                client.Ask<Quel_OpenUI_SC>(new Quel_OpenUI_CS { UiId = 1 });
        });
        await Task.WhenAll(OpenScreens(one), OpenScreens(other));

        // The other server has to notice this change on its next request, without a new login.
        first.Server.ChangePlayer(player => player.SetAmount(Gold, 7));
        other.Ask<ClientReady_SC>(new ClientReady_CS());
        Assert.Equal(7, other.PushedAttribute(Gold));
        Assert.Equal(80, PlayerJson.Read(File.ReadAllBytes(SavePath)).Life.Count(Deed.ScreenOpened));
    }

    /// <summary>
    /// The rows range from broken JSON to text that parses but breaks a rule of the save, such as a
    /// weapon worn by two actors, a guid used twice or a level of 0. The last row's unknown weapon
    /// gives way because the save before it can still be read with these tables.
    /// </summary>
    [Theory]
    [InlineData("\"Mail\": [", "")]
    [InlineData("\"Mail\": [", "\"Mail\": [null, ")]
    [InlineData("\"Name\": \"Marin Wick\"", "\"Name\": null")]
    [InlineData("\"Weapons\"", "\"Weapon5\"")]
    [InlineData("\"Blocks\": {", "\"Blocks\": { \"5\": null, ")]
    [InlineData("\"WeaponGuid\": 11", "\"WeaponGuid\": 99")]
    [InlineData("\"WeaponGuid\": 12", "\"WeaponGuid\": 11")]
    [InlineData("\"Guid\": 16,", "\"Guid\": 17,")]
    [InlineData("\"Guid\": 16,", "\"Guid\": 1600,")]
    [InlineData("\"ItemId\": 2002", "\"ItemId\": 2001")]
    [InlineData("\"Level\": 12", "\"Level\": 0")]
    [InlineData("107", "105")] // The same keeper twice, also in the team.
    [InlineData("\"AccountId\": 555", "\"AccountId\": 556")]
    [InlineData("\"1002\": ", "\"1002\": -")]
    [InlineData("\"BaseId\": 3001", "\"BaseId\": 3999")]
    public void A_damaged_save_is_kept_aside_and_the_one_before_takes_over(string sound, string damage)
    {
        // The save now holds 2 and the one before it 1, so Guide1 tells below which of them was
        // loaded.
        SaveGuideWords(1, 2);
        var damaged = File.ReadAllText(SavePath).Replace(sound, damage);
        File.WriteAllText(SavePath, damaged);

        using var server = Start();
        server.LogIn();
        Assert.Equal(1UL, server.Player.Guide1);
        Assert.Equal(damaged, File.ReadAllText(SavePath + ".damaged-1"));
        // The logged path shows just the end of the account id, which is also the file's name.
        Assert.Contains("…1234.json.damaged-1", server.TakeError());
    }

    [Fact]
    public void Without_any_sound_save_the_player_is_warned_once_then_begins_anew_and_no_damaged_file_is_lost()
    {
        // Both saves are spoiled below while .damaged-1 is already taken. The older file must not
        // be overwritten, so three damaged files remain at the end.
        SaveGuideWords(1, 2);
        File.WriteAllText(SavePath + ".damaged-1", "older damage");
        File.WriteAllText(SavePath, "");
        File.WriteAllBytes(SavePath.Replace(".json", ".previous.json"), [0xFF, 0, 0, 0]);

        using var server = Start();
        // The first check sets the damaged saves aside and refuses, which is the warning. With
        // them out of the way, the login after it begins a new player.
        Assert.Equal(eErrCode_Guid_Invalid, CheckAccount(server));
        Assert.False(File.Exists(SavePath));

        server.LogIn();
        Assert.Equal(0UL, server.Player.Guide1);
        Assert.Equal(3, Directory.GetFiles(_folder.Path, "*.damaged-*").Length);
        Assert.All([server.TakeError(), server.TakeError()], line => Assert.Contains("damaged", line));
    }

    [Fact]
    public void A_later_versions_save_refuses_the_login_and_stays()
    {
        // A format one above the current counts neither as damage nor as an empty start: the file
        // has to keep its exact text.
        var later = $$"""{ "Format": {{SaveFormats.Current + 1}}, "Ship": "Petrel" }""";
        File.WriteAllText(SavePath, later);

        using var server = Start();
        Assert.Equal(eErrCode_Server_Version_Error, CheckAccount(server));
        Assert.Contains("later version", server.TakeError());
        Assert.Equal(later, File.ReadAllText(SavePath));
    }

    [Fact]
    public void A_save_with_a_weapon_that_the_tables_have_lost_waits_for_tables_that_know_it()
    {
        SaveGuideWords(1, 2);
        var save = File.ReadAllText(SavePath);
        // Set leaves 3001 as the only weapon in the table, so neither the save nor the one before
        // it can be checked in full. Unlike damage, this moves no file, and the save loads once
        // the full tables are back.
        var withOneWeapon = TestServer.TablesWith(tables => tables.Set(tables.Get<CDatasetWeaponData>(3001)));

        using (var server = Start(withOneWeapon))
        {
            Assert.Equal(eErrCode_Config, CheckAccount(server));
            Assert.Contains("A weapon is unknown", server.TakeError());
        }

        Assert.Equal(save, File.ReadAllText(SavePath));
        using var later = Start();
        later.LogIn();
        Assert.Equal(2UL, later.Player.Guide1);
    }

    [Fact]
    public void What_cannot_be_saved_is_refused_and_has_not_happened()
    {
        using var server = Start();
        var client = server.LogIn();
        var pull = new Quel_Lottery_Play_CS { LotteryId = 1 };
        // A folder with the name of the temporary file keeps the server from writing it, so saving
        // fails until the folder is deleted.
        var inTheWay = Directory.CreateDirectory(SavePath + ".new");

        client.Send(pull);
        Assert.Equal(eErrCode_ObjOptAndSave, WireClient.CodeOf(Assert.Single(client.ReadAll())));
        Assert.DoesNotContain($"{TestServer.AccountId}", server.TakeError());
        client.Ask<PlayerInfo_SC>(new PlayerInfo_CS());

        inTheWay.Delete();
        client.Ask<Quel_Lottery_Play_SC>(pull);
        // A refused pull that had stayed in memory would raise this count.
        Assert.Equal(2, server.Player.Pulls.Count);
    }

    [Fact]
    public async Task A_save_that_another_program_holds_for_a_moment_is_waited_for()
    {
        using var server = Start();
        var client = server.LogIn();
        // FileShare.None shuts the server out of its own save for about 200 milliseconds. The pull
        // succeeds only if the server tries again instead of giving up at the first failure.
        var scanner = new FileStream(SavePath, FileMode.Open, FileAccess.Read, FileShare.None);
        var end = Task.Delay(200).ContinueWith(_ => scanner.Dispose());

        client.Ask<Quel_Lottery_Play_SC>(new Quel_Lottery_Play_CS { LotteryId = 1 });
        await end;
    }

    [Fact]
    public void A_ping_does_not_wait_for_the_disk()
    {
        using var server = Start();
        var client = server.LogIn();
        // While the lock file is held, the pull cannot finish. The ping was sent after it and must
        // still be answered first; the pull's reply follows once the block has released the file.
        using (new FileStream(SavePath.Replace(".json", ".lock"), FileMode.Open, FileAccess.Write, FileShare.None))
        {
            client.Send(new Quel_Lottery_Play_CS { LotteryId = 1 });
            client.Send(new ClientPing_CS());
            Assert.IsType<ClientPing_SC>(client.Read());
        }

        Assert.IsType<Quel_Lottery_Play_SC>(client.ReadAll()[^1]);
    }

    [Fact]
    public void Tables_that_cannot_be_loaded_refuse_the_login()
    {
        // SavePath names no folder, so loading fails. The server itself still starts, and the
        // player gets the failure as a code.
        using var server = new TestServer(change: options => options with { LoadTables = () => Tables.Load(SavePath) });
        Assert.Equal(eErrCode_Unknow, CheckAccount(server));
        Assert.Contains(nameof(DirectoryNotFoundException), server.TakeError());
    }

    [Fact]
    public void A_new_day_that_cannot_be_saved_is_told_all_the_same_but_nothing_can_be_done_in_it()
    {
        using var server = Start();
        var client = server.LogIn();
        // The change of day has to be saved, and this folder prevents it. Reading still works and
        // shows the new day's tasks, while a request that changes something and a new login are
        // both turned away.
        Directory.CreateDirectory(SavePath + ".new");
        server.Clock.Advance(TimeSpan.FromDays(1));

        Assert.Equal("Marin Wick", client.Ask<PlayerInfo_SC>(new PlayerInfo_CS()).Name);
        Assert.Contains(client.Pushes, push => push is TaskList_PC);

        // Its reply has no room for a code, and an empty one would pass for an answer.
        client.Send(new MailRemove_CS { MailType = eMailType.eMailType_System, ActionType = (int)eActionType.eActionType_Onekey });
        // Nothing arrives before the end of the stream, so the connection is closed in place of a
        // reply.
        Assert.Empty(client.ReadToEnd());

        var gate = server.Connect();
        gate.Send(server.Ticket());
        Assert.Equal(eErrCode_ObjOptAndSave, WireClient.CodeOf(gate.Read()));
        server.TakeErrors();
    }

    [Fact]
    public void A_lost_run_is_told_of_only_once_its_end_is_saved()
    {
        using var server = Start();
        var client = server.LogIn();
        server.Server.ChangePlayer(player => player.Blocks[3001] = new SavedBlock
        {
            Run = new SavedRun { StageId = 999, Team = player.Teams[0], Sections = [] },
        });
        // Takes away whatever the change above has pushed, so that it cannot be mistaken for an
        // answer below.
        client.ReadAll();

        var inTheWay = Directory.CreateDirectory(SavePath + ".new");
        // Stage 999 is not in the tables, so the run has to be ended, and that end must be saved
        // before it is told. While saving fails, asking again gives the same code. Afterwards the
        // lost stage is reported once, and the next request succeeds.
        Assert.Equal([eErrCode_ObjOptAndSave, eErrCode_ObjOptAndSave], [AskForMap(), AskForMap()]);
        server.TakeErrors();

        inTheWay.Delete();
        Assert.Equal([eErrCode_Stage_StageTableNotFound, eErrCode_Success], [AskForMap(), AskForMap()]);

        eErrCode AskForMap()
        {
            client.Send(new Stage_GetInfo_CS { BlockId = 1001 });
            return WireClient.CodeOf(client.ReadAll()[^1]);
        }
    }

    /// <summary>One save of each format. They are never written anew: players have saves like them.</summary>
    public static TheoryData<int> Formats() => [.. Enumerable.Range(1, SaveFormats.Current)];

    [Theory]
    [MemberData(nameof(Formats))]
    public void The_save_of_a_released_version_loads_and_its_voyage_goes_on(int format)
    {
        // The stored save is copied, so the server upgrades and rewrites the copy and leaves the
        // sample as it is.
        File.Copy(SaveOf(format), SavePath);

        using var server = Start();
        var client = server.LogIn();
        Assert.Equal("Marin Wick", client.Ask<PlayerInfo_SC>(new PlayerInfo_CS()).Name);
        var start = client.Ask<Stage_Start_SC>(new Stage_Start_CS { TeamId = 1, BlockId = 1001, StageId = 101, OrderId = 2 });
        Assert.Equal(6u, start.BattleLv);
    }

    /// <summary>Fails when what is saved has changed. The server's README tells what the change needs.</summary>
    [Fact]
    public void The_saved_form_has_not_changed_without_a_new_format()
    {
        // Reading and writing again must give the same text, so a member that is added, renamed or
        // moved shows up here. A line break at the end of the sample does not count.
        var save = File.ReadAllText(SaveOf(SaveFormats.Current));
        var savedAgain = Encoding.UTF8.GetString(PlayerJson.Write(PlayerJson.ReadChecked(Encoding.UTF8.GetBytes(save))));
        Assert.Equal(save.TrimEnd(), savedAgain, ignoreLineEndingDifferences: true);
    }

    [Fact]
    public void Only_the_owner_can_see_the_files_that_the_account_id_names()
    {
        if (OperatingSystem.IsWindows()) return;

        // The folder is opened to others first, so the test fails unless the server takes that
        // right away again.
        File.SetUnixFileMode(_folder.Path, File.GetUnixFileMode(_folder.Path) | UnixFileMode.OtherRead);
        SaveGuideWords(1, 2);
        // UserExecute is masked out because a folder needs it to be entered. Apart from that, the
        // folder and its files must have exactly the owner's read and write.
        foreach (var path in Directory.GetFiles(_folder.Path).Append(_folder.Path))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path) & ~UnixFileMode.UserExecute);
    }

    private static string SaveOf(int format) => Path.Combine(AppContext.BaseDirectory, "saves", $"format-{format}.json");

    /// <summary>
    /// Uses a new connection and stops at the account check, so it reads the server's verdict
    /// without logging in.
    /// </summary>
    private static eErrCode CheckAccount(TestServer server)
    {
        var login = server.Connect();
        login.Send(TestServer.AccountCheck());
        return WireClient.CodeOf(login.Read());
    }

    private TestServer Start(Tables? tables = null) => new(change: options => options with
    {
        SaveFolder = _folder.Path,
        LoadTables = () => tables ?? TestServer.Tables,
    });

    /// <summary>
    /// Each word is a request of its own and so a save of its own: after 1 and 2, the current file
    /// holds 2 and the previous one 1. The server is closed on return, before a test changes the
    /// files.
    /// </summary>
    private void SaveGuideWords(params ulong[] words)
    {
        using var server = Start();
        var client = server.LogIn();
        foreach (var word in words)
            client.Ask<SetGuide_SC>(new SetGuide_CS { Guide1 = word });
    }
}
