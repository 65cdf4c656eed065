namespace Tidecall.Engine;

/// <summary>Objects that were loaded together and end together.</summary>
public sealed class Scene
{
    internal Scene(string name) => Name = name;

    public string Name { get; }

    public IReadOnlyList<SceneObject> Roots => RootList;

    internal List<SceneObject> RootList { get; } = [];

    /// <summary>Makes an object a root of this scene. One that had no scene comes to life, without being injected.</summary>
    public T Add<T>(T root) where T : SceneObject
    {
        root.Place(null, this, keepWorldPlacement: root.Parent is not null);
        root.Wake();
        return root;
    }

    public T? Find<T>(bool includeInactive = false) where T : class => FindAll<T>(includeInactive).FirstOrDefault();

    public IEnumerable<T> FindAll<T>(bool includeInactive = false) where T : class =>
        RootList.Where(root => includeInactive || root.Active).SelectMany(root => root.GetAllBelow<T>(includeInactive));

    public override string ToString() => Name;
}
