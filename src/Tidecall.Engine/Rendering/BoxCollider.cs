/*
 * Casts rays against a box that turns and scales with its object and, for a trigger, remembers
 * which solid boxes overlap it. Enabling puts the collider into the lists of the current
 * RenderWorld, whose Observers list then steps triggers. Disabling undoes this and empties the
 * memory, so a box that is still there counts as entering again later.
 */
namespace Tidecall.Engine;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}

/// <summary>A box in its object's space that the pointer can hit or, as a trigger, that tells when another collider comes in.</summary>
public sealed class BoxCollider : Collider, IStepped
{
    private readonly List<BoxCollider> inside = [];

    public event Action<BoxCollider>? Entered;

    public Vector3 Center { get; init; }

    public Vector3 Size { get; init; } = Vector3.One;

    public bool IsTrigger { get; init; }

    public Bounds Bounds => new Bounds(Center, Size / 2).Transformed(Object.LocalToWorld);

    /// <summary>How far along the ray it is first met, if at all.</summary>
    public float? Raycast(Ray ray)
    {
        // A matrix without an inverse, as when one scale is 0, counts as a miss.
        if (!Matrix4x4.Invert(Object.LocalToWorld, out var toLocal))
            return null;

        var origin = Vector3.Transform(ray.Origin, toLocal) - Center;
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        // Distances to the two faces on each axis: with size 2, origin z -5 and direction z 1 they
        // are 4 and 6, so the ray enters at 4. The direction is not normalised again, so results
        // stay in lengths of the world ray's direction.
        var (a, b) = ((-Size / 2 - origin) / direction, (Size / 2 - origin) / direction);
        var (near, far) = (Vector3.Min(a, b), Vector3.Max(a, b));
        // The 0 makes a ray that starts inside hit at once, and one that has the box behind it
        // miss, since far is then negative.
        var enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0));
        return enter <= MathF.Min(far.X, MathF.Min(far.Y, far.Z)) ? enter : null;
    }

    void IStepped.Step(float deltaTime)
    {
        var (bounds, colliders) = (Bounds, RenderWorld.Current.Colliders);
        // Runs backwards because RemoveAt shifts the later entries down. Boxes that left go first,
        // so that their return raises Entered again.
        for (var i = inside.Count - 1; i >= 0; i--)
        {
            if (!colliders.Contains(inside[i]) || !bounds.Overlaps(inside[i].Bounds))
                inside.RemoveAt(i);
        }

        for (var i = 0; i < colliders.Count; i++)
        {
            var other = colliders[i];
            if (other.IsTrigger || inside.Contains(other) || !bounds.Overlaps(other.Bounds))
                continue;

            inside.Add(other);
            Entered?.Invoke(other);
        }
    }

    protected override float? DistanceAt(Vector2 pixel) =>
        !IsTrigger && Camera.Main is { } camera && RenderLayers.Holds(camera.Layers, Object.Layer)
            ? Raycast(camera.ScreenToRay(pixel))
            : null;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RenderWorld.Current.Colliders.Add(this);
        if (IsTrigger)
            RenderWorld.Current.Observers.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RenderWorld.Current.Colliders.Remove(this);
        RenderWorld.Current.Observers.Remove(this);
        inside.Clear();
    }
}
