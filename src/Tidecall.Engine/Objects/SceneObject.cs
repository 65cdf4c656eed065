using System.Collections;

namespace Tidecall.Engine;

/// <summary>
/// A node of the scene: a name, a place, components and ordered children. Made with <c>new</c> it belongs to no scene and
/// nothing in it runs, which is all that a template is; it comes to life when it, or a copy, joins a scene.
/// Content writes trees as collection initialisers: <c>new SceneObject("Boat") { new Buoyancy(), mast }</c>.
/// </summary>
public partial class SceneObject : IDestroyable, IPointSpace, IEnumerable<SceneObject>
{
    private static readonly Stack<List<Component>> SpareLists = new();
    private static int lastId;

    private readonly List<SceneObject> children = [];
    private readonly List<Component> components = [];
    private bool active = true;
    private bool isAwake;

    public SceneObject()
    {
    }

    public SceneObject(string name) => Name = name;

    public int Id { get; } = Interlocked.Increment(ref lastId);

    [Authored]
    public string Name { get; set; } = "";

    [Authored]
    public string Tag { get; set; } = "";

    /// <summary>From 0 to 31; cameras choose by it what they draw.</summary>
    [Authored]
    public int Layer { get; set; }

    /// <summary>The object's own switch. Components are created, enabled and disabled inside the call.</summary>
    [Authored]
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            Parent?.Tell(component => component.OnChildrenChanged());
            RefreshActivity();
        }
    }

    /// <summary>This object and all above it are switched on.</summary>
    public bool ActiveInHierarchy { get; private set; } = true;

    /// <summary>Active in the hierarchy, in a running scene and not destroyed.</summary>
    public bool IsLive => isAwake && ActiveInHierarchy && !IsDestroyed;

    public bool IsDestroyed { get; private set; }

    /// <summary>Null for a template.</summary>
    public Scene? Scene { get; private set; }

    public SceneObject? Parent { get; private set; }

    public SceneObject Root => Parent?.Root ?? this;

    /// <summary>In the order of layout and drawing. A destroyed child leaves the list at once.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>The names from the root down, joined by "/".</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>The place among its siblings; a written value is clamped.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings || !siblings.Remove(this))
                return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            NoteTreeChange(Parent);
        }
    }

    private List<SceneObject>? Siblings => Parent?.children ?? Scene?.RootList;

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    public void SetLayerOfTree(int layer)
    {
        Layer = layer;
        foreach (var child in children)
            child.SetLayerOfTree(layer);
    }

    /// <summary>On a running object the component is injected from the innermost scope, created and enabled inside the call.</summary>
    public T Add<T>(T component) where T : Component
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        if (component.Object is not null)
            throw new InvalidOperationException($"{component} already belongs to an object.");
        component.Object = this;
        components.Add(component);
        if (!isAwake)
            return component;
        if (!component.IsInjected)
            Scope.Innermost?.Inject(component);
        component.CreateOnce();
        component.Refresh();
        return component;
    }

    /// <summary>Adds a last child, which keeps its local placement.</summary>
    public void Add(SceneObject child) => child.SetParent(this);

    public void Add(IEnumerable<SceneObject> newChildren)
    {
        foreach (var child in newChildren.ToList())
            Add(child);
    }

    /// <summary>Becomes the last child of <paramref name="parent"/>, or a root. An object without a scene joins the parent's.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlacement = false)
    {
        if (IsDestroyed || parent == Parent)
            return;
        var joins = Scene is null;
        Place(parent, parent?.Scene ?? Scene, keepWorldPlacement);
        if (joins && parent is { isAwake: true })
            Wake();
        else
            RefreshActivity();
        if (!joins && isAwake)
            ForEachBelow(component => { if (component.IsCreated) component.OnParentChanged(); });
    }

    /// <summary>The object and all below it are missing from now on; their last callbacks follow at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        Siblings?.Remove(this);
        Doom();
        NoteTreeChange(Parent);
    }

    /// <summary>Like <see cref="Destroy"/>, with "disabled" and "destroyed" inside the call.</summary>
    public void DestroyNow()
    {
        Destroy();
        ForEachBelow(component => component.Finish());
    }

    public void DestroyChildren()
    {
        while (children.Count > 0)
            children[^1].Destroy();
    }

    public override string ToString() => Path;

    /// <summary>Walks the children as they are now, so they may be moved or destroyed on the way.</summary>
    public IEnumerator<SceneObject> GetEnumerator() => children.ToList().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal void Detach(Component component) => components.Remove(component);

    /// <summary>Takes the place in the tree without any callback of its own components.</summary>
    internal void Place(SceneObject? parent, Scene? scene, bool keepWorldPlacement)
    {
        if (parent is not null)
        {
            ObjectDisposedException.ThrowIf(parent.IsDestroyed, parent);
            if (parent.IsAtOrBelow(this) || (parent.Scene is null && Scene is not null))
                throw new InvalidOperationException($"'{this}' cannot become a child of '{parent}'.");
        }

        var placement = keepWorldPlacement ? (Position, Rotation, WorldScale) : default;
        var oldParent = Parent;
        Siblings?.Remove(this);
        Parent = parent;
        if (Scene != scene)
            MoveTo(scene);
        Siblings?.Add(this);
        FitParent();
        MarkMoved();
        if (keepWorldPlacement)
            (Position, Rotation, WorldScale) = placement;
        if (!isAwake)
            InheritActivity();
        oldParent?.Tell(component => component.OnChildrenChanged());
        NoteTreeChange(parent);
    }

    /// <summary>Lets the held-back callbacks of a placed tree run, unless its parent still waits itself.</summary>
    internal void Wake()
    {
        if (Scene is null || Parent is { isAwake: false })
            return;
        MarkAwake();
        RefreshActivity();
    }

    internal void MarkAwake()
    {
        isAwake = true;
        foreach (var child in children)
            child.MarkAwake();
    }

    private protected void Tell(Action<Component> news)
    {
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i].IsCreated && !components[i].IsDestroyed)
                Host.Guard(components[i], news);
        }
    }

    private void NoteTreeChange(SceneObject? parent)
    {
        if (Scene is null)
            return;
        Host.Current.HierarchyVersion++;
        parent?.Tell(component => component.OnChildrenChanged());
    }

    private void MoveTo(Scene? scene)
    {
        Scene = scene;
        foreach (var child in children)
            child.MoveTo(scene);
    }

    private void Doom()
    {
        IsDestroyed = true;
        foreach (var component in components)
            component.Doom();
        foreach (var child in children)
            child.Doom();
    }

    private void InheritActivity()
    {
        var value = active && Parent is not { ActiveInHierarchy: false };
        if (value == ActiveInHierarchy)
            return;
        ActiveInHierarchy = value;
        foreach (var child in children)
            child.InheritActivity();
    }

    private void RefreshActivity()
    {
        InheritActivity();
        if (!isAwake)
            return;
        Host.Current.HierarchyVersion++;
        if (ActiveInHierarchy)
            ForEachBelow(component => component.CreateOnce());
        else
            ForEachBelow(component => component.StopAllRoutines());
        ForEachBelow(component => component.Refresh());
    }

    /// <summary>Walks a snapshot, parents first, because every callback may change the tree.</summary>
    private void ForEachBelow(Action<Component> action)
    {
        var list = Scene is not null && SpareLists.TryPop(out var spare) ? spare : [];
        Collect(list);
        foreach (var component in list)
            Host.Guard(component, action);
        list.Clear();
        if (Scene is not null)
            SpareLists.Push(list);
    }

    private void Collect(List<Component> into)
    {
        into.AddRange(components);
        foreach (var child in children)
            child.Collect(into);
    }
}
