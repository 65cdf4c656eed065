namespace Tidecall.Battle;

/// <summary>A parameter that the engine itself sets. A transient one doesn't survive cleaning or enter a sandbox.</summary>
public abstract record BuiltInParameterBase(string Name, bool Transient)
{
    public abstract Type Type { get; }
}

public sealed record BuiltInParameter<T>(string Name, bool Transient = false) : BuiltInParameterBase(Name, Transient)
{
    public override Type Type => typeof(T);
}

public static class BuiltInParameters
{
    /// <summary>The acting entity; within a status, its carrier.</summary>
    public static readonly BuiltInParameter<Entity> Owner = new("Owner");

    /// <summary>The acting entity; within a status, still its caster.</summary>
    public static readonly BuiltInParameter<Entity> Self = new("Self");

    public static readonly BuiltInParameter<Entity> Focus = new("Focus");
    public static readonly BuiltInParameter<bool> SkipIteration = new("SkipExecution", Transient: true);

    public static IReadOnlyList<BuiltInParameterBase> All { get; } = [Owner, Self, Focus];
}
