namespace Tidecall.Game.Attic;

/// <summary>Holds a spline, which lies in its object's space unless it names another.</summary>
public sealed class SplineController : Component
{
    public BezierSpline Spline { get; init; } = new();

    [Authored]
    public bool Visible { get; set; }

    [Authored]
    public SplineGenerator? Generator { get; set; }

    public void Generate() => Generator?.Generate();

    protected override void OnCreated() => Spline.Generator ??= Object;
}

/// <summary>Makes something out of a spline.</summary>
public abstract class SplineGenerator : Component
{
    public SplineController Spline { get; init; } = null!;

    public abstract void Generate();
}
