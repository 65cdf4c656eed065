/*
 * Delivers messages synchronously through one Channel per message type, each a list of
 * subscriptions sorted by priority. PublishMessage follows the cached route of the message's type,
 * and Deliver notes a channel's subscriptions in pending before it calls them, so receivers may
 * change the lists meanwhile. Subscription objects are recycled through spare, and their Version
 * tells a running delivery which of its notes are stale. The static caches hold only what follows
 * from types, while channels and routes belong to one hub.
 */
using System.Collections.Concurrent;

namespace Tidecall.Core;

/// <summary>For one thread, on which receivers may publish, subscribe and unsubscribe while a message is being delivered.</summary>
public sealed class MessageHub : IMessageHub, IDisposable
{
    // Shared by all hubs, because every battle and every combatant makes one.
    private static readonly ConcurrentDictionary<Type, Type[]> ReceivedTypes = new();
    private static readonly ConcurrentDictionary<Type, Type[]> DeliveredTypes = new();
    private static readonly ConcurrentDictionary<Type, MessageDispatcher> Dispatchers = new();

    private readonly Dictionary<Type, Channel> channels = [];
    /// <summary>
    /// Routes hold the channel objects themselves, so a channel must never be removed or replaced
    /// in the dictionary above; Dispose only empties them.
    /// </summary>
    private readonly Dictionary<Type, Channel[]> routes = [];
    private readonly Stack<Subscription> spare = [];

    // The receivers still to be served. A nested publish stacks its own on top.
    private readonly List<(Subscription Subscription, int Version)> pending = [];
    private Action<string>? onError;

    public void Initialize(Action<string>? onError) => this.onError = onError;

    public void PublishMessage(object message)
    {
        // Carried from channel to channel: a message consumed by a receiver of its own type
        // reaches receivers of its base class as consumed.
        var consumed = false;
        // A receiver subscribed to several types on the route is called once for each of them.
        foreach (var channel in RouteOf(message.GetType()))
        {
            if (channel.Subscriptions.Count > 0 && !Deliver(channel, message, ref consumed))
                return;
        }
    }

    public bool IsSubscribed<T>(IMessageReceiver<T> receiver) => IsSubscribed(receiver, typeof(T));

    public bool IsSubscribed(object receiver, Type messageType) =>
        channels.TryGetValue(messageType, out var channel) && channel.IndexOf(receiver) >= 0;

    public void Subscribe<T>(IMessageReceiver<T> receiver, int priority = 0) => Add(ChannelOf(typeof(T)), receiver, priority);

    public void Subscribe(object receiver, int priority = 0, Type? receiverType = null)
    {
        foreach (var messageType in TypesReceivedBy(receiver, receiverType))
            Add(ChannelOf(messageType), receiver, priority);
    }

    public void Unsubscribe<T>(IMessageReceiver<T> receiver) => Remove(typeof(T), receiver);

    public void Unsubscribe(object receiver, Type? receiverType = null)
    {
        foreach (var messageType in TypesReceivedBy(receiver, receiverType))
            Remove(messageType, receiver);
    }

    /// <summary>Ends every subscription. The hub can be used again afterwards.</summary>
    public void Dispose()
    {
        // Ending each subscription also changes its version, so a delivery in progress skips the
        // receivers it has not reached.
        foreach (var channel in channels.Values)
        {
            while (channel.Subscriptions.Count > 0)
                RemoveAt(channel, channel.Subscriptions.Count - 1);
        }

        // Comes last, because every removal above pushes onto it.
        spare.Clear();
    }

    private bool Deliver(Channel channel, object message, ref bool consumed)
    {
        // Everything from here to end belongs to this call. A nested publish appends beyond end
        // and removes its own entries before it returns, so the indexes stay right.
        var first = pending.Count;
        // Who subscribes to this channel during delivery waits for the next message; a channel
        // later on the route is noted only when its turn comes, so newcomers there still get this
        // one.
        foreach (var subscription in channel.Subscriptions)
            pending.Add((subscription, subscription.Version));

        var end = pending.Count;
        try
        {
            for (var i = first; i < end; i++)
            {
                var (subscription, version) = pending[i];
                // The subscription has ended since it was noted, and may already serve another
                // receiver. Noted at version 4, it is at 5 after its end, whoever uses it now.
                if (subscription.Version != version)
                    continue;

                // Destroyed receivers need not unsubscribe: they are dropped when their turn
                // comes. The matching version proves that the subscription is still in the
                // channel, so IndexOf finds it.
                if (subscription.Destroyable is { IsDestroyed: true })
                {
                    RemoveAt(channel, channel.Subscriptions.IndexOf(subscription));
                    continue;
                }

                var action = channel.Dispatcher.Dispatch(subscription.Receiver!, message, consumed);
                if (action == MessageAction.Blocked)
                    return false;
                consumed |= action == MessageAction.Consumed;
            }

            return true;
        }
        finally
        {
            // Runs after a block or a receiver's exception too; entries left behind would keep
            // their subscriptions referenced.
            pending.RemoveRange(first, end - first);
        }
    }

