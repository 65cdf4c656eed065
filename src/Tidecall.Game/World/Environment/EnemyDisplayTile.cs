namespace Tidecall.Game.World;

/// <summary>The backdrop in front of which the codex shows an enemy.</summary>
public sealed class EnemyDisplayTile : Component
{
    /// <summary>Where the model stands and which way it faces.</summary>
    public SceneObject EnemyDisplayTransform { get; init; } = null!;
}
