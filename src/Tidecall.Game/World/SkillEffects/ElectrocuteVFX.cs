/*
 * Init takes the caster, the target and a height, and fixes the point above the target where the
 * disc will hang. Each update then moves MovingGO along an arc from the caster's position to that
 * point, by the share of HighT that T has reached, and puts TargetBone on the target. Positions
 * are held in fields, so the last known one serves once a scene object is gone.
 */
namespace Tidecall.Game.World;

/// <summary>Sends a disc from the caster to above the target. The disc stays there; the arc's end follows the target.</summary>
public sealed class ElectrocuteVFX : SkillVFX
{
    private Vector3 initPos, targetPos, discPosition;
    private SceneObject? initTransform, targetTransform;
    private float discOffset;

    public SceneObject MovingGO { get; init; } = null!;

    public float Offset { get; init; }

    public Curve HighCurveZ { get; init; } = Curve.Linear();

    public Curve HighCurveY { get; init; } = new();

    public float HighT { get; init; }

    [Authored]
    public float T { get; set; }

    public SceneObject ParentBone { get; init; } = null!;

    public SceneObject TargetBone { get; init; } = null!;

    /// <param name="additionalParameters">First a float: how much higher than <see cref="Offset"/> the disc hangs.</param>
    public override void Init(SceneObject target, SceneObject initT, List<object>? additionalParameters)
    {
        // An int doesn't match the pattern, nor does a missing or empty list; the throw comes
        // before any field is changed.
        discOffset = additionalParameters is [float height, ..]
            ? height
            : throw new ArgumentException($"{this} needs the disc's height as a float.", nameof(additionalParameters));
        (initTransform, targetTransform) = (initT, target);
        Init();
    }

    public void Init()
    {
        initPos = initTransform.Exists() ? initTransform.Position : initPos;
        // Comes first because the lines below read targetPos.
        FollowTarget();
        // Set only here: a target at height 1, with an Offset of 2 and a disc height of 0.5, gives
        // 3.5.
        ParentBone.Position = discPosition = targetPos + Vector3.UnitY * (Offset + discOffset);
        TargetBone.Position = targetPos;
    }

    protected override void OnUpdate()
    {
        MovingGO.Position = OnArc(initPos, discPosition, HighCurveZ, HighCurveY, ShareOf(T, 0, HighT));
        FollowTarget();
        TargetBone.Position = targetPos;
    }

    private void FollowTarget() => targetPos = targetTransform.Exists() ? targetTransform.Position : targetPos;
}
