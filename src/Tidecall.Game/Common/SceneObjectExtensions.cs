namespace Tidecall.Game;

public static class SceneObjectExtensions
{
    public static bool IsTemplate(this SceneObject item) => item.Scene is null;

    /// <summary>Unlike <see cref="SceneObject.DestroyChildren"/>, their last callbacks run inside the call.</summary>
    public static void DestroyChildrenImmediate(this SceneObject parent)
    {
        while (parent.Children is [.., var last])
            last.DestroyNow();
    }
}
