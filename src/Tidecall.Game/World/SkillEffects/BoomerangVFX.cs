namespace Tidecall.Game.World;

/// <summary>Flies in straight lines through every target to a final point, each leg taking an equal share of <see cref="T"/>.</summary>
public sealed class BoomerangVFX : SkillVFX
{
    private BezierSpline? spline;

    [Authored]
    public List<Vector3> TargetPositions { get; set; } = [];

    public SceneObject MovingGO { get; init; } = null!;

    [Authored]
    public float T { get; set; }

    /// <summary>So many legs fill <see cref="T"/>, however many there are. After fewer it has been caught.</summary>
    public int? FixedLegs { get; init; }

    public float VerticalOffset { get; init; }

    /// <summary>From the object's position to where the flight starts.</summary>
    [Authored]
    public Vector3 StartOffset { get; set; }

    [Authored]
    public Vector3 FinalOffset { get; set; }

    [Authored]
    public bool Update { get; set; }

    public Vector3 ActualStartPosition => Object.Position + StartOffset;

    public Vector3 FinalPosition => Object.Position + FinalOffset;

    public override void Init(List<Vector3> targets, Vector3 initPos)
    {
        TargetPositions = targets;
        Init();
    }

    public void Init()
    {
        if (TargetPositions.Count == 0)
            throw new InvalidOperationException($"{this} needs at least one target.");

        Vector3[] stops =
            [ActualStartPosition, .. TargetPositions.Select(target => target + Vector3.UnitY * VerticalOffset), FinalPosition];
        Vector3 Third(int leg, int thirds) => Vector3.Lerp(stops[leg], stops[leg + 1], thirds / 3f);

        spline = new BezierSpline(stops[0], Third(0, 1), Third(0, 2), stops[1]) { Generator = Object };
        for (var leg = 1; leg < stops.Length - 1; leg++)
            spline.AddCurve(Third(leg, 1), Third(leg, 2), stops[leg + 1]);
    }

    // The spline's points are in the world already, so what its generator adds is taken off again.
    protected override void OnUpdate()
    {
        if (spline is null || !Update)
            return;

        var share = T * (FixedLegs / (TargetPositions.Count + 1f) ?? 1);
        MovingGO.Active = share <= 1;
        MovingGO.Position = Object.PointToLocal(spline.GetPoint(MathF.Min(share, 1)));
    }
}
