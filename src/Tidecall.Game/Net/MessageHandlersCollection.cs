using System.Runtime.CompilerServices;
using Google.Protobuf;

namespace Tidecall.Game.Net;

/// <summary>Subscriptions to message types. None keeps its owner alive, and each ends when its owner is collected or destroyed.</summary>
public sealed class MessageHandlersCollection
{
    private readonly Dictionary<int, List<CallbackOwner>> collection = [];

    public bool Add<T>(Action<T>? callback, object? owner) where T : class, IMessage
    {
        if (callback is null || owner is null)
            return false;

        var code = MessageCodeMap.GetMessageCode(typeof(T));
        if (!collection.TryGetValue(code, out var entries))
            collection[code] = entries = [];
        entries.Add(new CallbackOwner(owner, payload => callback((T)MessageCodeMap.Decode(code, payload))));
        return true;
    }

    public void Remove<T>(object owner) where T : class, IMessage => Remove(MessageCodeMap.GetMessageCode(typeof(T)), owner);

    public void Remove(int messageCode, object? owner)
    {
        if (!collection.TryGetValue(messageCode, out var entries))
            return;

        entries.RemoveAll(entry => entry.Owner is not { } current || current == owner);
        if (entries.Count == 0)
            collection.Remove(messageCode);
    }

    public void RemoveAll(object owner)
    {
        foreach (var code in collection.Keys.ToArray())
            Remove(code, owner);
    }

    public void Execute(Frame frame) => Execute(frame.Code, frame.Payload);

    /// <summary>Runs those subscribed at this moment, oldest first, each with a message object of its own.</summary>
    public void Execute(int messageCode, byte[] payload)
    {
        if (!collection.TryGetValue(messageCode, out var entries))
            return;

        Remove(messageCode, owner: null);
        foreach (var callback in entries.ConvertAll(entry => entry.Callback))
            callback?.Invoke(payload);
    }

    public void Clear() => collection.Clear();

    private sealed class CallbackOwner(object owner, Action<byte[]> callback)
    {
        private readonly WeakReference reference = new(owner);

        // A callback nearly always refers to its owner, so it too must be held no longer than the owner lives.
        private readonly ConditionalWeakTable<object, Action<byte[]>> callbacks = new() { { owner, callback } };

        public object? Owner => reference.Target is var target && !Destroyable.IsMissing(target) ? target : null;

        public Action<byte[]>? Callback => Owner is { } target && callbacks.TryGetValue(target, out var found) ? found : null;
    }
}
