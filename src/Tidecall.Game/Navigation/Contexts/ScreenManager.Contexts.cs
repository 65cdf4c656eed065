/*
 * Lets the screen manager load and drop contexts on behalf of named requestors. The public methods
 * act for the game itself, under the name TheGame, either directly or through Enqueue;
 * LoadContextFor and DisposeContextFor do the work for whichever requestor they are given. They
 * share currentContexts, where a context stays until its last requestor is removed.
 */
namespace Tidecall.Game.Navigation;

public sealed partial class ScreenManager
{
    // Stands among the names of the requesting states for the game's own request.
    private const string TheGame = "";

    private readonly Dictionary<string, Context> currentContexts = [];

    public event Action<object>? OnContextClassInstantiated;

    public event Action<SceneObject>? OnContextTemplateInstantiated;

    public bool IsContextActive(SMContextItemName name) => currentContexts.ContainsKey(name);

    /// <summary>
    /// Nothing is loaded, and the answer is false, unless Initialize succeeds first.
    /// </summary>
    public bool LoadContext(SMContextItemName name, object? argument = null) => Initialize() && LoadContextFor(TheGame, name, argument);

    public ScreenManager EnqueueLoadContext(SMContextItemName name, object? argument = null) => Enqueue(() => LoadContext(name, argument));

    public bool DisposeContext(SMContextItemName name) => DisposeContextFor(TheGame, name);

    public ScreenManager EnqueueDisposeContext(SMContextItemName name) => Enqueue(() => DisposeContext(name));

    private bool LoadContextFor(string requestor, string name, object? argument = null)
    {
        if (allContexts.Find(name) is not { } description)
            return false;

        var isNew = !currentContexts.TryGetValue(name, out var context);
        currentContexts[name] = context ??= new Context(description);
        context.Requestors.Add(requestor);
        // The classes of a context that is already there are touched again only to feed them a new
        // argument; without one, the load just adds its requestor.
        if (isNew || argument is not null)
            context.ClassInstances.ForEach(instance => Introduce(instance, isNew, argument));

        // Templates are copied for the first requestor alone, after the classes had their Init and
        // Feed, so these are set up before a copy is announced.
        if (isNew)
        {
            var parent = contextContainer.Exists() ? contextContainer.Object : null;
            foreach (var template in description.Templates)
                context.TemplateInstances.Add(template.Copy(parent, beforeWaking: copy => OnContextTemplateInstantiated?.Invoke(copy)));
        }

        return true;
    }

    private void Introduce(object instance, bool isNew, object? argument)
    {
        OnContextClassInstantiated?.Invoke(instance);
        if (isNew)
            (instance as ISMContextClass)?.Init();
        if (argument is not null)
            (instance as ISMContextClass)?.Feed(argument);
    }

    private bool DisposeContextFor(string requestor, string name)
    {
        if (!currentContexts.TryGetValue(name, out var context))
            return false;

        context.Requestors.Remove(requestor);
        // If the game and one state both loaded the context, the first to let go leaves one name
        // and the context lives on; the second empties the set and destroys it.
        if (context.Requestors.Count == 0 && currentContexts.Remove(name))
            context.Destroy();
        return true;
    }

    private sealed class Context(ContextDescription description)
    {
        public HashSet<string> Requestors { get; } = [];

        public List<object> ClassInstances { get; } =
            [.. description.Classes.Select(entry => entry.ClassType).OfType<Type>().Select(type => Activator.CreateInstance(type)!)];

        public List<SceneObject> TemplateInstances { get; } = [];

        /// <summary>
        /// The classes are disposed before the template copies are destroyed, so their Dispose can
        /// still work on them.
        /// </summary>
        public void Destroy()
        {
            ClassInstances.OfType<IDisposable>().ForEach(instance => instance.Dispose());
            TemplateInstances.ForEach(instance => instance.Destroy());
        }
    }
}
