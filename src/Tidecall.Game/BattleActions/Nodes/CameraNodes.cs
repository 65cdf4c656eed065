/*
 * Steps that switch, shake or shift cameras, and values that hand a camera's object to other
 * nodes. The steps resolve CameraManager from the services of the run and fetch it only when they
 * execute. The two provider nodes have no such services, so they go through Env and answer null
 * when there is no living manager. WaitForFinish decides whether a blend or shake holds up the
 * graph or merely starts.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.BattleActions;

/// <summary>Without curves the blend is linear. It runs to its end whatever becomes of the run.</summary>
public sealed class CameraBlendNode : FlowNode
{
    [Input, Authored] public CameraManager.Cameras ToCamera { get; set; }
    [Input, Authored] public float Duration { get; set; }
    public Curve? TransformationCurve { get; init; }
    public Curve? FovCorrectionCurve { get; init; }
    public bool WaitForFinish { get; init; } = true;

    public override IActionExecutor GetExecutor() => new GenericActionExecutor((services, token) =>
    {
        // The switch comes before the wait, so cancelling the token ends only the wait.
        services.Di.Resolve<CameraManager>().SetActiveVirtualCamera(ToCamera, TransformationCurve, FovCorrectionCurve, Duration);
        // Duration is in seconds and the cast drops fractions of a millisecond: 0.25 gives 250 ms,
        // 0.0015 gives 1 ms.
        return WaitForFinish ? Wait.Delay(TimeSpan.FromMilliseconds((int)(Duration * 1000)), token) : Task.CompletedTask;
    });
}

public sealed class CameraShakeNode : FlowNode
{
    [Input, Authored] public Vector3 SourcePosition { get; set; }
    [Input, Authored] public Vector3 Velocity { get; set; } = -Vector3.UnitY;
    public bool WaitForFinish { get; init; }
    public ImpulseDefinition? ImpulseDefinition { get; init; } = new();

    public override IActionExecutor GetExecutor()
    {
        // Checked while the executor is built, so a missing definition fails before the step
        // starts. Position and velocity are read later, when the impulse is created.
        var definition = Need(ImpulseDefinition, "Impulse definition was null!");
        return new GenericActionExecutor((_, token) =>
        {
            var impulse = definition.CreateEvent(SourcePosition, Velocity);
            return WaitForFinish ? Wait.Until(() => impulse.IsExpired, token) : Task.CompletedTask;
        });
    }
}

public sealed class SetCameraOffsetNode : BaseSceneObjectNode
{
    [Input, Authored] public Vector3 OffsetToSet { get; set; }

    /// <summary>
    /// The camera must sit on the target itself, as Get is used here and not GetBelow. A camera
    /// without a Body has no offset to set and is reported by name.
    /// </summary>
    protected override void Apply(SceneObject target) =>
        Need(Need(target.Get<VirtualCamera>(), "Object is not the camera!").Body, $"{target.Name} follows nothing.").Offset = OffsetToSet;
}

public sealed class SetVirtualCameraNode : FlowNode
{
    [Input, Authored] public CameraManager.Cameras Camera { get; set; }

    public override IActionExecutor GetExecutor() =>
        AtOnce(services => services.Di.Resolve<CameraManager>().SetActiveVirtualCamera(Camera));
}

public sealed class CameraProviderNode : ValueNode<SceneObject?>
{
    /// <summary>
    /// The property pattern fails on null as well as on a destroyed manager, so CurrentCamera is
    /// touched only on a living one.
    /// </summary>
    protected override SceneObject? Compute(SceneActionContext context) =>
        Env.Di.TryResolve<CameraManager>() is { IsDestroyed: false } cameras ? cameras.CurrentCamera.Object : null;
}

public sealed class VirtualCameraProviderNode : ValueNode<SceneObject?>
{
    [Input, Authored] public CameraManager.Cameras Camera { get; set; }

    protected override SceneObject? Compute(SceneActionContext context) =>
        Env.Di.TryResolve<CameraManager>() is { IsDestroyed: false } cameras ? cameras.GetCamera(Camera).Object : null;
}
