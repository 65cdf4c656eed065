namespace Tidecall.Engine;

/// <summary>The pictures of the effect atlas, which the window draws by formula: 4 x 4 cells in this order.</summary>
public enum EffectShape
{
    Halo,
    Drop,
    Ring,
    Star,
    Streak,
    Puff,
    Cross,
    Bubble,
    Beam,
    Slash,
    Note,
    Snowflake,
    Shard,
    Spiral,

    /// <summary>Even along its length, with a bright core: for lines and trails.</summary>
    Band,

    /// <summary>Even along its length, with hard edges: for ropes.</summary>
    Rope,
}

public enum Facing
{
    Camera,

    /// <summary>Lying level, as a ring on the water does.</summary>
    Flat,

    /// <summary>Facing the camera and drawn out along its way (for a flare: along its object's forward axis).</summary>
    Along,

    /// <summary>In the plane of its object's right and up axes.</summary>
    Object,
}
