/*
 * Keeps one live context for each name, together with the set of those who want it. Load builds
 * the context from its record or joins the one that is there, announces its class instances and
 * copies its templates; Dispose takes one requestor off and destroys the context with the last.
 * Both return false for a name that they can't find.
 */
namespace Tidecall.Game.Navigation;

/// <summary>The contexts that somebody asks for: each is made for its first requestor, and ends when the last one lets go.</summary>
internal sealed class LoadedContexts(RecordTable<ContextDescription> records)
{
    /// <summary>Stands among the names of the requesting states for the game's own request.</summary>
    public const string TheGame = "";

    private readonly Dictionary<string, Context> contexts = [];
    private SMContextContainer? container;

    public event Action<object>? ClassInstantiated;

    public event Action<SceneObject>? TemplateInstantiated;

    /// <summary>
    /// The first container stays the parent until it no longer exists; only then does a newcomer
    /// replace it.
    /// </summary>
    public void Subscribe(SMContextContainer newcomer) => container = container.Exists() ? container : newcomer;

    public bool IsLoaded(string name) => contexts.ContainsKey(name);

    public bool Load(string requestor, string name, object? argument = null)
    {
        if (records.Find(name) is not { } description)
            return false;

        var isNew = !contexts.TryGetValue(name, out var context);
        // Stored before its classes are introduced, so IsLoaded already answers true while their
        // Init runs.
        contexts[name] = context ??= new Context(description);
        context.Requestors.Add(requestor);
        if (isNew || argument is not null)
            context.ClassInstances.ForEach(instance => Introduce(instance, isNew, argument));

        if (isNew)
        {
            var parent = container.Exists() ? container.Object : null;
            foreach (var template in description.Templates)
                context.TemplateInstances.Add(template.Copy(parent, beforeWaking: copy => TemplateInstantiated?.Invoke(copy)));
        }

        return true;
    }

    public bool Dispose(string requestor, string name)
    {
        if (!contexts.TryGetValue(name, out var context))
            return false;

        context.Requestors.Remove(requestor);
        if (context.Requestors.Count == 0 && contexts.Remove(name))
            context.Destroy();
        return true;
    }

    public void DisposeAll()
    {
        contexts.Values.ForEach(context => context.Destroy());
        contexts.Clear();
    }

    private void Introduce(ISMContextClass instance, bool isNew, object? argument)
    {
        // Raised before Init and Feed, and again for a known instance whenever a further load
        // brings an argument.
        ClassInstantiated?.Invoke(instance);
        if (isNew)
            instance.Init();
        if (argument is not null)
            instance.Feed(argument);
    }

    private sealed class Context(ContextDescription description)
    {
        /// <summary>
        /// A set: a requestor that loads the same context three times lets go of it with one
        /// Dispose.
        /// </summary>
        public HashSet<string> Requestors { get; } = [];

        /// <summary>
        /// Entries whose ClassType is null are left out; the other types need a public
        /// parameterless constructor, or the load throws.
        /// </summary>
        public List<ISMContextClass> ClassInstances { get; } =
        [
            .. description.Classes.Select(entry => entry.ClassType).OfType<Type>()
                .Select(type => (ISMContextClass)Activator.CreateInstance(type)!),
        ];

        public List<SceneObject> TemplateInstances { get; } = [];

        public void Destroy()
        {
            ClassInstances.OfType<IDisposable>().ForEach(instance => instance.Dispose());
            TemplateInstances.ForEach(instance => instance.Destroy());
        }
    }
}
