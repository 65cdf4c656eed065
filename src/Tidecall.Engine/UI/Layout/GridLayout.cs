namespace Tidecall.Engine;

/// <summary>Cells of one size, line after line.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Authored]
    public Vector2 CellSize { get; set; } = new(100);

    [Authored]
    public Vector2 Spacing { get; set; }

    /// <summary>Horizontal fills rows and grows downwards; vertical fills columns and grows to the right.</summary>
    public Axis Direction { get; init; }

    /// <summary>0 puts as many into a line as fit.</summary>
    [Authored]
    public int CellsPerLine { get; set; }

    /// <summary>A last line that isn't full is aligned by itself instead of starting under the first cell.</summary>
    public bool AlignsLastLine { get; init; }

    /// <summary>A few cells stand where they would in a full line, so they stay put as more come.</summary>
    public bool KeepsEmptyPlaces { get; init; }

    public int LineCapacity
    {
        get
        {
            const float Slack = 0.01f;
            var i = (int)Direction;
            var fitting = (int)((Room(Direction) + Spacing[i] + Slack) / (CellSize[i] + Spacing[i]));
            return CellsPerLine > 0 ? CellsPerLine : Math.Max(1, fitting);
        }
    }

    public override LayoutSize Measure(Axis axis)
    {
        var padding = Padding.Total[(int)axis];
        var length = Extent(axis, Cells(axis, Members().Count)) + padding;
        return new LayoutSize(axis == Direction && CellsPerLine == 0 ? Extent(axis, 1) + padding : length, length, 0);
    }

    protected internal override void Arrange(Axis axis)
    {
        var members = Members();
        var (capacity, i) = (LineCapacity, (int)axis);
        var places = KeepsEmptyPlaces ? Math.Max(members.Count, capacity) : members.Count;
        for (var n = 0; n < members.Count; n++)
        {
            var (line, place) = Math.DivRem(n, capacity);
            var cells = Cells(axis, axis == Direction && AlignsLastLine ? members.Count - line * capacity : places);
            var start = Math.Max(Room(axis) - Extent(axis, cells), 0) * Alignment[i];
            Place(members[n], axis, start + (axis == Direction ? place : line) * (CellSize[i] + Spacing[i]), CellSize[i]);
        }
    }

    protected override int Fingerprint() => HashCode.Combine(base.Fingerprint(), CellSize, Spacing, CellsPerLine);

    private int Cells(Axis axis, int count) =>
        axis == Direction ? Math.Min(count, LineCapacity) : (count + LineCapacity - 1) / LineCapacity;

    private float Extent(Axis axis, int cells) => Math.Max(cells * (CellSize + Spacing)[(int)axis] - Spacing[(int)axis], 0);
}
