namespace Tidecall.Game.Bundles;

/// <summary>Where a group's files are. Bundles are the same on every platform.</summary>
public sealed class AssetBundlesGroupData : IData
{
    public string Name { get; init; } = "";

    /// <summary>Below the content host.</summary>
    public string RemotePath { get; init; } = "";

    /// <summary>In the data folder.</summary>
    public string LocalRootPath { get; init; } = "";

    public string ManifestName { get; init; } = "";
}

public enum UnloadingCriteria { Always, IfExceedMemoryBudget, OnDemand, Never }

/// <summary>When the bundles that nobody holds really leave memory.</summary>
/// <param name="MemoryBudget">For the whole program, in mebibytes.</param>
public readonly record struct RAMHandlingCriteria(UnloadingCriteria UnloadingCriteria, int MemoryBudget = 0);
