/*
 * Messages that mark the course of a battle: its start and end, each use of a skill, and the
 * frenzy with its advance notice. Outcome, duration and skill use can be set only within the
 * assembly, while the frenzy events take their attacker and timer as inputs.
 */
namespace Tidecall.Battle;

public sealed class StartBattleEvent : EventBase;

public sealed class EndBattleEvent : EventBase
{
    /// <summary>None when the battle was stopped before it was decided.</summary>
    public BattleOutcome? Outcome { get; internal set; }

    public double Duration { get; internal set; }
}

public sealed class SkillUsedEvent : EventBase
{
    public Entity Entity { get; internal set; } = null!;
    public Skill Skill { get; internal set; } = null!;
    public bool IsRegularAttack { get; internal set; }
}

public sealed class FrenzyStartedEvent : EventBase
{
    [InputValue] public Entity? Attacker { get; set; }

    public string? AttackerID => Attacker?.ID;
}

public sealed class FrenzyNotificationEvent : EventBase
{
    [InputValue] public Entity? Attacker { get; set; }

    /// <summary>Seconds until the frenzy.</summary>
    [InputValue, ExposedObject] public double Timer { get; set; }

    public string? AttackerID => Attacker?.ID;
}
