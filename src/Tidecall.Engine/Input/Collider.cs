namespace Tidecall.Engine;

/// <summary>
/// A shape in the world that the pointer can be over. Handlers on its object get enter, exit, down and up, even through the UI.
/// </summary>
public abstract class Collider : Component
{
    internal static Collider? At(Vector2 pixel)
    {
        (Collider? Collider, float Distance) nearest = (null, float.PositiveInfinity);
        foreach (var collider in Host.Current.Get<InputSystem>().Colliders)
        {
            if (collider.Exists() && collider.DistanceAt(pixel) is { } distance && distance < nearest.Distance)
                nearest = (collider, distance);
        }

        return nearest.Collider;
    }

    /// <summary>From the camera to where the shape is seen at this pixel; null where it isn't.</summary>
    protected abstract float? DistanceAt(Vector2 pixel);

    protected override void OnEnabled() => Host.Current.Get<InputSystem>().Colliders.Add(this);

    protected override void OnDisabled() => Host.Current.Get<InputSystem>().Colliders.Remove(this);
}
