using Tidecall.Game.Audio;

namespace Tidecall.Game.World;

/// <summary>What a sea is made of.</summary>
public sealed class EnvironmentBundleData : Asset
{
    public enum SpawnMode { Random, Sequence }

    public AudioTrack? AmbientTrack { get; init; }

    /// <summary>What stands here for the sound bank's music of the same name, if the sea has its own.</summary>
    public AudioTrack? SailingMusic { get; init; }

    public List<Tile> AvailableTiles { get; init; } = [];

    public SpawnMode TileSpawnMode { get; init; }

    public Material? WaterMaterial { get; init; }

    /// <summary>The portal that leads here, if it has one of its own.</summary>
    public SceneObject? Portal { get; init; }

    /// <summary>The name of a scene in the environment's scene bundle, or empty.</summary>
    public string EnvironmentScene { get; init; } = "";

    public EnemyDisplayTile? EnemyDisplayTile { get; init; }

    public float FarPlane { get; init; } = 350;
}
