/*
 * Defines an event without an argument and one with an argument on a shared base class. Each
 * supplies two things to the base: a listener that completes a TaskCompletionSource, and the way
 * one listener's callback is run. They differ in what a failing callback does to the caller.
 */
namespace Tidecall.Core.Attic;

/// <summary>A failing callback ends the call, with an error that names the event.</summary>
public sealed class OrderedEvent(string? displayName = null) : BaseOrderedEvent<Action, ValueTuple>(displayName)
{
    /// <summary>
    /// The base works with an argument, so an empty ValueTuple fills that place.
    /// </summary>
    public void Invoke() => Invoke(default);

    /// <summary>
    /// TrySetResult returns false on a completed source instead of throwing, so a repeated call
    /// does no harm.
    /// </summary>
    protected override Action MakeCompleterListener(TaskCompletionSource source) => () => source.TrySetResult();

    protected override void InvokeInternal(Listener listener, ValueTuple argument)
    {
        try
        {
            listener.Callback();
        }
        catch (Exception failure)
        {
            // The failure goes along as the inner exception, which keeps its own stack trace.
            throw new Exception($"[OrderedEvent] {DisplayName} exception ", failure);
        }
    }
}

/// <summary>A failing callback is logged and the others still run.</summary>
public sealed class OrderedEvent<T>(string? displayName = null) : BaseOrderedEvent<Action<T>, T>(displayName)
{
    protected override Action<T> MakeCompleterListener(TaskCompletionSource source) => _ => source.TrySetResult();

    protected override void InvokeInternal(Listener listener, T argument)
    {
        try
        {
            listener.Callback(argument);
        }
        catch (Exception failure)
        {
            PlatformLog.Warning($"OrderedEvent exception:\n{failure.Message}\n{failure.StackTrace}");
        }
    }
}
