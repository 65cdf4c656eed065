namespace Tidecall.Engine;

/// <summary>What a camera shake is like.</summary>
public sealed class ImpulseDefinition : IData
{
    /// <summary>The widest swing in metres, for a velocity of length 1.</summary>
    public float Strength { get; init; } = 0.3f;

    /// <summary>Swings a second.</summary>
    public float Frequency { get; init; } = 12;

    public float AttackTime { get; init; }

    public float SustainTime { get; init; } = 0.05f;

    public float DecayTime { get; init; } = 0.3f;

    /// <summary>A camera within this distance of the source feels all of it; at twice the distance nothing is left.</summary>
    public float Radius { get; init; } = 100;

    /// <summary>Starts a shake that swings along the velocity.</summary>
    public Impulse CreateEvent(Vector3 position, Vector3 velocity)
    {
        var impulse = new Impulse(this, position, velocity);
        RenderWorld.Current.Impulses.Add(impulse);
        return impulse;
    }
}

/// <summary>A shake under way.</summary>
public sealed class Impulse(ImpulseDefinition definition, Vector3 source, Vector3 velocity)
{
    private float time;

    public bool IsExpired => time >= definition.AttackTime + definition.SustainTime + definition.DecayTime;

    internal void Advance(float deltaTime) => time += deltaTime;

    internal Vector3 OffsetAt(Vector3 listener)
    {
        var decaying = time - definition.AttackTime - definition.SustainTime;
        var envelope = time < definition.AttackTime ? time / definition.AttackTime
            : decaying > 0 ? MathF.Pow(1 - decaying / definition.DecayTime, 2)
            : 1;
        var nearness = Math.Clamp(2 - Vector3.Distance(listener, source) / definition.Radius, 0, 1);
        return velocity * (definition.Strength * envelope * nearness * MathF.Sin(time * definition.Frequency * MathF.Tau));
    }
}
