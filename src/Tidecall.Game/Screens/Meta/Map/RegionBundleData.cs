using Tidecall.Game.Screens;

namespace Tidecall.Game.Bundles;

/// <summary>The map of a region.</summary>
public sealed class RegionBundleData : Asset
{
    public MapProgressionLayout MapProgressionLayout { get; init; } = null!;
}
