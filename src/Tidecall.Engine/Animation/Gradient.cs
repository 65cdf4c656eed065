namespace Tidecall.Engine;

public readonly record struct GradientKey(float Time, Color Color);

/// <summary>A colour over time, usually from 0 to 1: even blends between keys, the end colours held outside them.</summary>
public sealed class Gradient : IData
{
    public Gradient()
    {
    }

    public Gradient(params (float Time, Color Color)[] keys) => Keys = [.. keys.Select(key => new GradientKey(key.Time, key.Color))];

    /// <summary>In order of time. Without keys the gradient is white.</summary>
    public GradientKey[] Keys { get; init; } = [];

    /// <summary>The colours spread evenly from 0 to 1.</summary>
    public static Gradient Of(params Color[] colors) =>
        new([.. colors.Select((color, index) => (index / (float)Math.Max(1, colors.Length - 1), color))]);

    public Color Evaluate(float time)
    {
        if (Keys.Length == 0) return Color.White;
        if (time <= Keys[0].Time) return Keys[0].Color;

        for (var i = 1; i < Keys.Length; i++)
        {
            var (from, to) = (Keys[i - 1], Keys[i]);
            if (time < to.Time) return Color.Lerp(from.Color, to.Color, (time - from.Time) / (to.Time - from.Time));
        }
        return Keys[^1].Color;
    }
}
