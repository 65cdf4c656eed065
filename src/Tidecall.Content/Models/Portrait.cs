/*
 * Renders a figure's mesh to a sprite on the CPU. The public methods choose a framing and hand it
 * to the static Paint, which asks the cache for the picture and draws inside its callback. The
 * instance Paint projects each triangle, rasterises it into canvas and depths, adds halos where
 * wanted, and averages the samples down to pixels. An instance holds the state of one picture, so
 * it serves for a single drawing.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>Paints a figure's picture from its own mesh while content is built, in the light of the game's shader.</summary>
internal sealed class Portrait
{
    /// <summary>
    /// Each pixel is averaged from 3 by 3 samples, so the canvas is 768 samples square.
    /// </summary>
    private const int Pixels = 256, Samples = 3, Size = Pixels * Samples;

    /// <summary>
    /// Given in view space, where the viewer is towards -Z, so the light stays fixed to the camera
    /// however the figure is turned.
    /// </summary>
    private static readonly Vector3 Sun = Vector3.Normalize(V(-0.45f, 0.6f, -0.65f));
    private static readonly Vector2 AlmostFrontal = new(-18, 20);

    private readonly Vector4[] canvas = new Vector4[Size * Size];
    private readonly float[] depths = new float[Size * Size];
    private readonly Matrix4x4 view;
    private readonly float width;

    private Portrait(Vector3 target, float width, Vector2 angles, Vector3? backdrop)
    {
        this.width = width;
        // The target goes to the origin before turning, so it ends up in the centre of the
        // picture.
        view = Matrix4x4.CreateTranslation(-target) * Turn(angles);
        Array.Fill(depths, float.PositiveInfinity);
        // Row 0 is the top, 30% towards white, and the paint darkens to 0.92 at the bottom. With
        // no backdrop the loop never runs and the canvas stays transparent.
        for (var row = 0; backdrop is { } paint && row < Size; row++)
            canvas.AsSpan(row * Size, Size).Fill(new Vector4(Mix(Mix(paint, White, 0.3f), paint * 0.92f, row / (float)Size), 1));
    }

    /// <summary>The widest outline, as a share of the picture.</summary>
    private float Ink { get; init; } = 0.024f;

    private bool ShowsHalos { get; init; }

    /// <summary>Head and shoulders, without the weapon, on a square of the class's colour.</summary>
    public static Sprite Bust(SceneObject figure, Vector3 backdrop) => Paint(
        figure, () => new Portrait(V(0, 1.47f, 0), 1.36f, new Vector2(-14, 3), backdrop), Sailor.Weapon, Sailor.Charm);

    /// <summary>The whole figure on nothing.</summary>
    public static Sprite Whole(SceneObject figure)
    {
        var bounds = figure.Require<FigureRenderer>().Bounds;
        return Paint(figure, () => new Portrait(bounds.Center, bounds.Size.Length() * 0.8f, new Vector2(-35, 24), null));
    }

    /// <summary>Things on nothing, seen almost from the front and filling the picture.</summary>
    public static Sprite StillLife(SceneObject figure) => Paint(figure, () =>
    {
        var renderer = figure.Require<FigureRenderer>();
        var seen = renderer.Mesh.Vertices.Select(vertex => Vector3.Transform(Posed(renderer, vertex), Turn(AlmostFrontal))).ToList();
        var (min, max) = (seen.Aggregate(Vector3.Min), seen.Aggregate(Vector3.Max));
        // The box was measured in turned space. For a pure rotation the transpose is the inverse,
        // so this brings its middle back to world space.
        var middle = Vector3.Transform((min + max) / 2, Matrix4x4.Transpose(Turn(AlmostFrontal)));
        // The larger side fills the picture, with 3% to spare at each edge.
        return OnNothing(middle, MathF.Max(max.X - min.X, max.Y - min.Y) * 1.06f);
    });

    /// <summary>So much of a figure, seen as a still life is.</summary>
    public static Sprite Face(SceneObject figure, Vector3 middle, float width) => Paint(figure, () => OnNothing(middle, width));

    private static Portrait OnNothing(Vector3 middle, float width) =>
        new(middle, width, AlmostFrontal, null) { Ink = 0.04f, ShowsHalos = true };

    /// <summary>
    /// Mesh positions are relative to the model, so the part's pivot is taken off before its
    /// transform applies. The picture thus shows the figure's present pose.
    /// </summary>
    private static Vector3 Posed(FigureRenderer figure, Vertex vertex) =>
        figure.Parts[vertex.Part].PointToWorld(vertex.Position - figure.Mesh.Pivots[vertex.Part]);

    /// <summary>
    /// The 180 degrees bring a figure's front, +Z, round to the viewer at -Z.
    /// </summary>
    private static Matrix4x4 Turn(Vector2 angles) =>
        Matrix4x4.CreateRotationY((180 + angles.X) * Degree) * Matrix4x4.CreateRotationX(-angles.Y * Degree);

    /// <summary>
    /// The key holds the figure's name but neither framing nor omitted parts, so pictures that
    /// differ need figures with different names.
    /// </summary>
    private static Sprite Paint(SceneObject figure, Func<Portrait> frame, params string[] leftOut) =>
        ContentCache.Get($"Portrait {figure.Name}", () => frame().Paint(figure.Require<FigureRenderer>(), leftOut), "Models");

    /// <summary>
    /// A smooth step from 0 to 1 that is flat at both ends. Ramp(-0.1, 0.35, 0.125) is halfway and
    /// gives 0.5. The two limits must differ.
    /// </summary>
    private static float Ramp(float from, float to, float value)
    {
        var t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }

    /// <summary>
    /// Twice the signed area in X and Y, with depth ignored. Draw uses the sign for facing and the
    /// ratios as weights.
    /// </summary>
    private static float Cross(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private static Vector3 Shade(Vector3 paint, Vector3 normal, float gloss, float glow)
    {
        var light = Vector3.Dot(normal, Sun);
        var lit = paint * Mix(V(0.72f, 0.68f, 0.88f), V(1.06f, 1.02f, 0.95f), Ramp(-0.1f, 0.35f, light))
            + paint * 0.08f * Ramp(0.55f, 0.95f, light);
        // Measures against the direction halfway between sun and viewer. The narrow ramp gives the
        // highlight a crisp edge.
        var shine = gloss * 0.5f * Ramp(0.96f, 0.975f, Vector3.Dot(normal, Vector3.Normalize(Sun - Vector3.UnitZ)));
        return Mix(lit + new Vector3(shine), paint, glow * 3);
    }

    private Sprite Paint(FigureRenderer figure, string[] leftOut)
    {
        foreach (var triangle in figure.Mesh.Indices.Select(index => figure.Mesh.Vertices[index]).Chunk(3))
        {
            if (!leftOut.Contains(figure.Parts[triangle[0].Part].Name)) Draw(Array.ConvertAll(triangle, vertex => Project(figure, vertex)));
        }

        // Comes after every triangle, because halos are laid over the finished canvas without a
        // depth test.
        if (ShowsHalos) figure.Object.GetAllBelow<Flare>(includeInactive: true).ForEach(Shine);
        var texture = new Texture { Name = figure.Object.Name, Width = Pixels, Height = Pixels, Pixels = Averaged(), HasMipmaps = true };
        return new Sprite { Name = texture.Name, Texture = texture, Size = new Vector2(Pixels) };
    }

    private Corner Project(FigureRenderer figure, Vertex vertex)
    {
        static Vector4 Bytes(uint packed) => new Vector4(packed & 255, packed >> 8 & 255, packed >> 16 & 255, packed >> 24) / 255;

        var normal = figure.Parts[vertex.Part]
            .DirectionToWorld(V((sbyte)vertex.Normal, (sbyte)(vertex.Normal >> 8), (sbyte)(vertex.Normal >> 16)) / 127);
        var (paint, info) = (Bytes(vertex.Paint), Bytes(vertex.Info));
        var isOutline = info.W > 0;
        // Outline vertices are pushed out along the normal in proportion to the picture's width.
        // At full paint.W and an Ink of 0.024 that is about 18 samples, or 6 pixels, at any scale.
        var place = Vector3.Transform(Posed(figure, vertex) + (isOutline ? normal * paint.W * width * Ink : default), view) / width;
        // Y is flipped because rows run downwards.
        return new Corner(V((place.X + 0.5f) * Size, (0.5f - place.Y) * Size, place.Z), Vector3.TransformNormal(normal, view), paint,
            info.Y, isOutline);
    }

    private void Draw(Corner[] corners)
    {
        var (a, b, c) = (corners[0], corners[1], corners[2]);
        var area = Cross(a.Place, b.Place, c.Place);
        // Skips triangles facing away and those with no area, which also keeps the divisions below
        // from dividing by zero.
        if (area >= 0) return;

        // Clamps the box to the canvas. A triangle wholly outside ends with min above max, so its
        // loops do not run.
        var min = Vector3.Max(Vector3.Zero, Vector3.Min(a.Place, Vector3.Min(b.Place, c.Place)));
        var max = Vector3.Min(new Vector3(Size - 1), Vector3.Max(a.Place, Vector3.Max(b.Place, c.Place)));
        for (var y = (int)min.Y; y <= max.Y; y++)
        {
            for (var x = (int)min.X; x <= max.X; x++)
            {
                var pixel = V(x + 0.5f, y + 0.5f, 0);
                var (u, v) = (Cross(pixel, b.Place, c.Place) / area, Cross(a.Place, pixel, c.Place) / area);
                var w = 1 - u - v;
                var depth = a.Place.Z * u + b.Place.Z * v + c.Place.Z * w;
                // A negative weight means the sample is outside the triangle. At equal depth the
                // earlier triangle stays.
                if (u < 0 || v < 0 || w < 0 || depth >= depths[y * Size + x]) continue;

                var paint = a.Paint * u + b.Paint * v + c.Paint * w;
                // Outline and gloss come from the first corner, unblended. The paint's fourth
                // value is glow here, but was the outline's width in Project.
                var color = a.IsOutline
                    ? Mix(Hex(0x0F1B3D), paint.AsVector3(), 0.16f)
                    : Shade(paint.AsVector3(), Vector3.Normalize(a.Normal * u + b.Normal * v + c.Normal * w), a.Gloss, paint.W);
                (depths[y * Size + x], canvas[y * Size + x]) = (depth, new Vector4(Vector3.Min(color, White), 1));
            }
        }
    }

    /// <summary>Lays a light's halo over all that is there, as bright as the game's bloom makes it.</summary>
    private void Shine(Flare light)
    {
        var place = Vector3.Transform(light.Object.Position, view) / width;
        var middle = new Vector2(place.X + 0.5f, 0.5f - place.Y);
        var color = light.Color.WithAlpha(1).ToVector4();
        for (var pixel = 0; pixel < canvas.Length; pixel++)
        {
            // Distance in units of the light's size, so the halo ends at 1. At 0.5 with full
            // alpha, glow is 2.2 * 0.25 = 0.55.
            var distance = Vector2.Distance(new Vector2(pixel % Size, pixel / Size) / Size, middle) * width / light.Size;
            var glow = light.Color.A * 2.2f * MathF.Pow(MathF.Max(0, 1 - distance), 2);
            // Half blends and half adds. Both raise alpha too, so a halo shows on a transparent
            // ground.
            canvas[pixel] = Vector4.Min(Vector4.Lerp(canvas[pixel], color, glow / 2) + color * glow / 2, Vector4.One);
        }
    }

    private byte[] Averaged()
    {
        var bytes = new byte[Pixels * Pixels * 4];
        for (var pixel = 0; pixel < Pixels * Pixels; pixel++)
        {
            var sum = Vector4.Zero;
            for (var sample = 0; sample < Samples * Samples; sample++)
                sum += canvas[(pixel / Pixels * Samples + sample / Samples) * Size + pixel % Pixels * Samples + sample % Samples];
            // Dividing by the summed alpha keeps empty samples from darkening edges. With three of
            // nine opaque, the colour is the average of those three and alpha is a third. The
            // floor of 1 avoids dividing by zero.
            var color = Color.From(sum / MathF.Max(1, sum.W)).WithAlpha(sum.W / (Samples * Samples));
            BitConverter.TryWriteBytes(bytes.AsSpan(pixel * 4), color.Pack());
        }
        return bytes;
    }

    /// <summary>
    /// Place holds sample coordinates in X and Y and depth in Z, and Normal is in view space.
    /// </summary>
    private readonly record struct Corner(Vector3 Place, Vector3 Normal, Vector4 Paint, float Gloss, bool IsOutline);
}
