using System.Diagnostics;

namespace Tidecall.Core;

public sealed class TagLogger(Logger logger, string tag)
{
    /// <summary>For development: calls are left out of release builds.</summary>
    [Conditional("DEBUG")]
    public void Log(LogLevel level, string message) => LogRelease(level, message);

    public void LogRelease(LogLevel level, string message) => logger.LogRelease(level, message, tag);
}
