namespace Tidecall.Game.Audio;

public sealed record AudioContext(UpdateManager UpdateManager, Logger Logger)
{
    private readonly Dictionary<(AudioChannelKey Channel, string Clip), string> sourceNames = [];

    public void Log(LogLevel level, string message) => Logger.LogRelease(level, message);

    /// <summary>What a source is called while it plays a clip. Each name is made once.</summary>
    public string SourceName(AudioChannelKey channel, AudioClip clip) =>
        sourceNames.TryGetValue((channel, clip.Name), out var name) ? name : sourceNames[(channel, clip.Name)] = $"{channel}{clip.Name}";
}
