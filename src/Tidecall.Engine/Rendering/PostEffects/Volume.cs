namespace Tidecall.Engine;

/// <summary>Settings for a <see cref="RenderFeature"/> that count by their weight while the volume is switched on.</summary>
public sealed class Volume : Component
{
    public IData Settings { get; init; } = null!;

    /// <summary>From 0 to 1.</summary>
    [Authored]
    public float Weight { get; set; } = 1;

    protected override void OnEnabled() => RenderWorld.Current.Volumes.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.Volumes.Remove(this);
}
