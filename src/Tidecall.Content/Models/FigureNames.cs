namespace Tidecall.Content.Models;

/// <summary>The triggers of the figures' animators. Each starts the state of the same name.</summary>
public static class Move
{
    public const string Idle = "Idle", Hit = "Hit";

    /// <summary>Crew and rides.</summary>
    public const string Surfing = "Surfing";

    /// <summary>Crew and foes. Both send <see cref="StrikeEvent"/> at <see cref="StrikeTime"/>.</summary>
    public const string Attack = "Attack", Cast = "Cast";

    /// <summary>The crew. A dunked sailor stays under, hat afloat, until told to return.</summary>
    public const string Guard = "Guard", Dunk = "Dunk", Return = "Return";

    /// <summary>The crew on screens.</summary>
    public const string IdlePopup = "IdlePopup", AppearFromPortal = "AppearFromPortal";
    public const string Victory = "Victory", Defeat = "Defeat", LevelUp = "LevelUp";

    /// <summary>Foes. After death and dive nothing of them is seen until they spawn again; a laugh goes on until they dive.</summary>
    public const string Spawn = "Spawn", Death = "Death", Laugh = "Laugh", Dive = "Dive";

    public const string SurfingCycleOffset = "SurfingCycleOffset";

    public const string StrikeEvent = "Strike";

    /// <summary>Sent when a figure breaks the surface, on its way up or down.</summary>
    public const string SplashEvent = "Splash";

    public const float WindUpTime = 0.28f, StrikeTime = 0.4f;
}

/// <summary>The objects that every sailor and every foe has, for effects to hold on to.</summary>
public static class Attachment
{
    /// <summary>The middle of the body.</summary>
    public const string Spine = "Spine01";

    /// <summary>Where projectiles leave: the weapon's tip or the mouth.</summary>
    public const string Muzzle = "Muzzle";

    /// <summary>Just above the figure, and a direct child of it that no clip moves.</summary>
    public const string Overhead = "Overhead";
}
