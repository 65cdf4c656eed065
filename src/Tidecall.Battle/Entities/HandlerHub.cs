/*
 * Sorts handlers as they come in and offers each message to those that receive its type, until one
 * blocks it. The token from Subscribe holds the same list and takes its handler out.
 */
namespace Tidecall.Battle;

/// <summary>The handlers of one entity, from the highest priority down and otherwise in the order in which they came.</summary>
internal sealed class HandlerHub(BattlePool pool)
{
    private readonly List<EntityHandlerBase> handlers = pool.NewList<EntityHandlerBase>();

    public ModifierToken Subscribe(EntityHandlerBase handler)
    {
        // Passes only strictly lower priorities: a 5 joining 9, 5, 1 lands behind the earlier 5.
        var place = handlers.Count;
        while (place > 0 && handlers[place - 1].Priority < handler.Priority)
            place--;
        handlers.Insert(place, handler);

        var token = pool.New<Subscription>();
        (token.Handlers, token.Handler) = (handlers, handler);
        return token;
    }

    public void PublishMessage<T>(T message)
    {
        // The loop throws if it goes on after the list has changed, so handlers must not come or
        // go during a message.
        foreach (var handler in handlers)
        {
            if (handler is IMessageReceiver<T> receiver && receiver.OnMessageReceived(message, consumed: false) == MessageAction.Blocked)
                return;
        }
    }

    private sealed class Subscription : ModifierToken
    {
        public List<EntityHandlerBase> Handlers { get; set; } = null!;
        public EntityHandlerBase Handler { get; set; } = null!;

        protected override void Remove() => Handlers.Remove(Handler);
    }
}
