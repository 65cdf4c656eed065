namespace Tidecall.Game.Config;

/// <summary>What the pieces of "1:30" mean, named by the units down to the last piece.</summary>
public enum DurationFormat { Auto, DHMS, DHM, DH, Seconds }

/// <summary>Whether a nested class is read from a JSON object or made by its one-parameter constructor.</summary>
public enum ClassFormat { Auto, Json, Constructor }

/// <summary>How the parser fills a member.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class ModelPropertyAttribute(string? key = null) : Attribute
{
    /// <summary>The column, when it isn't the member's name.</summary>
    public string? Key { get; } = key;

    public bool DefaultToNew { get; init; }
    public bool MustBeSpecified { get; init; }
    public bool Ignore { get; init; }
    public DurationFormat DurationFormat { get; init; }
    public ClassFormat ClassFormat { get; init; }
}
