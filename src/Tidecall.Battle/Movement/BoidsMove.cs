/*
 * Moves an entity by a velocity that each tick rebuilds from a pull to the focus, a share of the
 * old velocity and pushes from neighbours. Update does the moving in place of the base's timed
 * move, so IsMoving stays false here. When the speed falls low enough, Update clears
 * isApplyingVelocity, which IsInRange then takes as being in range; UpdateMovement sets it again
 * if there is a focus.
 */
namespace Tidecall.Battle;

/// <summary>Steers towards the focus and away from neighbours. Once it has settled it is in range wherever it stands.</summary>
public sealed class BoidsMove : MoveBehaviourBase
{
    private const double SettledSpeedSquared = 0.1;

    private Vector2d velocity;
    /// <summary>
    /// Gates only IsInRange: Update goes on moving the owner after this turns false.
    /// </summary>
    private bool isApplyingVelocity = true;

    [ExposedObject] public double ChaseDistance { get; init; } = 3;
    [ExposedObject] public double ChaseFactor { get; init; } = 1;
    [ExposedObject] public double ChaseBrakingDistance { get; init; } = 2;
    [ExposedObject] public double AvoidanceDistance { get; init; } = 1;
    [ExposedObject] public double AvoidanceFactor { get; init; } = 0.2;
    [ExposedObject] public double Speed { get; init; } = 5;

    /// <summary>The share of its velocity that it keeps from tick to tick.</summary>
    [ExposedObject] public double SpeedFactor { get; init; } = 0.2;

    [ExposedObject] public double AttackRange { get; init; } = 3;
    [ExposedObject] public bool AvoidDeadTeammates { get; init; }
    [ExposedObject] public bool AvoidDeadEnemies { get; init; }

    public override void Update(double dt)
    {
        // SpeedFactor applies per call, whatever dt is. With the defaults and a full chase, the
        // speed is 5 at first, then 5 + 0.2 * 5 = 6, which the cap brings back to 5.
        velocity = Chase() * (ChaseFactor * Speed) + velocity * SpeedFactor + Avoidance() * (AvoidanceFactor * Speed);
        if (velocity.LengthSquared > Speed * Speed)
            velocity *= Speed / velocity.Length;

        Owner.Position += velocity * dt;
        if (velocity.LengthSquared < SettledSpeedSquared)
            isApplyingVelocity = false;
    }

    public override bool IsInRange()
    {
        // Comes before the focus test, so a settled owner is in range even without a focus.
        if (!isApplyingVelocity)
            return true;
        if (Owner.Focus is not { } focus)
            return false;

        var reach = AttackRange + Owner.Size + focus.Size + DistanceTolerance;
        return (focus.Position - Owner.Position).LengthSquared < reach * reach;
    }

    public override double GetAttackDistance() => ChaseDistance;

    public override void UpdateMovement() => isApplyingVelocity |= Owner.Focus is not null;

    private Vector2d Chase()
    {
        if (Owner.IsDead || Owner.Focus is not { } focus)
            return default;

        var offset = focus.Position - Owner.Position;
        var distance = offset.Length;
        // Entities on the same spot have no direction, and the division below would give NaN.
        if (distance == 0)
            return default;

        var desired = ChaseDistance + Owner.Size + focus.Size;
        if (ChaseBrakingDistance == 0)
            return offset * (1 / distance) * Math.Sign(distance - desired);

        // With desired 4 and braking 2, distance 8 gives full pull 1, distance 5 gives 0.5, and
        // distance 1 gives -1, a full retreat.
        var clamped = Math.Max(desired - ChaseBrakingDistance, Math.Min(desired + ChaseBrakingDistance, distance));
        return offset * (1 / distance) * ((clamped - desired) / ChaseBrakingDistance);
    }

    private Vector2d Avoidance()
    {
        var push = default(Vector2d);
        AddPushes(ref push, Owner.Team, Owner, AvoidDeadTeammates);
        AddPushes(ref push, Owner.OpponentTeam, Owner.Focus, AvoidDeadEnemies);
        return push;
    }

    private void AddPushes(ref Vector2d push, Team team, Entity? ignored, bool avoidDead)
    {
        if (AvoidanceDistance == 0 || Owner.IsDead && !avoidDead)
            return;

        foreach (var neighbour in team.Entities)
        {
            if (neighbour == ignored || neighbour.IsDead && !avoidDead)
                continue;

            var offset = Owner.Position - neighbour.Position;
            var reach = AvoidanceDistance + Owner.Size + neighbour.Size;
            if (offset.LengthSquared is not (> 0 and var squared) || squared >= reach * reach)
                continue;

            var distance = Math.Sqrt(squared);
            // Overlapping bodies count as gap 0, the strongest push. With both sizes 0.5 and
            // AvoidanceDistance 1, a distance of 1.5 leaves gap 0.5 and a push of 0.5.
            var gap = Math.Max(0, distance - Owner.Size - neighbour.Size);
            var width = Math.Abs(AvoidanceDistance);
            push += offset * (1 / distance) * (width - gap) * (1 / width);
        }
    }
}
