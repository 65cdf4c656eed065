/*
 * Listens to the host's log and passes exceptions and failed assertions to the overlay with their
 * text and stack trace. Without ShowExceptionPopup it never subscribes, and Dispose then removes a
 * handler that was not added, which does nothing.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>Shows logged exceptions and failed assertions in the developers' overlay, when the app configuration asks for it.</summary>
public sealed class ExceptionsHandler(AppConfig appConfig, ScreenManager screenManager) : IInitializable, IDisposable
{
    private readonly Host host = Host.Current;

    public void Initialize()
    {
        if (appConfig.ShowExceptionPopup)
            host.Logged += HandleLogCallback;
    }

    public void Dispose() => host.Logged -= HandleLogCallback;

    private void HandleLogCallback(LogLine line)
    {
        // The "or" belongs to the pattern, so the check of the screen manager applies to both
        // kinds.
        if (line.Kind is LogKind.Exception or LogKind.Assert && screenManager.IsActiveAndEnabled)
            screenManager.ShowUIOverlay(SMItem.SMOverlay.ExceptionOverlay, new ExceptionData(line.Text, line.StackTrace, line.Kind));
    }

    public sealed record ExceptionData(string Condition, string Stacktrace, LogKind Type);
}
