namespace Tidecall.Content.UI;

/// <summary>What a part keeps its distance to when its parent is larger than in the design.</summary>
public enum Pin { Start, Middle, End, Both }

/// <summary>
/// A box in the design's coordinates: 1080 x 1920 from the upper left, however deep the part is nested. It keeps to the top and the
/// middle of its parent unless told otherwise. In a row or column only the size counts, and a length of 0 follows the content.
/// Elsewhere, a place that is left out fills the parent.
/// </summary>
public readonly record struct Place(float X, float Y, float Width, float Height)
{
    public Pin Horizontal { get; init; } = Pin.Middle;

    public Pin Vertical { get; init; } = Pin.Start;

    /// <summary>Its share of the room that its row or column has left.</summary>
    public float Share { get; init; }

    public bool IsFloating { get; init; }

    public float MiddleX => X + Width / 2;

    public float MiddleY => Y + Height / 2;

    public float EndX => X + Width;

    public float EndY => Y + Height;

    public Place Left => this with { Horizontal = Pin.Start };

    public Place Right => this with { Horizontal = Pin.End };

    /// <summary>Widens with its parent.</summary>
    public Place Wide => this with { Horizontal = Pin.Both };

    public Place Middle => this with { Vertical = Pin.Middle };

    public Place Bottom => this with { Vertical = Pin.End };

    /// <summary>Grows taller with its parent.</summary>
    public Place Tall => this with { Vertical = Pin.Both };

    /// <summary>Takes the room that its row or column has left.</summary>
    public Place Growing => this with { Share = 1 };

    /// <summary>Stays where it is put, although its parent is a row or column.</summary>
    public Place Floating => this with { IsFloating = true };

    public Place Moved(float right, float down) => this with { X = X + right, Y = Y + down };

    public Place Inset(float sides, float ends) =>
        this with { X = X + sides, Y = Y + ends, Width = Width - 2 * sides, Height = Height - 2 * ends };

    public Place Inset(float all) => Inset(all, all);
}
