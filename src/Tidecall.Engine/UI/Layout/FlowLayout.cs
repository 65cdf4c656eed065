namespace Tidecall.Engine;

/// <summary>Members keep their own sizes and stand side by side like words; one that doesn't fit begins a new line.</summary>
public sealed class FlowLayout : LayoutGroup
{
    private const float Slack = 0.01f;

    public Vector2 Spacing { get; init; }

    public override LayoutSize Measure(Axis axis)
    {
        var length = Flow(placing: null)[(int)axis] + Padding.Total[(int)axis];
        return new LayoutSize(length, length, 0);
    }

    protected internal override void Arrange(Axis axis) => Flow(axis);

    /// <summary>Returns the room that the members take.</summary>
    private Vector2 Flow(Axis? placing)
    {
        Vector2 pen = default, extent = default;
        foreach (var member in Members())
        {
            var size = member.Size;
            if (pen.X > 0 && pen.X + size.X > Room(Axis.Horizontal) + Slack)
                pen = new Vector2(0, extent.Y + Spacing.Y);

            if (placing is { } axis)
                Place(member, axis, pen[(int)axis], size[(int)axis]);

            extent = Vector2.Max(extent, pen + size);
            pen.X += size.X + Spacing.X;
        }

        return extent;
    }
}
