/*
 * Plays tracks through the real audio services on a TestHost, with an output that makes no sound
 * but whose voices can be read. The constructor builds mixer settings, scene and container, and
 * each test then sends requests, messages or settings changes and lets time pass. The result is
 * read from Heard, which maps the clips still playing to their volume. Time moves only when the
 * host is run, so the levels expected in the middle of a fade follow from the seconds run before.
 */
using Tidecall.Game.App;
using Tidecall.Game.Audio;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using static Tidecall.Game.Audio.AudioChannelKey;

namespace Tidecall.Game.Tests.Audio;

public sealed class AudioServiceTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly SceneObject sources = new("Sources");
    private readonly MessageHub hub = new();
    private readonly GameSettings settings = new();
    private readonly Container services;
    private readonly AudioService audio;

    public AudioServiceTests()
    {
        // Music holds one track at a time, so a new request has to wait for the old track to fade
        // out, while Ambient and UI let tracks overlap. Sounds in the bank can be asked for by
        // name alone.
        var audioSettings = new AudioSettings
        {
            MainMixer = new AudioMixer(),
            ChannelInfos =
            [
                new() { ChannelKey = Music, IsSingleTrack = true },
                new() { ChannelKey = Ambient },
                new() { ChannelKey = AudioChannelKey.UI },
            ],
            BankSounds = [Loop("navigation-music", Music), Loop("b", Music), Loop("c", Music), Loop("boss-music", Music)],
        };
        var updates = new UpdateManager();
        host.Add(new SceneObject { updates, new AudioInjector { AudioSettings = audioSettings, AudioSourceRoot = sources }, sources });
        services = new Container(null, builder =>
        {
            // The same instance as in the scene, so the services are driven by the frames of the
            // host.
            builder.RegisterInstance(updates);
            builder.RegisterInstance<IGameSettings>(settings);
            builder.RegisterInstance<IMessageHub>(hub);
            builder.RegisterInstance<Logger>(new EngineLogger());
            new AudioDependenciesDeclaration().Configure(null!, builder);
        }, Scenes.Active);
        audio = services.Resolve<AudioService>();
    }

    /// <summary>The level of each clip that is playing.</summary>
    private static Dictionary<string, float> Heard => ((SilentOutput)AudioSystem.Current.Output).Voices
        .Where(voice => !voice.IsOver).ToDictionary(voice => voice.Clip.Name, voice => MathF.Round(voice.Volume, 1));

    public void Dispose()
    {
        // The services go first, while the scene objects they play on still exist.
        services.Dispose();
        host.Dispose();
    }

    [Fact]
    public void Music_fades_out_and_then_only_the_last_request_fades_in()
    {
        hub.PublishMessage(new Message.Ui.GameReady());
        host.Run(1.1f);
        audio.Play("b");
        host.Run(0.3f);
        audio.Play("c");
        host.Run(0.2f);
        // The fade-out lasts one second and began with the request for "b". After 0.3 + 0.2
        // seconds it is half done, so the request for "c" did not start it anew.
        Assert.Equal(new() { ["navigation-music"] = 0.5f }, Heard);

        host.Run(1.03f);
        // The first 0.5 of the 1.03 seconds end the fade-out. The remaining 0.53 bring "c" to
        // about 0.53, which Heard rounds to 0.5. The request for "b" was replaced before it could
        // sound.
        Assert.Equal(new() { ["c"] = 0.5f }, Heard);
        host.Run(3);
        Assert.Equal(new() { ["c"] = 1 }, Heard);

        audio.Play("b");
        // Stopping the channel must also withdraw "b", which is still waiting for "c" to fade out.
        audio.Stop(Music);
        host.Run(2);
        Assert.Empty(Heard);
    }

    [Fact]
    public void Levels_follow_the_settings_and_the_sea_is_heard_only_while_it_is_seen()
    {
        var soundtrack = services.Resolve<SoundtrackService>();
        var sea = new EnvironmentBundleData { AmbientTrack = Loop("waves", Ambient) };
        (settings.SoundsVolume.Value, settings.UiVolume.Value) = (0.6f, 0.2f);
        soundtrack.OnEnvironmentReady(sea);
        audio.Play(Loop("hum", AudioChannelKey.UI));
        // The waves are already playing, but at level 0 until the sea is seen. Heard lists them
        // because their voice is not over.
        Assert.Equal(new() { ["waves"] = 0, ["hum"] = 0.2f }, Heard);

        hub.PublishMessage(new Message.Ui.MainGameVisibilityChange(Visible: true));
        host.Frames(2);
        Assert.Equal(0.6f, Heard["waves"]);
        // Measured once the level has settled: ten frames in which nothing changes must not
        // allocate on this thread.
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        host.Frames(10);
        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());

        soundtrack.OnEnvironmentSwitch(sea, sea);
        host.Run(1);
        // Half of 0.6, one second into the fade of the old sea. After 1.1 seconds more its voice
        // is over and missing from Heard, whereas the muted hum plays on at level 0.
        Assert.Equal(0.3f, Heard["waves"]);
        settings.MuteAll.Value = true;
        host.Run(1.1f);
        Assert.Equal(new() { ["hum"] = 0 }, Heard);
    }

    [Theory]
    [InlineData(Player.State.BossFighting, true, "boss-music")]
    [InlineData(Player.State.BossFighting, false, "boss-music")]
    [InlineData(Player.State.Fighting, false, "navigation-music")]
    public void Only_a_boss_has_music_of_its_own_also_when_the_game_begins_in_the_fight(Player.State state, bool isRunning, string music)
    {
        var soundtrack = services.Resolve<SoundtrackService>();
        // Here the fight is known before the game is ready, and the same state is then reported
        // again. The boss music must come out the same either way.
        if (isRunning)
            soundtrack.OnFleetStateChanged(state);
        hub.PublishMessage(new Message.Ui.GameReady());
        soundtrack.OnFleetStateChanged(state);
        host.Run(3);
        Assert.Equal(new() { [music] = 1 }, Heard);

        soundtrack.OnFleetStateChanged(Player.State.Sailing);
        host.Run(3);
        Assert.Equal(new() { ["navigation-music"] = 1 }, Heard);
    }

    [Fact]
    public void A_sea_sails_to_its_own_music_which_waits_for_the_end_of_a_boss()
    {
        var soundtrack = services.Resolve<SoundtrackService>();
        // Carries the name of the bank's track but the clip "north". Heard goes by clip names, so
        // it shows which of the two is playing.
        var tune = new AudioTrack { Name = "navigation-music", Channel = Music, Clips = Loop("north", Music).Clips };
        var north = new EnvironmentBundleData { SailingMusic = tune };
        soundtrack.OnEnvironmentReady(north);
        Assert.Empty(Heard);
        hub.PublishMessage(new Message.Ui.GameReady());
        Assert.Equal(["north"], MusicAfter(3));

        // A sea without music of its own falls back to the track in the bank.
        soundtrack.OnEnvironmentReady(new());
        Assert.Equal(["navigation-music"], MusicAfter(3));

        // While sailing, this call leaves the music alone. Only in the boss fight below does it
        // silence it.
        soundtrack.MakeWayForFanfare();
        Assert.Equal(["navigation-music"], MusicAfter(3));

        soundtrack.OnFleetStateChanged(Player.State.BossFighting);
        host.Run(3);
        // The new tune is remembered but must not interrupt the boss music. It is heard once the
        // fleet sails again.
        soundtrack.OnEnvironmentReady(north);
        Assert.Equal(["boss-music"], MusicAfter(3));
        soundtrack.MakeWayForFanfare();
        Assert.Empty(MusicAfter(0.5f));
        soundtrack.OnFleetStateChanged(Player.State.Sailing);
        Assert.Equal(["north"], MusicAfter(3));

        // Each call moves the time on, so the order of the checks above matters.
        IEnumerable<string> MusicAfter(float seconds)
        {
            host.Run(seconds);
            return Heard.Keys;
        }
    }

    [Fact]
    public void A_track_with_a_missing_clip_plays_the_rest_and_can_be_stopped()
    {
        // The first entry has no clip. It is reported with the names of track and channel, and the
        // second is played all the same.
        var track = new AudioTrack { Name = "torn", Channel = AudioChannelKey.UI, Clips = [new(), Clip("rest", new())] };
        var empty = new AudioTrack { Name = "empty", Channel = AudioChannelKey.UI };
        audio.Play(track);
        audio.Play(empty);
        Assert.True(audio.IsPlaying(track));
        Assert.False(audio.IsPlaying(empty));
        Assert.Equal("Trying to play null clip from track torn in channel UI", Assert.Single(host.Problems).Text);

        audio.Stop(track);
        Assert.Empty(Heard);
        Assert.False(audio.IsPlaying(track));
    }

    [Fact]
    public void A_pause_holds_a_delay_and_neither_a_wait_nor_a_fade_of_no_time_hangs()
    {
        var timeline = new TimelineInfo { Delay = RandomRangeInfo.Fixed(1), LoopMode = LoopMode.LoopTimeline };
        var track = new AudioTrack { Name = "gull", Channel = Ambient, Clips = [Clip("gull", timeline)] };
        audio.Play(track);
        audio.PauseAll(true);
        // Two seconds of pause are longer than the delay of one second, yet must not use up any of
        // it. So 0.9 seconds after the pause it is still silent.
        host.Run(2);
        audio.PauseAll(false);
        host.Run(0.9f);
        Assert.Empty(Heard);

        host.Run(1.35f);
        // This is 2.25 unpaused seconds after the start. The first pass of the half-second clip
        // ended at 1.5, so what sounds here is a repeat.
        Assert.Equal(["gull"], Heard.Keys);
        audio.FadeOut(Ambient, 0);
        Assert.False(audio.IsPlaying(track));
    }

    [Fact]
    public void Any_number_of_clips_play_at_once_and_sixteen_sources_are_kept()
    {
        // Each clip gets its own name because Heard uses the names as keys, and two equal ones
        // would make it throw.
        for (var i = 0; i < 20; i++)
            audio.Play(new AudioTrack { Channel = AudioChannelKey.UI, Clips = [Clip($"click {i}", new())] });
        Assert.Equal(20, Heard.Count);

        host.Run(1);
        Assert.Empty(Heard);
        // Twenty sources were needed at once. After the clips have ended sixteen stay for later
        // use and the other four are gone.
        Assert.Equal(16, sources.Children.Count);
    }

    [Fact]
    public void Random_clips_are_drawn_by_weight()
    {
        var (rare, common) = (new AudioClip(), new AudioClip());
        var choice = new ClipInfo { UseRandomClip = true, RandomClips = [new() { Clip = rare }, new() { Clip = common, Weight = 3 }] };
        // Weight 3 against 1 for the clip that sets none makes three in four, about 750 of 1000
        // draws. The range leaves room for chance.
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => choice.Evaluate() == common), 700, 800);
    }

    /// <summary>
    /// 500 samples at 1000 a second make a clip of half a second. The tests that wait for an end
    /// rely on this length.
    /// </summary>
    private static AudioClipData Clip(string name, TimelineInfo timeline) =>
        new() { ClipInfo = new() { Clip = AudioClip.FromSamples(name, new float[500], sampleRate: 1000) }, TimelineInfo = timeline };

    private static AudioTrack Loop(string name, AudioChannelKey channel) =>
        new() { Name = name, Channel = channel, Clips = [Clip(name, new() { LoopMode = LoopMode.LoopClip })] };
}
