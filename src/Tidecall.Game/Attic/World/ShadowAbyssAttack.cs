/*
 * `Init` bends the curve to the target, and while `Update` is set the moving object is put at the
 * point for `T`, which is driven from outside.
 */
using Tidecall.Game.World;

namespace Tidecall.Game.Attic;

/// <summary>Travels along an authored curve whose end is moved onto the target.</summary>
public sealed class ShadowAbyssAttack : SkillVFX
{
    private const int EndPoint = 3;

    public SceneObject MovingGO { get; init; } = null!;

    public SplineController Spline { get; init; } = null!;

    [Authored]
    public float T { get; set; }

    [Authored]
    public bool Update { get; set; }

    /// <summary>
    /// The target is converted because control points lie in the spline's own space.
    /// </summary>
    public override void Init(Vector3 target, Vector3 initPos, List<object>? additionalParameters) =>
        Spline.Spline.SetControlPoint(EndPoint, Spline.Object.PointToLocal(target));

    protected override void OnEnabled() => Spline.Visible = true;

    protected override void OnUpdate()
    {
        if (Update)
            MovingGO.Position = Spline.Spline.GetPoint(T);
    }
}
