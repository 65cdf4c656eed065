/*
 * Reads stats and changes entities for a time: stat bonuses, attack locks and handlers. Adding a
 * bonus or a handler gives out a ModifierToken, and RemoveModifier needs that token to undo the
 * addition, so it has to be passed along. An attack lock has no token and is lifted by a second
 * AttackTimerOperation.
 */
namespace Tidecall.Battle;

public enum AttackTimerOperationType { LockTimer, UnlockTimer }

public sealed class GetStat : InstantAction
{
    [InputValue] public Entity? Entity { get; set; }
    [InputValue] public StatType Stat { get; set; }
    [InputValue] public int BonusValue { get; set; }
    [InputValue] public double Multiplier { get; set; }
    [InputValue] public bool ApplyModifiers { get; set; } = true;
    [OutputValue] public int OutParam { get; set; }

    protected override void Run()
    {
        // Set first, so that a missing entity gives 0 and not the result of an earlier run.
        OutParam = 0;
        if (Entity?.StatManager is not { } stats)
            return;

        var value = ApplyModifiers ? stats.GetStatValue(Stat) : stats.GetBaseStatValue(Stat);
        // The bonus is added before multiplying: a stat of 100 with bonus 20 and multiplier 1.5
        // gives 180. A Multiplier left unset is 0 and makes the result 0.
        OutParam = ExactMath.Truncate(Multiplier * (value + BonusValue));
    }
}

/// <summary>Without a target it never finishes, as on the server.</summary>
public sealed class ApplyStatModifier : ActionBase
{
    [InputValue] public Entity? Target { get; set; }
    [InputValue] public StatType Stat { get; set; }
    [InputValue] public int StatBonus { get; set; }
    [OutputValue] public ModifierToken? ModifierToken { get; set; }

    protected override void ExecuteInternal()
    {
        if (Target is null)
            return;

        ModifierToken = Target.StatManager.AddModifier(Stat, StatBonus);
        Finished = true;
    }
}

public sealed class RemoveModifier : InstantAction
{
    [InputValue] public ModifierToken? ModifierToken { get; set; }

    protected override void Run() => ModifierToken?.RemoveModifier();
}

/// <summary>Without a target it never finishes, as on the server.</summary>
public sealed class AttackTimerOperation : ActionBase
{
    [InputValue] public Entity? Target { get; set; }
    [InputValue] public AttackTimerOperationType Operation { get; set; }

    protected override void ExecuteInternal()
    {
        if (Target is null)
            return;

        // Any other value changes nothing, yet the action still finishes.
        if (Operation == AttackTimerOperationType.LockTimer)
            Target.SkillsController.LockAttack();
        else if (Operation == AttackTimerOperationType.UnlockTimer)
            Target.SkillsController.UnlockAttack();
        Finished = true;
    }
}

public sealed class AddEntityHandler : InstantAction
{
    [ExposedObject] public EntityHandlerBase? Handler { get; init; }
    [InputValue] public Entity? Target { get; set; }
    [OutputValue] public ModifierToken? HandlerToken { get; set; }

    protected override void Run()
    {
        // A copy may carry its prototype's token, which must not get out as its own.
        HandlerToken = null;
        if (Target is null || Handler is null)
            return;

        // Each run attaches a copy of its own, with its parameters evaluated before the target
        // gets it, so runs do not overwrite each other's values.
        var handler = Context.Pool.Copy(Handler);
        handler.EvaluateParameters(ParameterSet);
        HandlerToken = Target.AddHandler(handler);
    }
}
