namespace Tidecall.Engine;

/// <summary>A part of a texture with a size in canvas units.</summary>
public sealed class Sprite : Asset
{
    public Texture Texture { get; init; } = null!;

    /// <summary>Where it lies in the texture, from 0 to 1: left, top, right, bottom.</summary>
    public Vector4 Uv { get; init; } = new(0, 0, 1, 1);

    /// <summary>Of the whole picture. Like <see cref="Border"/>, it includes the <see cref="Margin"/>.</summary>
    public Vector2 Size { get; init; }

    /// <summary>The rim that keeps its size when the sprite is sliced, in canvas units: left, bottom, right, top.</summary>
    public Vector4 Border { get; init; }

    /// <summary>How far the picture reaches beyond its box on every side (a shadow, a glow), in canvas units.</summary>
    public float Margin { get; init; }
}
