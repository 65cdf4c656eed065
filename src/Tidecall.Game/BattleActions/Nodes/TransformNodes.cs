/*
 * Holds the graph steps that move, turn, scale, attach, show or hide an object that is already in
 * the scene. Most derive from BaseSceneObjectNode, which finds the object and leaves the change to
 * Apply. Attachment lives in a ParentConstraint on the object: SetParent adds it, Unparent
 * destroys it, and the position and rotation steps read it to decide what "local" refers to.
 * AnimateRotationNode stands apart, because its change takes time and needs the run's cancellation
 * token.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <summary>A step that does something to one object. Nothing is undone when the run ends.</summary>
public abstract class BaseSceneObjectNode : FlowNode
{
    [Input] public SceneObject? SceneObject { get; set; }

    /// <summary>
    /// The target is settled when the executor is made, while the inputs of the derived node are
    /// read only in Apply. Node and target travel as a tuple because a static lambda can capture
    /// neither.
    /// </summary>
    public override IActionExecutor GetExecutor() =>
        AtOnce((node: this, target: Need(SceneObject, "Missing sceneObject!")), static step => step.node.Apply(step.target));

    protected abstract void Apply(SceneObject target);
}

/// <summary>Of an attached object, "local" means as seen from what it is attached to.</summary>
public sealed class SetPositionNode : BaseSceneObjectNode
{
    [Input, Authored] public Vector3 PositionToSet { get; set; }
    [Input, Authored] public bool SetLocal { get; set; }

    protected override void Apply(SceneObject target)
    {
        // Only the first source counts, so with SetLocal a constraint must have at least one. If
        // that source's object is null, the hierarchy parent decides, as for an object without a
        // constraint. With an unturned source at (1, 0, 0), a local (0, 0, 2) gives the world
        // position (1, 0, 2).
        var constraint = target.Get<ParentConstraint>();
        if (!SetLocal)
            target.Position = PositionToSet;
        else if (constraint?.Sources[0].Object is { } source)
            target.Position = source.Position + source.DirectionToWorld(PositionToSet);
        else
            target.LocalPosition = PositionToSet;
        // Has to follow the assignment, so that the constraint works from the new position.
        constraint?.Update();
    }
}

/// <inheritdoc cref="SetPositionNode"/>
public sealed class SetRotationNode : BaseSceneObjectNode
{
    [Input, Authored] public Quaternion Rotation { get; set; } = Quaternion.Identity;
    [Input, Authored] public bool SetLocal { get; set; }

    protected override void Apply(SceneObject target)
    {
        var constraint = target.Get<ParentConstraint>();
        // In the constrained case the order of the product matters: the source's rotation stands
        // on the left, so the given rotation is taken in the source's own axes.
        if (!SetLocal)
            target.Rotation = Rotation;
        else if (constraint?.Sources[0].Object is { } source)
            target.Rotation = source.Rotation * Rotation;
        else
            target.LocalRotation = Rotation;
        constraint?.Update();
    }
}

public sealed class SetScaleNode : BaseSceneObjectNode
{
    [Input, Authored] public Vector3 Scale { get; set; } = Vector3.One;

    protected override void Apply(SceneObject target) => target.LocalScale = Scale;
}

/// <summary>Attaches an object by a constraint; it stays where it is in the hierarchy.</summary>
public sealed class SetParent : BaseSceneObjectNode
{
    [Input] public SceneObject? Parent { get; set; }

    /// <summary>Keeps the object's place exactly only if the parent is not turned.</summary>
    [Input, Authored] public bool KeepTransformations { get; set; }

    [Output(allowMultiple: true)] public SceneObject? Result { get; set; }

    protected override void Apply(SceneObject target)
    {
        // Set before the parent is checked, so the object is passed on even when nothing gets
        // attached.
        Result = target;
        // A missing or destroyed parent ends the step quietly and leaves an existing constraint as
        // it was.
        if (!Parent.Exists())
            return;

        // Reuses the constraint of an earlier attachment, so attaching again does not pile up
        // components.
        var constraint = target.GetOrAdd<ParentConstraint>();
        var source = constraint.Follow(Parent);
        if (KeepTransformations)
            (source.TranslationOffset, source.RotationOffset) =
                (target.Position - Parent.Position, (target.Rotation * Parent.Rotation).ToEuler());
        else
            constraint.TranslationAtRest = constraint.RotationAtRest = Vector3.Zero;
    }
}

public sealed class Unparent : BaseSceneObjectNode
{
    [Output(allowMultiple: true)] public SceneObject? Result { get; set; }

    protected override void Apply(SceneObject target)
    {
        // An object that was never attached has no constraint, and the step then just passes it
        // on.
        target.Get<ParentConstraint>()?.Destroy();
        Result = target;
    }
}

public sealed class SetSceneObjectActiveNode : BaseSceneObjectNode
{
    [Input, Authored] public bool ActiveState { get; set; }

    protected override void Apply(SceneObject target) => target.Active = ActiveState;
}

/// <summary>Renderers on inactive objects stay as they are.</summary>
public sealed class SetRenderersActive : BaseSceneObjectNode
{
    /// <summary>
    /// Switches only the renderers, so the object itself stays active and its other components
    /// carry on.
    /// </summary>
    [Input, Authored] public bool ActiveState { get; set; }

    protected override void Apply(SceneObject target) => target.GetAllBelow<Renderer>().ForEach(renderer => renderer.Enabled = ActiveState);
}

/// <summary>A cancelled run leaves the object turned as far as it got.</summary>
public sealed class AnimateRotationNode : FlowNode
{
    [Input] public SceneObject? SceneObject { get; set; }
    [Input, Authored] public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public float Duration { get; init; } = 0.5f;
    public bool WaitForCompletion { get; init; } = true;
    public Ease EaseType { get; init; } = Ease.OutCubic;

    public override IActionExecutor GetExecutor()
    {
        var target = Need(SceneObject, "Missing character!");
        return new GenericActionExecutor((_, token) =>
        {
            // The tween starts in both cases and is tied to the token. Without waiting, the step
            // hands back a finished task, so the next steps can begin while the object is still
            // turning.
            var turning = target.TweenRotation(Rotation, Duration).SetEase(EaseType).ToTaskSafe(token);
            return WaitForCompletion ? turning : Task.CompletedTask;
        });
    }
}
