/*
 * Checks sound sources and the mixer with no device, with a recording one, and across the loss of
 * one. The sources keep their own time from the run's steps, so the tests can tell what is playing
 * without hearing it. Recorder stands in for the sound card and notes the gains sent to it and the
 * channels held open.
 */
namespace LanternDrift.Tests;

public sealed class SoundTests : IDisposable
{
    private readonly TestRun _run = new(typeof(Probe).Assembly);
    /// <summary>
    /// Initialisers run from top to bottom, so the run above exists by the time the clip and the
    /// source need it.
    /// </summary>
    private readonly SoundClip _clip = Assets.Get<SoundClip>("AddressableBundle/Audio/Sounds/victory.ogg");
    private readonly SoundSource _source = new SceneObject().Add<SoundSource>();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Without_a_sound_card_a_source_still_keeps_time()
    {
        Assert.InRange(_clip.Seconds, 1, 10);
        _source.Clip = _clip;
        _source.Pitch = 2;
        // The whole play takes 1 s of delay plus half the clip's length, as the pitch of 2 doubles
        // the speed. A delayed source counts as playing but isn't sounding yet.
        _source.Play(delaySeconds: 1);
        _run.StepSeconds(0.9f);
        Assert.True(_source.IsPlaying);
        Assert.Empty(Mixer.Sounding);

        _source.Pause();
        _run.StepSeconds(20);
        Assert.False(_source.IsPlaying);
        _source.UnPause();
        // With the 0.9 s from before the pause, this stops 0.1 s short of the end; the paused 20 s
        // must not count. The 0.2 s below go past it.
        _run.StepSeconds(_clip.Seconds / 2);
        Assert.Single(Mixer.Sounding);
        _run.StepSeconds(0.2f);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void The_device_hears_volume_times_group_level_until_the_source_is_gone()
    {
        var device = new Recorder();
        Mixer.Connect(device);
        // The level is in decibels: -20 is a factor of 0.1, and times the volume of 0.5 it gives
        // the gain of 0.05.
        Mixer.SetLevel("VolumeMusic", -20);
        _source.Clip = _clip;
        _source.Loop = true;
        _source.Group = SoundGroup.Music;
        _source.Play();
        _source.Volume = 0.5f;
        // Long enough for the loop to start over, which must not open a second channel.
        _run.StepSeconds(_clip.Seconds * 2);
        Assert.All(device.Gains, gain => Assert.Equal(0.05f, gain, 0.001f));
        Assert.Equal(1, device.Channels);

        _source.SceneObject.DestroyNow();
        Assert.Equal(0, device.Channels);
    }

    [Fact]
    public void After_the_device_is_lost_a_places_loop_comes_back_and_its_music_is_asked_for()
    {
        var music = new SceneObject().Add<SoundSource>();
        music.Clip = _clip;
        music.Loop = true;
        _source.Clip = _clip;
        _source.Loop = true;
        // This is what sets the two loops apart: the source that plays on enable is restored by
        // the mixer, while the other has to be started again by the OutputChanged handler.
        _source.PlayOnEnable = true;
        var lost = new Recorder();
        var next = new Recorder();
        Mixer.Connect(lost);
        music.Play();
        _source.Play();
        _run.Step(2);
        Assert.Equal(2, lost.Channels);

        Mixer.Disconnect();
        _run.Step();
        Assert.Equal(0, lost.Channels);

        Mixer.OutputChanged += () => music.Play();
        Mixer.Connect(next);
        _run.Step(2);
        Assert.Equal(2, next.Channels);
    }

    /// <summary>
    /// One case holds its place by its priority of 0, the other by being a loop.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(128, true)]
    public void A_flood_of_effects_pushes_out_neither_what_matters_more_nor_music(int priority, bool loop)
    {
        _source.Clip = _clip;
        _source.Priority = priority;
        _source.Loop = loop;
        _source.Play();
        for (var i = 0; i < 200; i++)
            Mixer.PlayOnce(_clip);

        Assert.True(_source.IsPlaying);
        // At least the source and one effect sound, yet the 200 effects must not each get a place.
        Assert.InRange(Mixer.Sounding.Count(), 2, 50);
    }

    [Fact]
    public void A_cut_off_file_is_refused() =>
        Assert.Throws<ContentException>(() => SoundClip.Read(new AssetFile("a", "a.ogg", "", _clip.Bytes[..40])));

    /// <summary>
    /// Device and channel in one: Open returns the same object, so the gains of different sounds
    /// share one list, and Channels is the number opened less the number disposed.
    /// </summary>
    private sealed class Recorder : ISoundDevice, ISoundChannel
    {
        public List<float> Gains { get; } = [];

        public int Channels { get; private set; }

        public ISoundChannel Open(SoundClip clip, bool loop)
        {
            Channels++;
            return this;
        }

        public void Update(float gain, float pitch, bool paused) => Gains.Add(gain);

        public void Dispose() => Channels--;
    }
}
