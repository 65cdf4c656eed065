namespace Tidecall.Game.Audio;

public static class AudioVolumeGroups
{
    /// <summary>The sounds of the sea, which are heard only while it is seen.</summary>
    public const string Main = "Main";
}

/// <summary>Named levels that cut across the channels. A group exists from its first use.</summary>
public sealed class VolumeGroupBank
{
    private readonly Dictionary<string, VolumeController> sharedVolumes = [];
    private readonly Dictionary<(string Group, AudioChannelKey Channel), VolumeGroupController> controllers = [];

    public IVolumeController GetSharedVolumeController(string name) =>
        sharedVolumes.GetValueOrDefault(name) ?? (sharedVolumes[name] = new VolumeController());

    public VolumeGroupController? Get(string name, AudioChannelKey channelKey) => controllers.GetValueOrDefault((name, channelKey));

    public VolumeGroupController GetOrCreate(string name, AudioChannelKey channelKey) =>
        Get(name, channelKey) ?? (controllers[(name, channelKey)] = new VolumeGroupController(GetSharedVolumeController(name)));
}
