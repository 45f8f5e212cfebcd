using LanternDrift.Engine.Drawing;
using static LanternDrift.Client.MainSystem.eURP_LV;

namespace LanternDrift.Tests;

public sealed class StartUpTests : IDisposable
{
    private readonly TestGame _game = new();

    private static MainSystem Root => MainSystem.Instance!;

    private static string Music => string.Join(' ', Mixer.Sounding.Select(clip => clip.Address)
        .Where(name => name.Contains("Music")).Select(Path.GetFileNameWithoutExtension));

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_shipped_content_starts_without_a_question_and_the_title_music_gives_way_to_the_lobbys()
    {
        AwaitRoot();
        _game.Step(3);
        Assert.True(_game.Logged("event patch_start") && _game.Logged("event patch_ok"));
        Assert.Equal("title", Music);
        Assert.Same(Root.SceneObject, UIManager.GetCanvas()!.SceneObject.Parent);

        _game.LogIn().StepSeconds(1);
        Assert.Equal("lobby", Music);
    }

    [Theory]
    [InlineData("A graphics card", 2400, 4, eHigh, 60)]
    [InlineData("A graphics card", 0, 4, eHigh, 60)]
    [InlineData("Mali-G76", 2500, 4, eMiddle, 60)]
    [InlineData("llvmpipe (256 bits)", 5000, 4, eLow, 30)]
    [InlineData("llvmpipe (256 bits)", 5000, 16, eMiddle, 60)]
    [InlineData("llvmpipe (256 bits)", 1800, 16, eLow, 30)]
    [InlineData("llvmpipe (256 bits)", 2100, 8, eMiddle, 60)]
    public void The_first_run_chooses_a_level_for_the_machine(
        string graphics, int megahertz, int processors, MainSystem.eURP_LV level, int frameRate)
    {
        Device.GraphicsName = graphics;
        Device.ProcessorMegahertz = megahertz;
        Device.Processors = processors;
        AwaitRoot();
        Assert.Equal((level, level, frameRate), (Root._URP_LV, ClientOptions.Instance._URP_LV, Application.TargetFrameRate));
    }

    [Fact]
    public void A_return_to_the_login_scene_makes_a_new_root_and_keeps_the_level_that_the_player_chose()
    {
        Device.ProcessorMegahertz = 1000;
        _game.LogIn();
        ClientOptions.Instance._URP_LV = eHigh;
        ClientOptions.Instance.UpdateData();
        var old = Root;
        var canvas = UIManager.GetCanvas();
        var target = Root._MainCameraRenderTarget!;

        LogicLogin.Instance.GoToSceneLogin();
        _game.StepUntil(() => old.IsDestroyed && MainSystem.IsInit);
        Assert.Equal((eHigh, 60, true, true), (Root._URP_LV, Application.TargetFrameRate, canvas.IsNull(), target.IsDisposed));
        _game.LogIn();
    }

    [Theory]
    [InlineData(eHigh, 2400, 1080, 2133, 960)]
    [InlineData(eMiddle, 2400, 1080, 1360, 612)]
    [InlineData(eHigh, 1280, 720, 1280, 720)]
    [InlineData((MainSystem.eURP_LV)7, 1920, 1080, 1706, 960)]
    public void The_cameras_target_follows_level_and_window_and_the_old_one_is_released(
        MainSystem.eURP_LV level, int width, int height, int targetWidth, int targetHeight)
    {
        AwaitRoot();
        var old = Root._MainCameraRenderTarget!;
        Root._URP_LV = level;
        Screen.Resize(width, height);
        var target = Root._MainCameraRenderTarget!;
        Assert.Equal((targetWidth, targetHeight, level == eHigh), (target.Width, target.Height, target.HighRange));
        Assert.Equal((true, false), (old.IsDisposed, target.IsDisposed));
    }

    [Fact]
    public void Only_the_root_object_blooms_and_the_low_level_keeps_its_short_shadows()
    {
        AwaitRoot();
        var scenes = new SceneObject().Add<PostProcessing>();
        Root._URP_LV = eLow;
        MainSystem.SetShadowDistance(120);
        Assert.Equal((false, true), (scenes.Blooms, RenderQuality.Current.ShadowDistance < 100));

        Root._URP_LV = eMiddle;
        MainSystem.SetShadowDistance(120);
        Assert.Equal(120, RenderQuality.Current.ShadowDistance);
        Assert.Same(LookProfile.Parse("middle"), PostProcessing.Running.Single(look => look.Blooms).Profile);
    }

    [Fact]
    public void A_scene_with_night_in_its_name_gets_the_night_profile()
    {
        AwaitRoot();
        Root._URP_LV = eHigh;
        _game.Await(Scenes.Load("AddressableBundle/Scene/Battle_ring_night.scene"));
        _game.Step();
        Assert.Same(LookProfile.Parse("night-high"), Root.SceneObject.GetInChildren<PostProcessing>()!.Profile);
    }

    [Fact]
    public void Settings_survive_a_restart_and_a_damaged_line_costs_only_itself()
    {
        AwaitRoot();
        var options = ClientOptions.Instance;
        options._URP_LV = eMiddle;
        options._SoundVolume = 0;
        options._MusicVolume = 0;
        options._Language = 40;
        _game.Restart();
        Assert.Equal(Mixer.SilentLevel, Mixer.GetLevel(SoundGroup.SFX));
        Preferences.Set("ClientOption_Music_Volume", "NaN");
        _game.Restart();

        Device.ProcessorMegahertz = 5000;
        AwaitRoot();
        Assert.Equal((eMiddle, 2, 40), (Root._URP_LV, ClientOptions.Instance._PlayTimes, ClientOptions.Instance._Language));
        Assert.Equal((Mixer.SilentLevel, 0), (Mixer.GetLevel(SoundGroup.Voice), Mixer.GetLevel(SoundGroup.Music)));
    }

    [Fact]
    public void A_pause_saves_the_options_and_is_reported_in_a_battle_only()
    {
        _game.LogIn();
        Application.SetPaused(true);
        Assert.Contains("ClientOption_PlayTimes=1", File.ReadAllText(Preferences.FilePath));
        Assert.False(_game.Logged("event game_pause"));

        LogicWorld.Instance._StageStartSC = new Stage_Start_SC { SectionId = 7 };
        Application.SetPaused(false);
        Application.SetPaused(true);
        Assert.True(_game.Logged("event game_pause sectionid=7"));
    }

    [Fact]
    public void The_server_clock_runs_on_from_the_last_time_stamp()
    {
        AwaitRoot();
        Root.SetServerTime(1000);
        _game.Clock.Advance(TimeSpan.FromSeconds(7));
        Assert.Equal(1007, Root.GetServerTime());
    }

    private void AwaitRoot() => _game.StepUntil(() => MainSystem.IsInit);
}
