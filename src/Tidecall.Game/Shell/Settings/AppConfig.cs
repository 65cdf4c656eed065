using Tidecall.Game.Net;

namespace Tidecall.Game.Shell;

/// <summary>How a build logs, asserts and reports errors.</summary>
public sealed class AppConfig : Asset
{
    public LogSettingsData[] LogSettings { get; init; } = [];

    /// <summary>Logged exceptions open the error panel.</summary>
    public bool ShowExceptionPopup { get; init; } = true;

    public bool HideFpsMeter { get; init; }

    public bool? OverrideAssertionsThrowExceptions { get; init; }

    public LogLevel LoggingSeverityLevel { get; init; }

    /// <summary>The connection that the developer tools offer first.</summary>
    public ConnectionConfig? OverrideDefaultConnectionConfigForDebug { get; init; }

    /// <summary>The most pixels the screen may be high; below 1 there is no cap.</summary>
    public int MaxReferenceScreenHeight { get; init; }

    public AppConfigNetworkErrorsSettings NetworkErrorsSettings { get; init; } = new();

    public readonly record struct LogSettingsData(LogKind LogType, StackTraceMode StackTraceLogType);
}
