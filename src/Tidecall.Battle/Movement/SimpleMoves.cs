namespace Tidecall.Battle;

/// <summary>Walks straight at the focus and stops with the attack distance between the two edges.</summary>
public sealed class MeleeMove : MoveBehaviourBase
{
    [ExposedObject] public double AttackDistance { get; init; } = 0.5;
    [ExposedObject] public double Speed { get; init; } = 2;

    public override bool IsInRange()
    {
        if (Owner.Focus is not { } focus)
            return true;

        var reach = AttackDistance + Owner.Size + focus.Size + DistanceTolerance;
        return (focus.Position - Owner.Position).LengthSquared <= reach * reach;
    }

    public override double GetAttackDistance() => AttackDistance;

    public override void UpdateMovement()
    {
        if (Owner.Focus is not { } focus || IsInRange())
            return;

        var offset = focus.Position - Owner.Position;
        var distance = offset.Length;
        var travel = distance - AttackDistance - Owner.Size - focus.Size;
        Move(Owner.Position + offset * (travel / distance), travel / Speed);
    }
}

/// <summary>Closes in along Y alone, and always towards +Y: it suits only the player's side.</summary>
public sealed class RangedMove : MoveBehaviourBase
{
    [ExposedObject] public double AttackDistance { get; init; } = 7;
    [ExposedObject] public double Speed { get; init; } = 2;

    public override bool IsInRange() => Owner.Focus is not { } focus || DistanceTo(focus) <= AttackDistance + Owner.Size + focus.Size
        || Owner.Position.Y + TravelTo(focus) == Owner.Position.Y;

    public override double GetAttackDistance() => AttackDistance;

    public override void UpdateMovement()
    {
        if (Owner.Focus is not { } focus || IsInRange())
            return;

        var travel = TravelTo(focus);
        Move(Owner.Position + new Vector2d(0, travel), travel / Speed);
    }

    // After a move, rounding may leave a last digit that is too little to travel.
    private double TravelTo(Entity focus) => DistanceTo(focus) - AttackDistance - Owner.Size - focus.Size;

    private double DistanceTo(Entity focus) => Math.Abs(focus.Position.Y - Owner.Position.Y);
}

public sealed class StaticMove : MoveBehaviourBase
{
    public override bool IsInRange() => true;

    public override double GetAttackDistance() => double.MaxValue;

    public override void UpdateMovement()
    {
    }
}
