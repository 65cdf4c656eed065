namespace Tidecall.Engine;

/// <summary>
/// How clips name objects: empty for the animated object itself, else the name of the nearest object below it, at any depth.
/// "Left/Icon" tells one "Icon" from another.
/// </summary>
public static class ClipPath
{
    public static SceneObject? Find(SceneObject root, string path)
    {
        var found = root;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            found = Below(found, name);
            if (found is null) return null;
        }
        return found;
    }

    private static SceneObject? Below(SceneObject parent, string name)
    {
        var waiting = new Queue<SceneObject>(parent.Children);
        while (waiting.TryDequeue(out var next))
        {
            if (next.Name == name) return next;
            foreach (var child in next.Children) waiting.Enqueue(child);
        }
        return null;
    }
}
