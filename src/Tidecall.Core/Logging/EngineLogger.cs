/*
 * Hands messages that have passed the severity and tag filters of its base classes to the
 * PlatformLog method for their level.
 */
namespace Tidecall.Core;

/// <summary>Writes to the platform log. <see cref="LogLevel.Assert"/> is silent and <see cref="LogLevel.Critical"/> throws.</summary>
public sealed class EngineLogger(LoggingTagsAsset? tagsData = null) : FilteredLogger(tagsData)
{
    protected override void DoLog(LogLevel level, string message)
    {
        switch (level)
        {
            case LogLevel.Debug or LogLevel.Log:
                PlatformLog.Info(message);
                break;
            case LogLevel.Warning:
                PlatformLog.Warning(message);
                break;
            case LogLevel.Error:
                PlatformLog.Error(message);
                break;
            case LogLevel.Critical:
                // A message whose tag is refused never gets this far, so even a Critical one then
                // throws nothing.
                throw new Exception(message);
        }
    }
}
