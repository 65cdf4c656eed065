using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Game.UI.TooltipOrientation;

namespace Tidecall.Content.UI;

/// <summary>The bubble of a tooltip view: a column as large as what is added to it, with a pointer for each placement.</summary>
public sealed class TooltipFrame
{
    private const float Reach = 22, CornerShift = 56;

    public TooltipFrame(string name, float maxWidth = 440)
    {
        Root = Piece(name, maxWidth, 96).Faced("tooltip").AsColumn(spacing: 8, new Padding(32, 22, 32, 30));
        Root.FitWidth(min: 160, max: maxWidth).FitHeight(keep: 0.5f);
        Point(Up, new(0.5f, 0), 0, 0);
        Point(UpLeft, new(1, 0), 0, CornerShift);
        Point(UpRight, new(0, 0), 0, -CornerShift);
        Point(Down, new(0.5f, 1), 180, 0);
        Point(DownLeft, new(1, 1), 180, CornerShift);
        Point(DownRight, new(0, 1), 180, -CornerShift);
        Point(Left, new(1, 0.5f), 90, 0);
        Point(Right, new(0, 0.5f), -90, 0);
    }

    public UiRect Root { get; }

    public Dictionary<TooltipOrientation, SceneObject> States { get; } = [];

    public Dictionary<TooltipOrientation, Vector2> Offsets { get; } = [];

    /// <param name="angle">0 points down.</param>
    /// <param name="shift">Moves the bubble to the right, over its pointer.</param>
    private void Point(TooltipOrientation orientation, Vector2 anchor, float angle, float shift)
    {
        var outwards = Vector2.Transform(-Vector2.UnitY, Matrix3x2.CreateRotation(float.DegreesToRadians(angle)));

        // Its base covers the outline; the lower edge of the bubble has a shadow beyond that.
        var beyondEdge = angle == 0 ? 6 : 10;
        var pointer = Root.Picture("tooltip-pointer", Size(48, 32).Floating).Hidden().UiRect;
        pointer.AnchorMin = pointer.AnchorMax = anchor;
        pointer.AnchoredPosition = outwards * beyondEdge - new Vector2(shift, 0);
        pointer.LocalEuler = new Vector3(0, 0, angle);
        States[orientation] = pointer;
        Offsets[orientation] = new Vector2(shift, 0) - outwards * Reach;
    }
}
