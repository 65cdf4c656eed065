/*
 * Handlers that an entity's hub runs before damage, a heal or a new status takes effect. The
 * numerical ones rewrite the amount in the event and return Ignored, so that the next handler goes
 * on from their result; BlockStatusHandler consumes the event and ends the round.
 */
namespace Tidecall.Battle;

/// <summary>Sees what is about to happen to one entity, and may change or stop it.</summary>
[RPGEngineObject]
public class EntityHandlerBase : ParameterizedBase
{
    [InputValue("Priority"), ExposedObject("Priority")] public int Priority { get; set; }
}

public abstract class BaseNumericalHandler : EntityHandlerBase
{
    [InputValue] public int BaseValue { get; set; }
    [InputValue] public double Multiplier { get; set; } = 1;

    /// <summary>
    /// Adds before it multiplies: 100 with a BaseValue of 10 and a Multiplier of 1.5 gives 165, not
    /// 160.
    /// </summary>
    protected int ApplyOperations(int value) => ExactMath.Truncate((value + BaseValue) * Multiplier);
}

public sealed class DamageHandler : BaseNumericalHandler, IMessageReceiver<DamageDealtEvent>
{
    /// <summary>
    /// NoType lets the handler act on all damage, not just on damage without a type.
    /// </summary>
    [InputValue] public DamageType DamageFilter { get; set; }

    public MessageAction OnMessageReceived(DamageDealtEvent message, bool consumed)
    {
        if (DamageFilter == DamageType.NoType || DamageFilter == message.DamageType)
            message.Damage = ApplyOperations(message.Damage);
        return MessageAction.Ignored;
    }
}

public sealed class HealthHandler : BaseNumericalHandler, IMessageReceiver<HealEvent>
{
    public MessageAction OnMessageReceived(HealEvent message, bool consumed)
    {
        message.HealAmount = ApplyOperations(message.HealAmount);
        return MessageAction.Ignored;
    }
}

public sealed class BlockStatusHandler : BaseNumericalHandler, IMessageReceiver<StatusStartedEvent>
{
    [ExposedObject("Type")] public StatusType Type { get; init; }

    public MessageAction OnMessageReceived(StatusStartedEvent message, bool consumed)
    {
        // An event without a status compares as null and is let through.
        if (message.Status?.StatusType != Type)
            return MessageAction.Ignored;

        message.Consumed = true;
        return MessageAction.Blocked;
    }
}
