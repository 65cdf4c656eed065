/*
 * Lets placement be chained onto a new scene object: each method changes the object it is given
 * and returns that same one.
 */
namespace Tidecall.Content.World;

/// <summary>Placement after a collection initialiser, which leaves no room for properties.</summary>
public static class Placing
{
    public static SceneObject At(this SceneObject item, float x, float y, float z) => item.At(new Vector3(x, y, z));

    public static SceneObject At(this SceneObject item, Vector3 place)
    {
        item.LocalPosition = place;
        return item;
    }

    /// <summary>
    /// Replaces the scale on all three axes, so a second call doesn't multiply the first.
    /// </summary>
    public static SceneObject Sized(this SceneObject item, float scale)
    {
        item.LocalScale = new Vector3(scale);
        return item;
    }

    public static SceneObject Hidden(this SceneObject item)
    {
        item.Active = false;
        return item;
    }
}
