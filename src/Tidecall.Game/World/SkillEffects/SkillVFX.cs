namespace Tidecall.Game.World;

/// <summary>An effect that must be told where its caster and its targets are. Each kind takes only some forms of that.</summary>
public abstract class SkillVFX : Component
{
    public virtual void Init(List<SceneObject> targets, SceneObject initT) => throw Unsupported("a list of objects");

    public virtual void Init(SceneObject target, SceneObject initT, List<object>? additionalParameters) => throw Unsupported("an object");

    public virtual void Init(List<Vector3> targets, Vector3 initPos) => throw Unsupported("a list of points");

    public virtual void Init(Vector3 target, Vector3 initPos, List<object>? additionalParameters) => throw Unsupported("a point");

    /// <summary>A point on the way between two: one curve says how far along, the other how far it arcs off.</summary>
    protected static Vector3 OnArc(Vector3 from, Vector3 to, Curve along, Curve off, float t) =>
        Vector3.Lerp(from, to, Math.Clamp(along.Evaluate(t), 0, 1))
        + Vector3.Cross((to - from).Normalized(), Vector3.UnitX) * off.Evaluate(t);

    /// <summary>How far a value has come between two others, from 0 to 1.</summary>
    protected static float ShareOf(float value, float from, float to) => from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);

    private NotSupportedException Unsupported(string target) => new($"{this} can't be aimed at {target}.");
}
