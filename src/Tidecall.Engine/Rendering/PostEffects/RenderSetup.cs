namespace Tidecall.Engine;

/// <summary>What happens to a camera's picture beyond drawing the scene.</summary>
public sealed class RenderSetup : Asset
{
    /// <summary>Run in this order, each at its own point of the frame.</summary>
    public RenderFeature[] Features { get; init; } = [];

    /// <summary>The standard bloom: what shines by itself spreads its light.</summary>
    [Authored]
    public bool HasBloom { get; set; }

    /// <summary>How much darker the picture gets toward its corners.</summary>
    public float Vignette { get; init; }
}
