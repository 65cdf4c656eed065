namespace Tidecall.Engine;

/// <summary>
/// How clips name objects: empty for the animated object itself, else the name of the nearest object below it, at any depth.
/// "Left/Icon" tells one "Icon" from another.
/// </summary>
public static class ClipPath
{
    [field: ThreadStatic]
    private static Queue<SceneObject> Waiting => field ??= new();

    public static SceneObject? Find(SceneObject root, string path)
    {
        var found = root;
        foreach (var part in path.AsSpan().Split('/'))
        {
            if (path.AsSpan(part) is { Length: > 0 } name) found = Below(found, name);
            if (found is null) return null;
        }
        return found;
    }

    private static SceneObject? Below(SceneObject parent, ReadOnlySpan<char> name)
    {
        var next = parent;
        do
        {
            foreach (var child in next.ChildSpan) Waiting.Enqueue(child);
        }
        while (Waiting.TryDequeue(out next) && !name.SequenceEqual(next.Name));

        Waiting.Clear();
        return next;
    }
}
