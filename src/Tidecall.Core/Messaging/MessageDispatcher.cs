/*
 * Bridges from a message type known only at run time to the generic receiver interface. For uses
 * reflection once to build a Typed of that type; each Dispatch is then a virtual call with two
 * casts, and throws if the receiver or message does not fit.
 */
namespace Tidecall.Core;

/// <summary>Calls the receiver interface of one message type without reflection.</summary>
internal abstract class MessageDispatcher
{
    public static MessageDispatcher For(Type messageType) =>
        (MessageDispatcher)Activator.CreateInstance(typeof(Typed<>).MakeGenericType(messageType))!;

    public abstract MessageAction Dispatch(object receiver, object message, bool consumed);

    private sealed class Typed<T> : MessageDispatcher
    {
        public override MessageAction Dispatch(object receiver, object message, bool consumed) =>
            ((IMessageReceiver<T>)receiver).OnMessageReceived((T)message, consumed);
    }
}
