/*
 * Fills the audio settings and puts an object into the loader scene whose injector holds them,
 * along with the parent object for the audio sources. Channel adds a mixer group for each key
 * while the settings are being filled, so the mixer is complete before the settings are handed
 * over.
 */
using Tidecall.Content.App;
using Tidecall.Game.Audio;

namespace Tidecall.Content.Sound;

/// <summary>The audio settings of the loader scene: four channels, and the tracks that the game plays by name.</summary>
public sealed class SoundBank : IContentModule
{
    public void Build(ContentWriter content)
    {
        var mixer = new AudioMixer { Name = "Main" };
        // Tracks.Get is called from several threads at once and must bear that; AsOrdered keeps
        // the order of Tracks.InBank.
        var settings = content.Settings(new AudioSettings
        {
            MainMixer = mixer,
            ChannelInfos = [.. Enum.GetValues<AudioChannelKey>().Select(key => Channel(mixer, key))],
            BankSounds = [.. Tracks.InBank.AsParallel().AsOrdered().Select(Tracks.Get)],
        });
        var sources = new SceneObject("Sources");
        content.Scene(
            AppScenes.Names.Loader,
            new SceneObject("Audio") { new AudioInjector { AudioSettings = settings, AudioSourceRoot = sources }, sources });
    }

    private static AudioSettings.AudioChannelInfo Channel(AudioMixer mixer, AudioChannelKey key) => new()
    {
        ChannelKey = key,
        MixerGroup = mixer.AddGroup($"Master/{key}"),
        IsSingleTrack = key is AudioChannelKey.Music or AudioChannelKey.Ambient,
    };
}
