namespace Tidecall.Engine;

/// <summary>Copies of authored trees. Links within the tree point into the copy; links to assets and other trees stay.</summary>
public static class Templates
{
    /// <summary>
    /// A running copy under <paramref name="parent"/>, or in the active scene. It is injected only if a resolver is given.
    /// <paramref name="beforeWaking"/> sees it in its place, with all callbacks still held back.
    /// </summary>
    public static T Copy<T>(
        this T template, SceneObject? parent = null, IResolver? resolver = null, bool keepWorldPlacement = false,
        Action<SceneObject>? beforeWaking = null) where T : class, IDestroyable
    {
        var copy = template.Clone();
        var root = ObjectOf(copy);
        root.Place(parent, parent is null ? Scenes.Active : parent.Scene, keepWorldPlacement);
        resolver?.InjectTree(root);
        beforeWaking?.Invoke(root);
        root.Wake();
        return copy;
    }

    /// <summary>A copy that belongs to no scene: another template. Of a component, the whole object is copied.</summary>
    public static T Clone<T>(this T template) where T : class, IDestroyable
    {
        var original = ObjectOf(template);
        ObjectDisposedException.ThrowIf(original.IsDestroyed, original);
        return (T)Copier.CopyTree(original, template);
    }

    /// <summary>Sets an authored property after construction, for the rare link that an object initialiser cannot express.</summary>
    public static T With<T>(this T owner, string property, object? value) where T : class
    {
        Schema.Of(owner.GetType()).Require(property).Set(owner, value);
        return owner;
    }

    /// <summary>Works out, on any thread, how a class is read, copied and injected, which its first copy would wait for.</summary>
    public static void Prepare(Type type)
    {
        if (type.IsAbstract || type.ContainsGenericParameters || !DataTypes.HasSchema(type))
            return;

        foreach (var member in Schema.Of(type).Members)
            Precompiler.Compile(member.GetType());
        Injector.MembersOf(type);
    }

    private static SceneObject ObjectOf(object thing) => thing as SceneObject ?? ((Component)thing).Object;
}
