namespace Tidecall.Engine;

public abstract partial class Tween
{
    /// <summary>Tweens from what the getter says when the tween begins, which is after its delay or at its turn in a sequence.</summary>
    public static Tween<float> To(object? target, Func<float> get, Action<float> set, float end, float duration) =>
        new(target, get, set, end, duration, float.Lerp);

    public static Tween<Vector2> To(object? target, Func<Vector2> get, Action<Vector2> set, Vector2 end, float duration) =>
        new(target, get, set, end, duration, Vector2.Lerp);

    public static Tween<Vector3> To(object? target, Func<Vector3> get, Action<Vector3> set, Vector3 end, float duration) =>
        new(target, get, set, end, duration, Vector3.Lerp);

    public static Tween<Vector4> To(object? target, Func<Vector4> get, Action<Vector4> set, Vector4 end, float duration) =>
        new(target, get, set, end, duration, Vector4.Lerp);

    public static Tween<Quaternion> To(object? target, Func<Quaternion> get, Action<Quaternion> set, Quaternion end, float duration) =>
        new(target, get, set, end, duration, Quaternion.Slerp);

    public static Tween<Color> To(object? target, Func<Color> get, Action<Color> set, Color end, float duration) =>
        new(target, get, set, end, duration, Color.Lerp);

    public static Tween<float> Between(object? target, float start, float end, float duration, Action<float> set) =>
        To(target, () => start, set, end, duration);

    /// <summary>Swings a position to and fro along the strength, less each time, and leaves it where it was.</summary>
    public static Tween Shake(object? target, Func<Vector2> get, Action<Vector2> set, Vector2 strength, int swings, float duration)
    {
        Vector2? rest = null;
        return Between(target, 0, 1, duration, t =>
        {
            rest ??= get();
            set(rest.Value + strength * (MathF.Sin(t * swings * MathF.PI) * (1 - t)));
        }).SetEase(Ease.Linear);
    }

    public static Sequence Sequence(object? target = null) => new(target);

    public static void KillAllOf(object target) => TweenRunner.Current.Each(tween => tween.Target == target, tween => tween.Kill());

    public static void KillAll() => TweenRunner.Current.Each(_ => true, tween => tween.Kill());

    /// <summary>Brings every tween with the id to its end at once, without callbacks.</summary>
    public static void CompleteAll(string id) => TweenRunner.Current.Each(tween => tween.Id == id, tween => tween.Complete(false));
}
