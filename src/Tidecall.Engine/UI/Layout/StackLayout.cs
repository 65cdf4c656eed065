/*
 * Lines up the members of a group along Direction and sizes them across it. Measure adds the
 * wishes up along the stack and takes the largest across it. Arrange treats the axes apart:
 * across, each member is placed on its own; along, ArrangeAlong first sums all wishes and then
 * deals out the room.
 */
namespace Tidecall.Engine;

/// <summary>A row or a column. Children get the size they wish for (see <see cref="Layout.Measure"/>) as far as there is room.</summary>
public sealed class StackLayout : LayoutGroup
{
    private readonly List<LayoutSize> wishes = [];

    public Axis Direction { get; init; }

    [Authored]
    public float Spacing { get; set; }

    /// <summary>Every child is as wide as the column, or as high as the row.</summary>
    public bool Stretches { get; init; }

    /// <summary>All children are equally long and fill the stack together, whatever they wish.</summary>
    public bool SharesEqually { get; init; }

    public override LayoutSize Measure(Axis axis)
    {
        float min = 0, preferred = 0;
        var members = Members();
        foreach (var member in members)
        {
            var wish = Layout.Measure(member, axis);
            min = axis == Direction ? min + wish.Min : Math.Max(min, wish.Min);
            preferred = axis == Direction ? preferred + wish.Preferred : Math.Max(preferred, wish.Preferred);
        }

        var around = Padding.Total[(int)axis] + (axis == Direction ? Gaps(members.Count) : 0);
        return new LayoutSize(min + around, preferred + around, 0);
    }

    protected internal override void Arrange(Axis axis)
    {
        if (axis == Direction)
        {
            ArrangeAlong(Members());
            return;
        }

        var room = Room(axis);
        foreach (var member in Members())
        {
            var wish = Stretches ? new LayoutSize(0, 0, 1) : Layout.Measure(member, axis);
            // The minimum wins over the room: with room 100, minimum 120 and preferred 150 the
            // length is 120, and the member sticks out.
            var length = Math.Max(wish.Min, wish.Flexible > 0 ? room : Math.Min(wish.Preferred, room));
            Place(member, axis, (room - length) * Alignment[(int)axis], length);
        }
    }

    /// <summary>
    /// The other settings are init-only, so Spacing is the one that can change later and has to
    /// join the hash.
    /// </summary>
    protected override int Fingerprint() => HashCode.Combine(base.Fingerprint(), Spacing);

    private void ArrangeAlong(List<UiRect> members)
    {
        wishes.Clear();
        float min = 0, preferred = 0, flexible = 0;
        foreach (var member in members)
        {
            var wish = SharesEqually ? new LayoutSize(0, 0, 1) : Layout.Measure(member, Direction);
            wishes.Add(wish);
            (min, preferred, flexible) = (min + wish.Min, preferred + wish.Preferred, flexible + wish.Flexible);
        }

        var room = Room(Direction) - Gaps(members.Count);
        // The share of the way from minimum to preferred that all members get: minimum 100,
        // preferred 200 and room 150 give 0.5. Below the minimum it stays 0 and the stack
        // overflows; equal sums would divide by zero, so they count as fully granted.
        var granted = preferred > min ? Math.Clamp((room - min) / (preferred - min), 0, 1) : 1;
        var spare = Math.Max(room - preferred, 0);
        // Flexible members use up the spare room by weight, 60 over weights 1 and 2 as 20 and 40,
        // which leaves nothing to align.
        var position = flexible > 0 ? 0 : spare * Alignment[(int)Direction];
        for (var i = 0; i < members.Count; i++)
        {
            var length =
                float.Lerp(wishes[i].Min, wishes[i].Preferred, granted) + (flexible > 0 ? spare * wishes[i].Flexible / flexible : 0);
            Place(members[i], Direction, position, length);
            position += length + Spacing;
        }
    }

    private float Gaps(int count) => Spacing * Math.Max(count - 1, 0);
}
