namespace Tidecall.Engine;

public enum SeaMarkKind
{
    /// <summary>Foam around something afloat.</summary>
    Hull,

    /// <summary>Two lines of foam that spread from the mark's front edge to its back edge.</summary>
    Wake,

    /// <summary>Shallows with two breathing lines of surf.</summary>
    Shore,

    Shadow,

    /// <summary>Light from below.</summary>
    Glow,
}

/// <summary>Something that lies flat on the water under its object, turned and scaled with it.</summary>
public sealed class SeaMark : Renderer
{
    public SeaMarkKind Kind { get; init; }

    /// <summary>Half its width (x) and half its length (z).</summary>
    [Authored]
    public Vector2 Radius { get; set; } = Vector2.One;

    [Authored]
    public float Strength { get; set; } = 1;

    public override void Draw(WorldDrawList list)
    {
        var world = Object.LocalToWorld;
        list.AddMark(Kind, Strength, world.Translation, world.X.AsVector3() * Radius.X, world.Z.AsVector3() * Radius.Y);
    }
}
