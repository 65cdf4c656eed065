namespace Tidecall.Core;

/// <summary>A ready-made receiver that raises an event and consumes the message.</summary>
public sealed class MessageReceiver<T> : IMessageReceiver<T>
{
    public event Action<T>? OnMessage;

    public MessageAction OnMessageReceived(T message, bool consumed)
    {
        OnMessage?.Invoke(message);
        return MessageAction.Consumed;
    }
}
