namespace Tidecall.Game.Audio;

public sealed record AudioContext(UpdateManager UpdateManager, Logger Logger)
{
    public void Log(LogLevel level, string message) => Logger.LogRelease(level, message);
}
