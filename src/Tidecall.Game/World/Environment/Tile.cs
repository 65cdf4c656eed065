namespace Tidecall.Game.World;

/// <summary>A stretch of scenery. Its position is its near end.</summary>
public sealed class Tile : Component
{
    /// <summary>Along z.</summary>
    public float Length { get; init; }
}
