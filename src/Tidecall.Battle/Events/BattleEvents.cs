namespace Tidecall.Battle;

public sealed class StartBattleEvent : EventBase;

public sealed class EndBattleEvent : EventBase
{
    /// <summary>None when the battle was stopped before it was decided.</summary>
    public BattleOutcome? Outcome { get; init; }

    public double Duration { get; init; }
}

public sealed class SkillUsedEvent : EventBase
{
    public Entity Entity { get; init; } = null!;
    public Skill Skill { get; init; } = null!;
    public bool IsRegularAttack { get; init; }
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