    private void Add(Channel channel, object receiver, int priority)
    {
        var subscriptions = channel.Subscriptions;
        // A receiver has at most one subscription per channel. Repeating it at the same priority
        // keeps its place; another priority moves it behind its new equals.
        if (channel.IndexOf(receiver) is >= 0 and var existing)
        {
            if (subscriptions[existing].Priority == priority)
                return;
            RemoveAt(channel, existing);
        }

        var subscription = spare.Count > 0 ? spare.Pop() : new Subscription();
        subscription.Begin(receiver, priority);

        // Searches from the back and stops at the first priority that is not lower, which keeps
        // equals in order of subscription. Adding 3 to 5, 3, 3, 0 passes only the 0 and inserts at
        // index 3.
        var place = subscriptions.Count;
        while (place > 0 && subscriptions[place - 1].Priority < priority)
            place--;
        subscriptions.Insert(place, subscription);
    }

    private void Remove(Type messageType, object receiver)
    {
        if (channels.TryGetValue(messageType, out var channel) && channel.IndexOf(receiver) is >= 0 and var index)
            RemoveAt(channel, index);
    }

    private void RemoveAt(Channel channel, int index)
    {
        var subscription = channel.Subscriptions[index];
        channel.Subscriptions.RemoveAt(index);
        // Must precede reuse: the new version is what makes notes of the old subscription stale.
        subscription.End();
        spare.Push(subscription);
    }

    private Type[] TypesReceivedBy(object receiver, Type? receiverType)
    {
        // A receiver type that the object does not fit is reported to onError, if set, and yields
        // no types, so the caller's loop does nothing.
        if (receiverType is null || receiverType.IsInstanceOfType(receiver))
            return ReceivedTypes.GetOrAdd(receiverType ?? receiver.GetType(), FindReceivedTypes);

        onError?.Invoke($"Object '{receiver.GetType().Name}' does not inherit '{receiverType.Name}'");
        return [];
    }

    private Channel ChannelOf(Type messageType)
    {
        if (!channels.TryGetValue(messageType, out var channel))
            channels[messageType] = channel = new Channel(Dispatchers.GetOrAdd(messageType, MessageDispatcher.For));
        return channel;
    }

    private Channel[] RouteOf(Type messageType)
    {
        // Channels are created for the whole route, even without subscribers, so that a later
        // Subscribe fills the very channel that the cached route holds.
        if (!routes.TryGetValue(messageType, out var route))
            routes[messageType] = route = Array.ConvertAll(DeliveredTypes.GetOrAdd(messageType, FindDeliveredTypes), ChannelOf);
        return route;
    }

    /// <summary>
    /// GetInterfaces leaves out the type itself; prepending it lets a caller pass IMessageReceiver
    /// of one message type as the receiver type and subscribe to that alone.
    /// </summary>
    private static Type[] FindReceivedTypes(Type receiverType) =>
    [
        .. receiverType.GetInterfaces().Prepend(receiverType)
            .Where(type => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IMessageReceiver<>))
            .Select(type => type.GenericTypeArguments[0]),
    ];

    /// <summary>
    /// For a class Hit with interface IEvent and base class Base, the order is Hit, IEvent, Base.
    /// Union drops repeats, such as an interface that the base class also has. The walk stops
    /// before object, so subscribers to object get nothing.
    /// </summary>
    private static Type[] FindDeliveredTypes(Type? messageType) => messageType is null || messageType == typeof(object)
        ? []
        : [.. messageType.GetInterfaces().Prepend(messageType).Union(FindDeliveredTypes(messageType.BaseType))];

    private sealed class Channel(MessageDispatcher dispatcher)
    {
        public MessageDispatcher Dispatcher { get; } = dispatcher;

        /// <summary>In the order of delivery.</summary>
        public List<Subscription> Subscriptions { get; } = [];

        public int IndexOf(object receiver)
        {
            for (var i = 0; i < Subscriptions.Count; i++)
            {
                // Compares references, so a receiver that overrides Equals is still found only as
                // itself.
                if (Subscriptions[i].Receiver == receiver)
                    return i;
            }

            return -1;
        }
    }

    private sealed class Subscription
    {
        public object? Receiver { get; private set; }
        public IDestroyable? Destroyable { get; private set; }
        public int Priority { get; private set; }

        /// <summary>Subscriptions are recycled; a running publish sees by this that the one it noted has ended.</summary>
        public int Version { get; private set; }

        /// <summary>
        /// Leaves Version as it is: resetting it could make a stale note match again.
        /// </summary>
        public void Begin(object receiver, int priority) =>
            (Receiver, Destroyable, Priority) = (receiver, receiver as IDestroyable, priority);

        /// <summary>
        /// Clears the references so that a spare subscription does not keep its last receiver
        /// alive.
        /// </summary>
        public void End() => (Receiver, Destroyable, Version) = (null, null, Version + 1);
    }
}
