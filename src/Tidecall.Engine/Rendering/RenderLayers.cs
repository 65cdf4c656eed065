namespace Tidecall.Engine;

/// <summary>An object lies on one of 32 layers; cameras and passes choose among them with masks.</summary>
public static class RenderLayers
{
    public const int Default = 0, Terrain = 1, Water = 2;

    /// <summary>Models that are shown inside the interface lie on this layer or a higher one, out of the world's sight.</summary>
    public const int Showcase = 8;

    public const int All = -1, World = (1 << Showcase) - 1;

    public static int Only(int layer) => 1 << layer;

    public static bool Holds(int mask, int layer) => (mask & Only(layer)) != 0;
}
