/*
 * Holds what layout groups share: picking the children that count, measuring the room inside the
 * padding and writing a child's rectangle. A derived group reports its own size in Measure; in
 * Arrange it walks Members and passes each child's start and length to Place, one axis at a time.
 * Fingerprint condenses the group's size, padding, alignment and members into one hash.
 */
namespace Tidecall.Engine;

public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public Padding(float sides, float ends)
        : this(sides, ends, sides, ends)
    {
    }

    public Vector2 Start => new(Left, Top);

    public Vector2 Total => new(Left + Right, Top + Bottom);

    public static implicit operator Padding(float all) => new(all, all);
}

/// <summary>Places the active children of its rectangle in their order, from the upper left.</summary>
public abstract class LayoutGroup : LayoutController, ILayoutElement
{
    private readonly List<UiRect> members = [];

    [Authored]
    public Padding Padding { get; set; }

    /// <summary>Where the children go when room is left: (0, 0) is the upper left, (1, 1) the lower right.</summary>
    [Authored]
    public Vector2 Alignment { get; set; }

    public abstract LayoutSize Measure(Axis axis);

    protected internal abstract void Arrange(Axis axis);

    /// <summary>
    /// Refills and returns the same list each time, so a result holds only until the next call, and
    /// calling this while looping over it breaks the loop.
    /// </summary>
    protected List<UiRect> Members()
    {
        members.Clear();
        foreach (var child in Object.ChildSpan)
        {
            if (child is UiRect rect && Layout.TakesPart(rect) && rect.Get<LayoutElement>() is not { Enabled: true, IsIgnored: true })
                members.Add(rect);
        }

        return members;
    }

    protected float Room(Axis axis) => (UiRect.Size - Padding.Total)[(int)axis];

    /// <param name="start">From the padded left or upper edge.</param>
    protected void Place(UiRect child, Axis axis, float start, float length)
    {
        var size = child.Size;
        var position = child.AnchoredPosition;
        size[(int)axis] = length;
        // Y grows upwards from the upper left anchor, hence the minus: with a top padding of 10,
        // start 20, length 40 and pivot 0.5, y is -(10 + 20 + 20) = -50.
        if (axis == Axis.Horizontal)
            position.X = Padding.Left + start + length * child.Pivot.X;
        else
            position.Y = -(Padding.Top + start + length * (1 - child.Pivot.Y));

        child.AnchorMin = child.AnchorMax = Vector2.UnitY;
        child.SizeDelta = size;
        child.AnchoredPosition = position;
    }

    protected override int Fingerprint()
    {
        var hash = HashCode.Combine(UiRect.Size, Padding, Alignment);
        foreach (var member in Members())
            hash = HashCode.Combine(hash, member.Id, member.Size);
        return hash;
    }
}
