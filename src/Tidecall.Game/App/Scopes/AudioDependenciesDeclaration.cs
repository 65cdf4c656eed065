/*
 * Registers the sound services and assembles the audio service from the scene's AudioInjector,
 * which supplies the settings, the mixer and the root for audio sources. CreateService makes one
 * pool that all channels share, and gives each channel a volume taken from the game settings.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.App;

public sealed class AudioDependenciesDeclaration : BaseDependenciesDeclaration
{
    private const int PooledNodes = 16;

    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.RegisterInScene<AudioInjector>();
        builder.Register(di => new AudioBank(di.Resolve<AudioInjector>().AudioSettings.BankSounds)).As<IAudioBank>();
        builder.RegisterEntryPoint<SoundtrackService>();
        builder.Register(CreateService);
    }

    private static AudioService CreateService(IResolver di)
    {
        var (injector, settings) = (di.Resolve<AudioInjector>(), di.Resolve<IGameSettings>());
        var context = new AudioContext(di.Resolve<UpdateManager>(), di.Resolve<Logger>());
        var pool = new AudioPoolFactory(injector.AudioSourceRoot, context, PooledNodes);
        // Select is lazy, so a channel is made only when the sequence is enumerated. The channel's
        // info decides whether it is limited to a single track.
        var channels = injector.AudioSettings.ChannelInfos.Select(info => info.IsSingleTrack
            ? new SingleTrackChannel(info, LevelOf(info.ChannelKey, settings), pool, context)
            : new AudioChannel(info, LevelOf(info.ChannelKey, settings), pool));
        return new AudioService(injector.AudioSettings.MainMixer, di.Resolve<IAudioBank>(), pool, context, channels);
    }

    private static VolumeControllerAdapter LevelOf(AudioChannelKey channel, IGameSettings settings)
    {
        // Ambient and VFX share one setting, UI has its own, and every other key follows the music
        // volume.
        var volume = channel switch
        {
            AudioChannelKey.Ambient or AudioChannelKey.VFX => settings.SoundsVolume,
            AudioChannelKey.UI => settings.UiVolume,
            _ => settings.MusicVolume,
        };
        // Passes functions, not numbers, so a changed volume or mute setting is seen at the next
        // read.
        return new VolumeControllerAdapter(() => volume.Value, () => settings.MuteAll.Value);
    }
}
