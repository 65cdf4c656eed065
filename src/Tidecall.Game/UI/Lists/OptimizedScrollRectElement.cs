namespace Tidecall.Game.UI;

/// <summary>A pooled view of a virtual list: created once, then bound to one model after another.</summary>
public abstract class OptimizedScrollRectElement<TModel> : Component
{
    public abstract TModel Model { get; }

    public abstract Task Populate(TModel model);

    public abstract void OnCreation(TModel model);

    /// <summary>The view leaves the list.</summary>
    public abstract void Reset();
}

public abstract class OptimizedGalleryElement<TModel> : OptimizedScrollRectElement<TModel>
{
    public abstract void OnFocused(bool focused);
}
