namespace Tidecall.Game.UI;

/// <summary>Flows that wait for something of an animation. Released ones go on late in the frame.</summary>
internal sealed class AnimationWaiters<TKey> where TKey : notnull
{
    private readonly Dictionary<TKey, object> tickets = [];

    public Task WaitFor(TKey key, CancellationToken token, Func<bool>? giveUp = null)
    {
        if (!tickets.TryGetValue(key, out var ticket))
            tickets[key] = ticket = new object();
        return Wait.Until(() => tickets.GetValueOrDefault(key) != ticket || giveUp?.Invoke() == true, token, Phase.LateWaits);
    }

    public void Release(TKey key) => tickets.Remove(key);

    public void ReleaseAll() => tickets.Clear();
}

/// <summary>What a wait does when it could never end: it warns and gives up.</summary>
internal static class HopelessWait
{
    public static Task Skip(string reason, CancellationToken token)
    {
        PlatformLog.Warning($"{reason}. Will finish instantly.");
        return Wait.NextFrame(token);
    }

    public static Task Inactive(Animator animator)
    {
        PlatformLog.Warning($"Animator '{animator.Object}' is inactive. It looks like a possible error.");
        return Task.CompletedTask;
    }
}
