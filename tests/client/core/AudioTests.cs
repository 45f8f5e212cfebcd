/*
 * Checks music, volumes, play modes, player reuse and event-driven sounds by what the mixer
 * reports as sounding. The constructor hands the audio manager the configuration from the content
 * folder, and some tests replace it with a configuration of their own. Tests then ask the manager
 * for players, or instantiate small templates with audio events, and step the run to let fades and
 * clips progress. Most assertions compare Sounding, which turns the mixer's clips into one line of
 * file names, empty when nothing is heard.
 */
namespace LanternDrift.Tests;

public sealed class AudioTests : IDisposable
{
    private const string Folder = "AddressableBundle/Audio/";

    /// <summary>
    /// Field initializers run before the constructor body, so the run has already started
    /// AudioManager when the constructor reaches for its instance.
    /// </summary>
    private readonly CoreRun _run = new();

    public AudioTests() => Manager.Setup(Assets.Get<Template>(Folder + "AudioConfig.prefab").Root.Get<AudioConfig>());

    private static AudioManager Manager => AudioManager.Instance!;

    private static string Sounding =>
        string.Join(' ', Mixer.Sounding.Select(clip => Path.GetFileNameWithoutExtension(clip.Address)));

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Music_fades_from_the_lobby_to_the_battle()
    {
        AudioManager.PlayBGM(eBGMType.Lobby, 0, 0);
        AudioManager.PlayBGM(eBGMType.Battle, fadeIn: 1, fadeOut: 0.5f);
        // A quarter of a second is half of the 0.5 s fade-out and a quarter of the 1 s fade-in.
        // With a full volume of 0.5, lobby is down to 0.25 and battle up to 0.125.
        _run.StepSeconds(0.25f);
        Assert.Equal("lobby battle", Sounding);
        Assert.Equal(0.25, SourceOf(AudioManager.PreviousBGM).Volume, 0.03);
        Assert.Equal(0.125, SourceOf(AudioManager.CurrentBGM).Volume, 0.03);

        _run.StepSeconds(100);
        Assert.Equal(("battle", 0.5f), (Sounding, SourceOf(AudioManager.CurrentBGM).Volume));
    }

    [Fact]
    public void A_boss_theme_gives_way_to_the_music_it_interrupted_even_after_hasty_changes()
    {
        // No time passes between the calls, so battle is still fading out when danger starts,
        // while lobby is already cut off. None and the undefined value 9 must neither stop danger
        // nor take its place.
        foreach (var type in new[] { eBGMType.Lobby, eBGMType.Battle, eBGMType.Danger, eBGMType.None, (eBGMType)9 })
            AudioManager.PlayBGM(type, 0, fadeOut: 0.5f);

        Assert.Equal("battle danger", Sounding);

        // This returns to battle only if the two ineffective requests above left the remembered
        // previous music alone. One second outlasts both fades, so danger is silent afterwards.
        AudioManager.PlayPreviousBGM(0.5f, 0.5f);
        _run.StepSeconds(1);
        Assert.Equal("battle", Sounding);
        Assert.Equal(2, Manager.ActiveAudioObjParent.Children.Count);
    }

    [Fact]
    public void Music_that_was_paused_with_a_fade_resumes_as_loud_as_before()
    {
        AudioManager.PlayBGM(eBGMType.Lobby, 0, 0);
        AudioManager.PauseBGM(0.5f);
        _run.StepSeconds(1);
        Assert.False(SourceOf(AudioManager.CurrentBGM).IsPlaying);

        // With a fade of 0 the volume must be back at 0.5 without a step; a level left at the end
        // of the pause's fade would show here.
        AudioManager.UnPauseBGM(forceAutoPlay: false, 0);
        Assert.Equal(("lobby", 0.5f), (Sounding, SourceOf(AudioManager.CurrentBGM).Volume));
    }

    /// <summary>
    /// The levels fit a straight line from -80 to 0 dB: 0.25 gives -80 + 0.25 * 80 = -60. The
    /// mixer's level stops at the ends of that range for 1.5 and -1, but GetVolume returns the
    /// number as it was set.
    /// </summary>
    [Theory]
    [InlineData(1.5f, 0)]
    [InlineData(0.25f, -60)]
    [InlineData(-1, -80)]
    public void A_volume_is_kept_as_given_and_reaches_the_mixer_in_decibels(float volume, float decibels)
    {
        AudioManager.SetVolume(eMixerGroupType.Music, volume);
        Assert.Equal((volume, decibels), (AudioManager.GetVolume(eMixerGroupType.Music), Mixer.GetLevel(SoundGroup.Music)));
    }

