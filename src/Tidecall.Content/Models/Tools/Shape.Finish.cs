namespace Tidecall.Content;

public sealed partial class Shape
{
    public Shape Paint(Vector3 paint) => Paint(_ => paint);

    /// <summary>A gradient from the lowest point to the highest.</summary>
    public Shape Paint(Vector3 low, Vector3 high)
    {
        var bounds = Bounds;
        return Paint(point => Vector3.Lerp(low, high, (point.Y - bounds.Min.Y) / MathF.Max(1e-4f, bounds.Size.Y)));
    }

    public Shape Paint(Func<Vector3, Vector3> byPlace) => Finish(corner => corner with { Paint = byPlace(Points[corner.Point]) });

    /// <summary>The house gradient of a colour: darker and cooler below, lighter and warmer above.</summary>
    public Shape Tone(Vector3 paint) => Paint(paint * new Vector3(0.80f, 0.78f, 0.88f), paint * new Vector3(1.08f, 1.06f, 1));

    /// <summary>One colour for each face, by its middle and its normal: stripes, planks, snow on top.</summary>
    public Shape PaintFaces(Func<Vector3, Vector3, Vector3> byMiddleAndNormal)
    {
        var paints = Triangles().GroupBy(first => Corners[first].Face).ToDictionary(face => face.Key, face => byMiddleAndNormal(
            face.Select(MiddleAt).Aggregate(Vector3.Add) / face.Count(),
            Vector3.Normalize(face.Select(AreaAt).Aggregate(new Vector3(0, 1e-9f, 0), Vector3.Add))));
        return Finish(corner => corner with { Paint = paints[corner.Face] });
    }

    public Shape Glow(float strength) => Finish(corner => corner with { Glow = strength });

    /// <summary>How far an unlit mesh has faded at each place: 0 not at all, 1 wholly.</summary>
    public Shape Fade(Func<Vector3, float> byPlace) =>
        Finish(corner => corner with { Fade = Math.Clamp(byPlace(Points[corner.Point]), 0, 1) });

    public Shape Smooth(float crease = 180)
    {
        Crease = crease;
        return this;
    }

    public Shape Flat() => Smooth(0);

    /// <summary>The outline's width: 0 none, 1 the usual, 2 the most.</summary>
    public Shape Ink(float width)
    {
        OutlineWidth = width;
        return this;
    }

    public Shape Wet(float gloss)
    {
        Gloss = gloss;
        return this;
    }

    public Shape Lit(float shade)
    {
        Shade = shade;
        return this;
    }

    public Shape Windy(float sway)
    {
        Sway = sway;
        return this;
    }

    private Shape Finish(Func<Corner, Corner> change)
    {
        for (var i = 0; i < Corners.Count; i++) Corners[i] = change(Corners[i]);
        return this;
    }
}
