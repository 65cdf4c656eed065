namespace Tidecall.Engine;

public enum RenderPassEvent
{
    AfterOpaques,
    BeforePostProcessing,
}

/// <summary>An extra pass over the picture of every camera whose <see cref="RenderSetup"/> holds it.</summary>
public abstract class RenderFeature : Asset
{
    [Authored]
    public bool IsActive { get; set; } = true;

    public RenderPassEvent RenderPassEvent { get; init; }

    /// <summary>Its first work comes in the midst of play, so the window runs it once before, unseen.</summary>
    public virtual bool NeedsRehearsal => false;

    /// <summary>Whether it has work in this frame. A feature without work costs nothing.</summary>
    public virtual bool IsNeeded(Camera camera) => IsActive;

    public abstract void Execute(IRenderPasses passes);
}
