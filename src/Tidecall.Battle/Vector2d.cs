namespace Tidecall.Battle;

/// <summary>A point or direction on the battlefield: X runs across it, Y from the players towards the enemies.</summary>
public readonly record struct Vector2d(double X, double Y)
{
    public double LengthSquared => Y * Y + X * X;
    public double Length => Math.Sqrt(LengthSquared);

    public static Vector2d operator +(Vector2d a, Vector2d b) => new(a.X + b.X, a.Y + b.Y);

    public static Vector2d operator -(Vector2d a, Vector2d b) => new(a.X - b.X, a.Y - b.Y);

    public static Vector2d operator *(Vector2d vector, double factor) => new(vector.X * factor, vector.Y * factor);
}
