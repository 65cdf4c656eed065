namespace Tidecall.Game.DevTools;

public sealed record CheatOptions(string? Name = null)
{
    public string? Description { get; init; }

    /// <summary>Without one, the entry stands in the category in which its group was defined.</summary>
    public string? CategoryId { get; init; }

    public string? GroupId { get; init; }

    public float SortOrder { get; init; }

    public float HeightMult { get; init; } = 1;

    public bool CloseAfterApply { get; init; }

    /// <summary>The row reads its value every frame.</summary>
    public bool AutoUpdate { get; init; }

    public TimeSpan AutoUpdatePeriod { get; init; }

    public Func<bool>? Enabled { get; init; }

    /// <summary>When false, the row passes an error on after it has shown it.</summary>
    public bool SuppressExceptions { get; init; } = true;
}
