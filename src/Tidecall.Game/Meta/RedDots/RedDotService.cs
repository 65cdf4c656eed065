/*
 * Carries counts from senders to receivers, category by category. When a sender raises its event,
 * each of its categories is counted anew over the registered senders that named it, and the total
 * goes to that category's receivers. Receivers and senders may register in either order, since
 * both registrations push the current count at once.
 */
namespace Tidecall.Game.Meta;

public interface IRedDotSender
{
    /// <summary>Raised whenever the counts may have changed.</summary>
    event Action? OnRedDotNotificationUpdateOccurred;

    int GetNumberOfRedDotNotifications(RedDotCategory category);
}

public interface IRedDotReceiver
{
    void RedDotNotificationUpdated(RedDotCategory category, int count);
}

/// <summary>Joins the services that know what waits for the player to the badges that show it.</summary>
public sealed class RedDotService(Logger logger)
{
    private readonly List<(RedDotCategory Category, IRedDotReceiver Receiver)> receivers = [];
    /// <summary>
    /// Keeps the very delegate that was subscribed, because unsubscribing needs it again.
    /// </summary>
    private readonly OrderedDictionary<IRedDotSender, (RedDotCategory[] Categories, Action OnUpdate)> senders = [];

    public void RegisterReceiver(RedDotCategory category, IRedDotReceiver receiver)
    {
        if (category == RedDotCategory.Unknown)
            return;
        receivers.Add((category, receiver));
        receiver.RedDotNotificationUpdated(category, GetCount(category));
    }

    /// <summary>
    /// Takes away one matching pair, so a receiver registered twice for a category needs two calls.
    /// </summary>
    public void UnregisterReceiver(RedDotCategory category, IRedDotReceiver receiver) => receivers.Remove((category, receiver));

    public void RegisterSender(IRedDotSender sender, params IEnumerable<RedDotCategory> categories)
    {
        // Copied, so that a lazy sequence is not run again at each update.
        var own = categories.ToArray();
        Action onUpdate = () => own.ForEach(Update);
        // Tested before subscribing: a second registration leaves the first one, with its
        // categories, as it was.
        if (!senders.TryAdd(sender, (own, onUpdate)))
        {
            logger.LogRelease(LogLevel.Assert, $"RedDotService: sender '{sender.GetType().Name}' is already registered");
            return;
        }

        sender.OnRedDotNotificationUpdateOccurred += onUpdate;
        onUpdate();
    }

    /// <summary>The receivers are not told: they keep their last counts.</summary>
    public void UnregisterSender(IRedDotSender sender)
    {
        if (senders.Remove(sender, out var registration))
            sender.OnRedDotNotificationUpdateOccurred -= registration.OnUpdate;
    }

    /// <summary>
    /// Two senders reporting 2 and 3 give 5; a category without senders gives 0.
    /// </summary>
    public int GetCount(RedDotCategory category) =>
        senders.Where(sender => sender.Value.Categories.Contains(category))
            .Sum(sender => sender.Key.GetNumberOfRedDotNotifications(category));

    private void Update(RedDotCategory category)
    {
        // FindAll returns a new list, so a receiver may register or unregister during its callback
        // without disturbing the loop.
        var listening = receivers.FindAll(entry => entry.Category == category);
        if (listening.Count == 0)
            return;
        var count = GetCount(category);
        listening.ForEach(entry => entry.Receiver.RedDotNotificationUpdated(category, count));
    }
}
