/*
 * Translates each LogKind to a LogLevel and passes the message to the logger's LogRelease, where
 * severity and tag filters apply. All the overloads end in the one that takes a kind, a tag and a
 * message.
 */
using System.Globalization;

namespace Tidecall.Core;

/// <summary>Offers a <see cref="Logger"/> to code that speaks in the platform log's kinds.</summary>
public sealed class EngineLoggerAdapter(Logger logger)
{
    /// <summary>
    /// A null message is logged as empty text.
    /// </summary>
    public void Log(LogKind kind, string? tag, object? message) => logger.LogRelease(LevelOf(kind), message?.ToString() ?? "", tag);

    public void Log(LogKind kind, object? message) => Log(kind, null, message);

    public void Log(object? message) => Log(LogKind.Log, null, message);

    public void Log(string tag, object? message) => Log(LogKind.Log, tag, message);

    public void LogWarning(string tag, object? message) => Log(LogKind.Warning, tag, message);

    public void LogError(string tag, object? message) => Log(LogKind.Error, tag, message);

    /// <summary>
    /// The text is formatted before any filter is asked, so a bad format string throws even for a
    /// dropped message.
    /// </summary>
    public void LogFormat(LogKind kind, string format, params object?[] arguments) =>
        Log(kind, null, string.Format(CultureInfo.InvariantCulture, format, arguments));

    /// <summary>
    /// Becomes Critical, so with an EngineLogger behind it this call throws.
    /// </summary>
    public void LogException(Exception exception) => Log(LogKind.Exception, null, exception);

    private static LogLevel LevelOf(LogKind kind) => kind switch
    {
        LogKind.Error => LogLevel.Error,
        LogKind.Assert => LogLevel.Assert,
        LogKind.Warning => LogLevel.Warning,
        LogKind.Exception => LogLevel.Critical,
        _ => LogLevel.Log,
    };
}
