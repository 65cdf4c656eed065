namespace Tidecall.Engine;

/// <summary>A number drawn anew for each particle. Written as one number or as <c>(min, max)</c>.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public static implicit operator Spread(float value) => new(value, value);

    public static implicit operator Spread((float Min, float Max) range) => new(range.Min, range.Max);
}

/// <summary>Where particles are born, in the space of the system's object, and which way their speed takes them.</summary>
public enum EmitterShape
{
    /// <summary>On a ball, flying outward.</summary>
    Sphere,

    /// <summary>On a level circle, flying outward.</summary>
    Circle,

    /// <summary>On an upright circle that faces along z, flying outward.</summary>
    Hoop,

    /// <summary>Anywhere in a box, flying along z.</summary>
    Box,
}

/// <summary>So many particles at once, at this time of each cycle.</summary>
public readonly record struct Burst(int Count, float Time = 0);

public struct Particle
{
    /// <summary>In the world, or in the system's space if it is local.</summary>
    public Vector3 Position, Velocity;

    /// <summary>Half its width, as it is now.</summary>
    public float Size;

    public float Age, Lifetime;
    internal float StartSize, Angle, Spin;
    internal Color Color;
}
