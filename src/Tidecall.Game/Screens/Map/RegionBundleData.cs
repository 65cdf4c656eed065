namespace Tidecall.Game.Screens;

/// <summary>The map of a region.</summary>
public sealed class RegionBundleData : Asset
{
    public MapProgressionLayout MapProgressionLayout { get; init; } = null!;
}
