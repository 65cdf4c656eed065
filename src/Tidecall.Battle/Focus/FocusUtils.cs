namespace Tidecall.Battle;

public static class FocusUtils
{
    private const double NoHit = -1;

    public readonly record struct Circle(Vector2d Position, double Radius);

    /// <summary>The first enemy on the way to the point from which the origin could attack the destination.</summary>
    public static Entity? GetBlockingEntity(Entity origin, double attackRange, Entity destination)
    {
        var offset = destination.Position - origin.Position;
        var distance = offset.Length;
        var travel = Math.Max(0, distance - origin.Size - destination.Size - attackRange);
        var stop = origin.Position + offset * (travel / distance);

        Entity? blocker = null;
        var nearest = double.MaxValue;
        foreach (var enemy in origin.OpponentTeam.Entities)
        {
            if (enemy == destination || enemy.IsDead)
                continue;

            var fraction = GetIntersectionDistance(origin.Position, stop, new Circle(enemy.Position, enemy.Size + origin.Size));
            if (fraction != NoHit && fraction < nearest)
                (nearest, blocker) = (fraction, enemy);
        }

        return blocker;
    }

    /// <summary>The fraction of the segment at which it meets the circle (or leaves it, when it starts inside); -1 if it doesn't.</summary>
    public static double GetIntersectionDistance(Vector2d origin, Vector2d destination, Circle circle)
    {
        var way = destination - origin;
        var a = way.LengthSquared;
        if (!(a > double.Epsilon))
            return NoHit;

        var fromCentre = origin - circle.Position;
        var dot = way.Y * fromCentre.Y + way.X * fromCentre.X;
        var b = dot + dot;
        var c = fromCentre.LengthSquared - circle.Radius * circle.Radius;
        var discriminant = a * -4 * c + b * b;
        if (!(discriminant >= 0))
            return NoHit;

        var root = Math.Sqrt(discriminant);
        if ((-b - root) / (a + a) is >= 0 and <= 1 and var entry)
            return entry;
        return (root - b) / (a + a) is >= 0 and <= 1 and var exit ? exit : NoHit;
    }
}
