namespace Tidecall.Game.Bundles;

public enum PriorityLayer { Low, Standard, High }

/// <summary>The layer counts first, then the grade. A grade below 0 is none, and less than any other.</summary>
public readonly record struct BundlePriority(PriorityLayer Layer, int Grade = BundlePriority.Ungraded)
{
    public const int Ungraded = -1;

    public int Grade { get; } = Math.Max(Grade, Ungraded);

    public static bool operator >(BundlePriority a, BundlePriority b) => a.Layer != b.Layer ? a.Layer > b.Layer : a.Grade > b.Grade;

    public static bool operator <(BundlePriority a, BundlePriority b) => b > a;

    public static BundlePriority Max(BundlePriority a, BundlePriority b) => b > a ? b : a;

    /// <summary>An ungraded wish keeps the old grade. A promotion that would lower layer or grade changes nothing.</summary>
    public BundlePriority ChangedTo(BundlePriority wish, bool promoteOnly)
    {
        var changed = new BundlePriority(wish.Layer, wish.Grade < 0 ? Grade : wish.Grade);
        return promoteOnly && (changed.Layer < Layer || changed.Grade < Grade) ? this : changed;
    }
}
