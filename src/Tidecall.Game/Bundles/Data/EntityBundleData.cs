using Tidecall.Game.Config;

namespace Tidecall.Game.Bundles;

/// <summary>A character, ride or enemy.</summary>
public class EntityBundleData : Asset
{
    /// <summary>Stands in for an enemy whose model is missing.</summary>
    public static BundleEntry Fallback { get; } = new("manta_01", "Manta_01");

    public SceneObject EntityTemplate { get; init; } = null!;

    public Sprite? Avatar { get; init; }

    /// <summary>What the log says when the fallback stands in.</summary>
    public static string FallbackFor(IBundleEntry missing) =>
        $"Couldn't find requested mob bundle, requested asset bundle: '{missing.AssetBundle}', asset name: '{missing.AssetName}', "
        + $"loading fallback '{Fallback.AssetBundle}' instead";
}

public sealed class CharacterEntityBundleData : EntityBundleData
{
    public Sprite? ClassIcon { get; init; }
}

public sealed class RideEntityBundleData : EntityBundleData
{
    /// <summary>Where the character stands on it.</summary>
    public Vector3 CharacterContainerOffset { get; init; }
}