    [Fact]
    public void With_the_sounds_off_neither_effects_nor_the_engines_taps_are_heard()
    {
        AudioManager.SetVolume(eMixerGroupType.SFX, 0);
        Mixer.PlayOnce(Clip("tap"));
        Assert.False(Manager.GetAudioObject(Clip("reward"), null).PlayTrack(0));
        // Music belongs to another group and must still play, so a lone "lobby" also proves that
        // neither tap nor reward got through.
        AudioManager.PlayBGM(eBGMType.Lobby, 0, 0);
        Assert.Equal("lobby", Sounding);
    }

    /// <summary>
    /// PlayNext starts at track 0 and wraps after the last of the three, while Play stays on track
    /// 0.
    /// </summary>
    [Theory]
    [InlineData(eAudioObjPlayMode.Play, "0 0 0 0")]
    [InlineData(eAudioObjPlayMode.PlayNext, "0 1 2 0")]
    public void The_play_mode_chooses_the_track(eAudioObjPlayMode mode, string tracks) =>
        Assert.Equal(tracks, string.Join(' ', Plays(Manager.GetAudioObject(ThreeTracks(mode))!, 4)));

    [Fact]
    public void A_shuffled_track_never_follows_itself()
    {
        var tracks = Plays(Manager.GetAudioObject(ThreeTracks(eAudioObjPlayMode.PlayRandom))!, 300);
        // Pairing the list with itself shifted by one compares each play with the next, also where
        // one round of three meets the following one.
        Assert.All(tracks.Zip(tracks.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
        // The 300 plays make 100 rounds of three. A fixed cycle such as 0 1 2 would give a single
        // distinct round, so more than three shows that the order varies.
        Assert.True(tracks.Chunk(3).Select(round => string.Concat(round)).Distinct().Count() > 3);
    }

    [Fact]
    public void A_player_that_is_used_again_gains_no_sources_and_keeps_no_settings()
    {
        var template = ThreeTracks(eAudioObjPlayMode.PlaySimultaneously);
        // Separate sources and an endless loop are settings that would be noticed if they stayed
        // on the player after recycling.
        template.Data.IsSingleAudioSource = false;
        template.Data.LoopCount = 0;
        for (var i = 0; i < 3; i++)
        {
            var player = Manager.GetAudioObject(template)!;
            player.Play();
            // The count stays at 3 in each pass; a reused player that added sources without
            // reusing its old ones would reach 6 and then 9.
            Assert.Equal(("hit_1 hit_2 hit_3", 3), (Sounding, player.SceneObject.GetAllInChildren<SoundSource>().Count));
            Manager.RecycleAudioObject(player);
        }

        // The name shows that this is the pooled player from the loop. Falling silent within a
        // second shows that the endless loop count is gone.
        var again = Manager.GetAudioObject(Clip("tap"), null);
        again.Play();
        Assert.Equal(("AudioObject_0", "tap"), (again.SceneObject.Name, Sounding));
        _run.StepSeconds(1);
        Assert.Equal("", Sounding);
    }

    [Fact]
    public void The_pool_keeps_no_more_idle_players_than_it_may_and_none_twice()
    {
        var config = new SceneObject().Add<AudioConfig>();
        config.AudioObjMaxSize = 1;
        Manager.Setup(config);
        var kept = Manager.GetAudioObject(null, null);
        var surplus = Manager.GetAudioObject(null, null);
        // The pool has room for one, so the first player returned stays and the second is
        // destroyed. The step lets that destruction take effect before it is checked.
        Manager.RecycleAudioObject(kept);
        Manager.RecycleAudioObject(surplus);
        _run.Step();
        Assert.Equal((false, true), (kept.IsDestroyed, surplus.IsDestroyed));
        Assert.Throws<InvalidOperationException>(() => Manager.RecycleAudioObject(kept));
    }

    [Fact]
    public void The_click_of_a_button_that_goes_rings_out()
    {
        var button = WithEvents("reward", 1, """
            <_eventList EventType="OnButtonClick"/>
            <_eventList EventType="OnButtonClick"><Commands CommandType="Stop"/></_eventList>
            """);
        Assert.Equal("", Sounding);
        // One click triggers both entries, and the button is destroyed before any step, so reward
        // has to outlast the Stop entry as well as the loss of its object.
        button.Get<Button>()!.Click();
        button.DestroyNow();
        _run.Step();
        Assert.Equal("reward", Sounding);
        Assert.Single(Manager.RecyclePoolParent.Children);
    }

    [Fact]
    public void A_loop_follows_its_object_and_ends_with_it()
    {
        var place = WithEvents("mist", 0, """
            <_eventList EventType="OnStart"/>
            <_eventList EventType="OnDisable"><Commands CommandType="Pause"/></_eventList>
            <_eventList EventType="OnEnable"><Commands CommandType="UnPause"/></_eventList>
            """);
        // A loop count of 0 repeats without end, so mist is still heard after 20 seconds.
        _run.StepSeconds(20);
        Assert.Equal("mist", Sounding);
        place.Active = false;
        Assert.Equal("", Sounding);
        place.Active = true;
        Assert.Equal("mist", Sounding);

        place.DestroyNow();
        // UnPause on a newly taken player must find nothing to resume, even if that player served
        // mist before.
        Manager.GetAudioObject(Clip("tap"), null).UnPause();
        Assert.Equal("", Sounding);
    }

    [Fact]
    public void A_press_can_change_the_configuration_and_is_taken_only_by_events_that_wait_for_one()
    {
        Manager.Setup(new SceneObject().Add<AudioConfig>());
        IPointerHandler other = WithEvents("tap", 1, "").Get<AudioEvent>()!, pressed = WithEvents("tap", 1, $"""
            <_eventList EventType="OnPointerDown">
              <Commands CommandType="ChangeGlobalAudioConfig" ObjectParams="{Folder}AudioConfig.prefab"/>
            </_eventList>
            """).Get<AudioEvent>()!;
        // An event component asks only for the pointer events that its entries name, so the one
        // without entries handles none. The empty configuration gives 0 tracks, which makes the 5
        // after the press attributable to the command.
        Assert.Equal((default, PointerEvent.Press, 0), (other.Handles, pressed.Handles, AudioManager.BgmTrackCount));

        pressed.OnPointer(PointerEvent.Press, new Pointer(0));
        Assert.Equal(5, AudioManager.BgmTrackCount);
    }

    private static SoundClip Clip(string name) => Assets.Get<SoundClip>($"{Folder}Sounds/{name}.ogg");

    /// <summary>
    /// Expects a player whose first clip already has a source; otherwise the test fails here with a
    /// null reference.
    /// </summary>
    private static SoundSource SourceOf(AudioObject? player) => player!.Data.ClipDatas[0].Source!;

    /// <summary>
    /// The collection expression runs the lazy query at once, so the plays happen in order and
    /// CurTrack is read right after each.
    /// </summary>
    private static List<int> Plays(AudioObject player, int count) => [.. Enumerable.Range(0, count).Select(_ =>
    {
        player.Play();
        return player.CurTrack;
    })];

    /// <summary>
    /// Returns the component inside the parsed template without instantiating it, for the manager
    /// to build players from.
    /// </summary>
    private static AudioObject ThreeTracks(eAudioObjPlayMode mode) => Template.Parse($"""
        <object><AudioObject><Data PlayMode="{mode}">
          <ClipDatas Clip="{Folder}Sounds/hit_1.ogg"/>
          <ClipDatas Clip="{Folder}Sounds/hit_2.ogg"/>
          <ClipDatas Clip="{Folder}Sounds/hit_3.ogg"/>
        </Data></AudioObject></object>
        """).Root.Get<AudioObject>()!;

    private static SceneObject WithEvents(string sound, int loops, string events) => Template.Parse($"""
        <button><AudioEvent>
          <_sourceList><ClipData Clip="{Folder}Sounds/{sound}.ogg"><PlayConfig LoopCount="{loops}"/></ClipData></_sourceList>
          {events}
        </AudioEvent></button>
        """).Instantiate();
}
