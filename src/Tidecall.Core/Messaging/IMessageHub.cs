namespace Tidecall.Core;

/// <summary>Synchronous publish and subscribe. Higher priorities are served first, equal ones in the order they subscribed.</summary>
public interface IMessageHub
{
    /// <summary>Delivers to the receivers of the message's type, then of its interfaces, then of its base classes.</summary>
    void PublishMessage(object message);

    bool IsSubscribed<T>(IMessageReceiver<T> receiver);

    bool IsSubscribed(object receiver, Type messageType);

    /// <summary>Subscribes to <typeparamref name="T"/> alone, whatever else the receiver can receive.</summary>
    void Subscribe<T>(IMessageReceiver<T> receiver, int priority = 0);

    /// <summary>Subscribes to every message that the receiver type (by default the receiver's own) can receive.</summary>
    void Subscribe(object receiver, int priority = 0, Type? receiverType = null);

    void Unsubscribe<T>(IMessageReceiver<T> receiver);

    void Unsubscribe(object receiver, Type? receiverType = null);
}
