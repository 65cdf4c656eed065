/*
 * Binds one tag to a logger, whose filters still apply to every message.
 */
namespace Tidecall.Core;

public sealed class TagLogger(Logger logger, string tag)
{
    public void LogRelease(LogLevel level, string message) => logger.LogRelease(level, message, tag);
}
