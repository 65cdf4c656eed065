namespace Tidecall.Core;

public enum MessageAction
{
    Ignored,

    /// <summary>Later receivers are still called, and told that the message was consumed.</summary>
    Consumed,

    /// <summary>Nobody else gets the message.</summary>
    Blocked,
}

public interface IMessageReceiver;

public interface IMessageReceiver<T> : IMessageReceiver
{
    MessageAction OnMessageReceived(T message, bool consumed);
}
