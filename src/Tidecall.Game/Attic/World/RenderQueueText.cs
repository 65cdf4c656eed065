namespace Tidecall.Game.Attic;

/// <summary>Has text drawn after the other see-through things.</summary>
public sealed class RenderQueueText : Component
{
    public Material[] Materials { get; init; } = [];

    protected override void OnStarted() => Array.ForEach(Materials, material => material.Queue = Material.TransparentQueue + 10);
}
