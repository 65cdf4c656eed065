/*
 * Gives the overlay layer and the request queue one form for their error messages, with the
 * exception's full text.
 */
namespace Tidecall.Game.Navigation;

internal static class FailureLog
{
    /// <summary>What was cancelled has not failed.</summary>
    public static void LogFailure(this Component manager, string what, Exception failure)
    {
        if (failure is not OperationCanceledException)
            PlatformLog.Error($"SM:: {what} failed: {failure}", manager, failure);
    }
}
