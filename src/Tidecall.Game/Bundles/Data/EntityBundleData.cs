namespace Tidecall.Game.Bundles;

/// <summary>A character, ride or enemy.</summary>
public class EntityBundleData : Asset
{
    public SceneObject EntityTemplate { get; init; } = null!;

    public Sprite? Avatar { get; init; }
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
