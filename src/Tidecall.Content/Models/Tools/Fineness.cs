namespace Tidecall.Content;

/// <summary>How finely shapes are cut. The same code gives a model at every fineness.</summary>
public readonly record struct Fineness(float Share)
{
    public static readonly Fineness CloseUp = new(1), Boss = new(0.75f), Game = new(0.55f), Far = new(0.275f);

    /// <summary>Coarse shapes have no bevels, and small ones no outline.</summary>
    public bool IsCoarse => Share < 0.7f;

    /// <summary>What is smaller than this, in metres across, would not be seen and is left out.</summary>
    public float SmallestShape => Share < 0.4f ? 0.8f : IsCoarse ? 0.1f : 0;

    public float SmallestOutlined => IsCoarse ? 0.42f : 0;

    /// <summary>The cells that stand for so many of a close-up.</summary>
    public int Cells(int closeUp, int least)
    {
        if (Share < 0.4f) least = Math.Max(1, least * 2 / 3);
        return Math.Min(closeUp, Math.Max(least, (int)MathF.Round(closeUp * Share)));
    }
}
