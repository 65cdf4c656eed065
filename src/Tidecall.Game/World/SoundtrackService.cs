/*
 * Two fields decide the music: whether a boss is being fought and which track the present sea
 * brings. The environment callbacks and the fleet's state change them, and PlayMusic turns them
 * into a track. Ambience and effects go through one volume group, which is muted from Initialize
 * until a visibility message opens it.
 */
using Tidecall.Game.Audio;

namespace Tidecall.Game.World;

/// <summary>Chooses the music and the sea's ambience, and keeps the sea silent while it is not seen.</summary>
public sealed class SoundtrackService(IMessageHub messageHub, AudioService audioService) :
    IInitializable,
    IDisposable,
    ISeaSounds,
    IMessageReceiver<Message.Ui.GameReady>,
    IMessageReceiver<Message.Ui.MainGameVisibilityChange>,
    IMessageReceiver<Message.Battle.StartedQuickBattleAnimation>
{
    private const string NavigationMusic = "navigation-music", BossMusic = "boss-music";
    private const float AmbientFadeSeconds = 2, BossFadeSeconds = 0.4f;

    private AudioTrack? musicOfTheSea;
    private bool isFacingBoss;

    private string MusicName => isFacingBoss ? BossMusic : NavigationMusic;

    private IVolumeController SeaLevel => audioService.GetVolumeGroupController(AudioVolumeGroups.Main)!;

    public void Initialize()
    {
        messageHub.Subscribe(this);
        SeaLevel.Muted = true;
    }

    public void Dispose() => messageHub.Unsubscribe(this);

    public void OnEnvironmentReady(EnvironmentBundleData? environment)
    {
        if (environment?.AmbientTrack is { } track)
            audioService.Play(track, AudioVolumeGroups.Main);
        // The same music in both seas plays on without a restart.
        if (environment?.SailingMusic == musicOfTheSea)
            return;

        musicOfTheSea = environment?.SailingMusic;
        // In a boss fight the new track is only remembered, and PlayMusic takes it up once the
        // fight is over.
        if (IsPlaying(NavigationMusic))
            PlayMusic();
    }

    public void OnEnvironmentSwitch(EnvironmentBundleData current, EnvironmentBundleData next) =>
        audioService.FadeOut(AudioChannelKey.Ambient, AmbientFadeSeconds);

    /// <summary>
    /// Stops whatever is on the channel, so it has to come before OnEnvironmentReady starts the
    /// next sea's ambience.
    /// </summary>
    public void OnEnvironmentDispose(EnvironmentBundleData environment) => audioService.Stop(AudioChannelKey.Ambient);

    public void OnBoatingScopeDisposed() => audioService.StopGroup(AudioVolumeGroups.Main);

    public void OnFleetStateChanged(Player.State state)
    {
        // Only entering or leaving BossFighting gets past this, so turning the flag over below is
        // the same as setting it.
        if (isFacingBoss == (state == Player.State.BossFighting))
            return;

        isFacingBoss = !isFacingBoss;
        PlayMusic();
    }

    public void OnCoinsThrown() => audioService.Play("coin-anim-sound", AudioVolumeGroups.Main);

    /// <summary>The boss's music would clash with it. Where the sailing has begun again, that music goes on.</summary>
    public void MakeWayForFanfare()
    {
        // The flag stays as it is, so leaving BossFighting still counts as a change and starts the
        // sailing music.
        if (IsPlaying(BossMusic))
            audioService.FadeOut(AudioChannelKey.Music, BossFadeSeconds);
    }

    public MessageAction OnMessageReceived(Message.Ui.GameReady message, bool consumed)
    {
        if (!IsPlaying(MusicName))
            PlayMusic();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Ui.MainGameVisibilityChange message, bool consumed)
    {
        // The coin sound and the quick battle jingle share this group and are muted with it.
        SeaLevel.Muted = !message.Visible;
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.StartedQuickBattleAnimation message, bool consumed)
    {
        audioService.Play("quick-battle-jingle", AudioVolumeGroups.Main);
        return MessageAction.Ignored;
    }

    private bool IsPlaying(string trackName) => audioService.Bank.TryGet(trackName, out var track) && audioService.IsPlaying(track);

    private void PlayMusic()
    {
        // A boss comes before the sea's own track; a sea without one gets the navigation music.
        if (isFacingBoss || musicOfTheSea is null)
            audioService.Play(MusicName);
        else
            audioService.Play(musicOfTheSea);
    }
}
