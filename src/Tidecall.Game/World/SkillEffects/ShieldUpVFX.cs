/*
 * Both forms of aiming end in Evaluate, which places the bones and the shield at once and again on
 * every update. Objects given to Init are followed for as long as they exist; after that, or when
 * only points were given, the stored positions hold.
 */
namespace Tidecall.Game.World;

/// <summary>Holds a shield over the target and a bone over each of caster and target.</summary>
public sealed class ShieldUpVFX : SkillVFX
{
    private Vector3 initPosition, targetPosition;
    private SceneObject? initTransform, targetTransform;

    public SceneObject InitBone { get; init; } = null!;

    public SceneObject FinalBone { get; init; } = null!;

    public float Offset { get; init; }

    public SceneObject Shield { get; init; } = null!;

    public override void Init(SceneObject target, SceneObject initT, List<object>? additionalParameters)
    {
        (initTransform, targetTransform) = (initT, target);
        Init();
    }

    public override void Init(Vector3 target, Vector3 initPos, List<object>? additionalParameters)
    {
        // A pooled effect may still hold the objects of its last use.
        (initTransform, targetTransform) = (null, null);
        (initPosition, targetPosition) = (initPos, target);
        Init();
    }

    public void Init() => Evaluate();

    protected override void OnUpdate() => Evaluate();

    private void Evaluate()
    {
        initPosition = initTransform.Exists() ? initTransform.Position : initPosition;
        targetPosition = targetTransform.Exists() ? targetTransform.Position : targetPosition;

        var lift = Vector3.UnitY * Offset;
        InitBone.Position = initPosition + lift;
        // The cross product is level and at right angles to the line from caster to target: a
        // target 5 along z gives (-5, 0, 0). A difference in height alone doesn't change it.
        InitBone.Rotation = Rotations.Look(Vector3.UnitY, Vector3.Cross(targetPosition - initPosition, Vector3.UnitY));
        FinalBone.Position = targetPosition + lift;
        // Half the lift: with an Offset of 2 the bones hang 2 above their positions, the shield 1.
        Shield.Position = targetPosition + lift / 2;
    }
}
