/*
 * Turns hub messages into trigger firings. A subclass calls Listen for a message type, which
 * stores a receiver with its filter; Enable and Disable then subscribe and unsubscribe those same
 * receivers.
 */
namespace Tidecall.Game.Conditions;

/// <summary>Fires on hub messages. Its creator injects it before enabling it.</summary>
public abstract class BaseMessageTrigger(int priority = 0) : IConditionalTrigger
{
    private readonly List<IMessageReceiver> receivers = [];

    [Inject] private IMessageHub messageHub = null!;

    public event Action? ConditionTriggeredEvent;

    public int Priority => priority;

    public void Enable() => receivers.ForEach(receiver => messageHub.Subscribe(receiver, priority));

    public void Disable() => receivers.ForEach(receiver => messageHub.Unsubscribe(receiver));

    /// <summary>
    /// Must be called before Enable, which subscribes only the receivers present by then.
    /// </summary>
    protected void Listen<T>(Func<T, bool> needTrigger)
    {
        var receiver = new MessageReceiver<T>();
        receiver.OnMessage += message =>
        {
            if (needTrigger(message))
                ConditionTriggeredEvent?.Invoke();
        };
        receivers.Add(receiver);
    }
}

public class MessageTrigger<T> : BaseMessageTrigger
{
    public MessageTrigger(int priority = 0) : base(priority) => Listen<T>(NeedTrigger);

    /// <summary>
    /// Overridden to pick messages; it is asked when a message arrives, not in the constructor.
    /// </summary>
    protected virtual bool NeedTrigger(T message) => true;
}
