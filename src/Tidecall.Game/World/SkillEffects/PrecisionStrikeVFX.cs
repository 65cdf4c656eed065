/*
 * Init settles the start and the target and plays the timeline. While Move is set, each update
 * picks the phase from T and places MovingGO on that phase's arc: start to high position, high
 * position to target, target back to start. The high position is read anew each time, the other
 * two only in Init.
 */
namespace Tidecall.Game.World;

/// <summary>Rises, hangs, strikes and comes back as <see cref="T"/> passes the ends of those four phases.</summary>
public sealed class PrecisionStrikeVFX : SkillVFX
{
    private Vector3 initPos, targetPos;
    private float phaseProgress;

    public SceneObject MovingGO { get; init; } = null!;

    public SceneObject HighPosition { get; init; } = null!;

    [Authored]
    public float T { get; set; }

    public float HighT { get; init; }

    public float ChargeT { get; init; }

    public float HitT { get; init; }

    public float RecoveryT { get; init; }

    public Curve HighCurveZ { get; init; } = Curve.Linear();

    public Curve HighCurveY { get; init; } = new();

    public Curve HitCurveZ { get; init; } = Curve.Linear();

    public Curve HitCurveY { get; init; } = new();

    public Curve RecoveryCurveZ { get; init; } = Curve.Linear();

    public Curve RecoveryCurveY { get; init; } = new();

    [Authored]
    public bool Move { get; set; }

    public TimelinePlayer Director { get; init; } = null!;

    public SceneObject? InitTransform { get; init; }

    public SceneObject? TargetTransform { get; init; }

    public override void Init(Vector3 target, Vector3 initPos, List<object>? additionalParameters)
    {
        (this.initPos, targetPos) = (initPos, target);
        Init();
    }

    public void Init()
    {
        // A scene object set on the component wins over the position passed in.
        initPos = InitTransform.Exists() ? InitTransform.Position : initPos;
        targetPos = TargetTransform.Exists() ? TargetTransform.Position : targetPos;
        Director.Play();
    }

    protected override void OnUpdate()
    {
        if (!Move)
            return;

        // Past HighT the value is left alone, so until ChargeT the object hangs where the rise
        // left it.
        if (T <= HighT)
            phaseProgress = ShareOf(T, 0, HighT);

        // An end belongs to the next phase, except HighT. With ends at 1, 1.5 and 2, a T of 1.2
        // hangs, 1.5 begins the strike and 2 the return.
        MovingGO.Position = T <= HighT || T < ChargeT ? OnArc(initPos, HighPosition.Position, HighCurveZ, HighCurveY, phaseProgress)
            : T < HitT ? OnArc(HighPosition.Position, targetPos, HitCurveZ, HitCurveY, ShareOf(T, ChargeT, HitT))
            : OnArc(targetPos, initPos, RecoveryCurveZ, RecoveryCurveY, ShareOf(T, HitT, RecoveryT));
    }
}
