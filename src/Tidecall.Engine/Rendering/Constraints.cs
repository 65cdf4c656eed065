namespace Tidecall.Engine;

/// <summary>What a constraint follows. The offsets lie in the source's own space; its scale plays no part.</summary>
public sealed class ConstraintSource : IData
{
    [Authored]
    public SceneObject Object { get; set; } = null!;

    [Authored]
    public float Weight { get; set; } = 1;

    [Authored]
    public Vector3 TranslationOffset { get; set; }

    /// <summary>Euler angles.</summary>
    [Authored]
    public Vector3 RotationOffset { get; set; }
}

/// <summary>Makes its object follow others, after the late updates and before the cameras. Missing sources are passed over.</summary>
public abstract class Constraint : Component, IStepped
{
    public List<ConstraintSource> Sources { get; init; } = [];

    [Authored]
    public bool IsConstraining { get; set; }

    /// <summary>While it is not locked the object can be moved to take new offsets, so the constraint lets go of it.</summary>
    [Authored]
    public bool IsLocked { get; set; }

    /// <summary>The local position that makes up for weights that add up to less than 1.</summary>
    [Authored]
    public Vector3 TranslationAtRest { get; set; }

    /// <summary>Drops all sources and follows this one alone, from the present frame on.</summary>
    public ConstraintSource Follow(SceneObject source)
    {
        Sources.Clear();
        Sources.Add(new ConstraintSource { Object = source });
        IsLocked = IsConstraining = true;
        return Sources[0];
    }

    void IStepped.Step(float deltaTime)
    {
        if (IsConstraining && IsLocked && this.Exists() && Sources.Exists(static source => Counts(source)))
            Apply();
    }

    protected static bool Counts(ConstraintSource source) => source.Weight > 0 && source.Object.Exists();

    protected virtual void Apply()
    {
        var (position, weight) = (Vector3.Zero, 0f);
        foreach (var source in Sources)
        {
            if (!Counts(source))
                continue;

            weight += source.Weight;
            var wanted = source.Object.Position + Vector3.Transform(source.TranslationOffset, source.Object.Rotation);
            position = Vector3.Lerp(position, wanted, source.Weight / weight);
        }

        Object.Position = position;
        if (weight < 1)
            Object.LocalPosition = Vector3.Lerp(TranslationAtRest, Object.LocalPosition, weight);
    }

    protected override void OnEnabled() => RenderWorld.Current.Constraints.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.Constraints.Remove(this);
}

/// <summary>Takes over the position of its sources and keeps its own rotation.</summary>
public sealed class PositionConstraint : Constraint;

/// <summary>Moves and turns with its sources as if it were their child, but stays where it is in the hierarchy.</summary>
public sealed class ParentConstraint : Constraint
{
    /// <summary>The local Euler angles that make up for weights that add up to less than 1.</summary>
    [Authored]
    public Vector3 RotationAtRest { get; set; }

    /// <summary>Takes every source's offsets from the present pose, so that the object stays exactly where it is, and locks.</summary>
    public void Update()
    {
        foreach (var source in Sources.Where(source => source.Object.Exists()))
        {
            var intoSource = Quaternion.Inverse(source.Object.Rotation);
            source.TranslationOffset = Vector3.Transform(Object.Position - source.Object.Position, intoSource);
            source.RotationOffset = Rotations.ToEuler(intoSource * Object.Rotation);
        }

        IsLocked = true;
    }

    protected override void Apply()
    {
        base.Apply();
        var (rotation, weight) = (Quaternion.Identity, 0f);
        foreach (var source in Sources)
        {
            if (!Counts(source))
                continue;

            weight += source.Weight;
            rotation = Quaternion.Slerp(rotation, source.Object.Rotation * Rotations.Euler(source.RotationOffset), source.Weight / weight);
        }

        Object.Rotation = rotation;
        if (weight < 1)
            Object.LocalRotation = Quaternion.Slerp(Rotations.Euler(RotationAtRest), Object.LocalRotation, weight);
    }
}
