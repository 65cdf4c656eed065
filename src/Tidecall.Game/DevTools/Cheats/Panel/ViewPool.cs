namespace Tidecall.Game.DevTools;

/// <summary>The views that a panel made from one template. None is ever destroyed; the longest idle is used first.</summary>
internal sealed class ViewPool<T>(T template) where T : Component
{
    private readonly Queue<T> idle = new();
    private readonly List<T> inUse = [];

    /// <summary>The view becomes the last child.</summary>
    public T Take(SceneObject parent)
    {
        var view = idle.TryDequeue(out var pooled) ? pooled : template.Copy(parent);
        view.Object.SetParent(parent);
        view.Object.SetAsLastSibling();
        view.Object.Active = true;
        inUse.Add(view);
        return view;
    }

    public void ReturnAll()
    {
        foreach (var view in inUse)
        {
            view.Object.Active = false;
            idle.Enqueue(view);
        }

        inUse.Clear();
    }
}
