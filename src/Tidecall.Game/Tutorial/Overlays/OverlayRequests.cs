namespace Tidecall.Game.Tutorial;

/// <summary>The two ends of a request to a tutorial overlay: a hub message with a callback for the end of its transition.</summary>
internal static class OverlayRequests
{
    public static Task AskOverlay<T>(this IMessageHub hub, Func<Action, T> request, CancellationToken token) where T : class
    {
        var completion = new TaskCompletionSource();
        hub.PublishMessage(request(() => completion.TrySetResult()));
        return completion.Task.Shared(token);
    }

    /// <summary>A transition that fails or is cancelled doesn't call back.</summary>
    public static MessageAction ThenAnswer(this Task transition, Action? onFinished)
    {
        Answer().Forget();
        return MessageAction.Consumed;

        async Task Answer()
        {
            await transition;
            onFinished?.Invoke();
        }
    }
}
