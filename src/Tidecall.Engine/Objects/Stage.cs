/*
 * Keeps the loaded scenes, the templates defined by name and a queue of requested changes. A
 * request only waits in the queue until `ApplyChanges` runs it and completes its task. `Replace`
 * and `Load` look up a template, add a scene and let `Populate` fill it with a copy; `Unload`
 * empties a scene before dropping it from the list.
 */
namespace Tidecall.Engine;

/// <summary>The state behind <see cref="Scenes"/>.</summary>
internal sealed class Stage
{
    private readonly Dictionary<string, SceneObject> defined = [];
    private readonly Queue<(Action Change, TaskCompletionSource Done)> requests = new();

    /// <summary>
    /// Puts `Lasting` at index 0, where the loops in `Replace` and `EndAll` stop, since they unload
    /// from the end while more than one scene is left.
    /// </summary>
    public Stage() => Loaded = [Active = Lasting];

    public Scene Lasting { get; } = new("Lasting");

    public Scene Active { get; set; }

    public List<Scene> Loaded { get; }

    public static void Populate(Scene scene, SceneObject template)
    {
        var roots = template.Clone().ToList();
        foreach (var root in roots)
            root.Place(null, scene, keepWorldPlacement: false);

        var components = roots.SelectMany(root => root.GetAllBelow<Component>(includeInactive: true)).ToList();
        foreach (var scope in components.OfType<Scope>())
            scope.Build();
        // Runs after the scopes are built, so it reaches only components that are still not
        // injected.
        if (Scope.Innermost is { } resolver)
        {
            foreach (var component in components.Where(component => !component.IsInjected && !component.IsDestroyed))
                Host.Guard(component, resolver.Inject);
        }

        // The whole scene is created before any of it is enabled.
        roots.ForEach(root => root.MarkAwake());
        components.ForEach(component => component.CreateOnce());
        roots.ForEach(root => root.Wake());
    }

    public void Define(string name, SceneObject? template)
    {
        if (template is null)
            defined.Remove(name);
        else
            defined[name] = template;
    }

    public Task Request(Action change)
    {
        var done = new TaskCompletionSource();
        requests.Enqueue((change, done));
        return done.Task;
    }

    public void ApplyChanges()
    {
        // The count is read once, so a change requested by a running change waits for the next
        // call: with two queued and the first adding a third, two run now.
        for (var left = requests.Count; left > 0; left--)
        {
            var (change, done) = requests.Dequeue();
            try
            {
                change();
                done.SetResult();
            }
            catch (Exception failure)
            {
                // A failure goes to whoever awaits the request, and the remaining changes still
                // run.
                done.SetException(failure);
            }
        }
    }

    public void Replace(string name)
    {
        // Looked up before anything is unloaded, so a lookup that throws leaves the present scenes
        // standing.
        var template = TemplateOf(name);
        while (Loaded.Count > 1)
            Unload(Loaded[^1]);
        Loaded.Add(Active = new Scene(name));
        Populate(Active, template);
    }

    public void Load(string name)
    {
        var template = TemplateOf(name);
        var scene = new Scene(name);
        Loaded.Add(scene);
        Populate(scene, template);
    }

    public void Unload(Scene? scene)
    {
        if (scene is null)
            return;
        Empty(scene);
        Loaded.Remove(scene);
        // With `Lasting`, A and B loaded and A active, unloading A makes B active.
        if (Active == scene)
            Active = Loaded[^1];
    }

    public void EndAll()
    {
        while (Loaded.Count > 1)
            Unload(Loaded[^1]);
        Empty(Lasting);
    }

    /// <summary>Scopes go last, because "destroyed" callbacks still use their services.</summary>
    private static void Empty(Scene scene)
    {
        // Repeats because callbacks may add new roots while the copied list is worked through.
        while (scene.Roots.Count > 0)
        {
            foreach (var root in scene.Roots.OrderBy(root => root.Get<Scope>() is not null).ToList())
            {
                var scope = root.Get<Scope>();
                if (scope is not null)
                    Host.Current.Life.FinishDestructions();
                root.DestroyNow();
                scope?.End();
            }
        }
    }

    /// <summary>
    /// A defined template wins over the resource of the same name.
    /// </summary>
    private SceneObject TemplateOf(string name) =>
        defined.GetValueOrDefault(name) ?? Resources.Require<SceneObject>(Scenes.Folder + name);
}
