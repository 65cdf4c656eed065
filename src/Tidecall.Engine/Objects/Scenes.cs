namespace Tidecall.Engine;

/// <summary>
/// The loaded scenes. A scene is a template whose children become the roots; changes take effect at the start of the next
/// frame, so they may be asked for from anywhere. Their tasks end when scopes are built and components enabled.
/// </summary>
public static class Scenes
{
    /// <summary>The resource folder of the scenes that the program carries.</summary>
    public const string Folder = "Scenes/";

    /// <summary>The scene that survives every change.</summary>
    public static Scene Lasting => Stage.Lasting;

    /// <summary>Where objects without a parent go.</summary>
    public static Scene Active
    {
        get => Stage.Active;
        set => Stage.Active = value;
    }

    /// <summary>In the order of loading, <see cref="Lasting"/> first.</summary>
    public static IReadOnlyList<Scene> Loaded => Stage.Loaded;

    private static Stage Stage => Host.Current.Stage;

    public static Scene? Get(string name) => Stage.Loaded.Find(scene => scene.Name == name);

    /// <summary>Makes a scene known that is no resource, as one out of a bundle; null forgets it.</summary>
    public static void Define(string name, SceneObject? template) => Stage.Define(name, template);

    /// <summary>Ends every scene but <see cref="Lasting"/>, newest first, and loads this one as the active scene.</summary>
    public static Task Replace(string name) => Stage.Request(() => Stage.Replace(name));

    public static Task Add(string name) => Stage.Request(() => Stage.Load(name));

    public static Task Unload(string name) => Stage.Request(() => Stage.Unload(Get(name)));

    /// <summary>Builds the scope of a template's children, injects and wakes them in <see cref="Lasting"/>, inside the call.</summary>
    public static void AddLasting(SceneObject template) => Stage.Populate(Lasting, template);

    /// <summary>The first component of a type on an active object of any scene.</summary>
    public static T? Find<T>(bool includeInactive = false) where T : class =>
        Loaded.Select(scene => scene.Find<T>(includeInactive)).FirstOrDefault(found => found is not null);

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class =>
        [.. Loaded.SelectMany(scene => scene.FindAll<T>(includeInactive))];

    /// <summary>Every object of every scene, parents first.</summary>
    public static IEnumerable<SceneObject> Objects() => Loaded.SelectMany(scene => scene.Roots).SelectMany(root => root.Tree());
}
