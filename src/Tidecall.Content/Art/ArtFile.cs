/*
 * Finds the SVG files under the Art folder and turns each into one picture, or three for a wide
 * file. The constructor settles name, pixel size and storage from ArtRules; pieces of one file
 * share its path and differ in name, start and size. Rasterise draws a piece's own strip, and once
 * that has a place in a texture, ToSprite describes it in canvas units. Art drives these steps and
 * caches the textures.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Tidecall.Content;

/// <summary>One SVG file, or a piece of a wide one.</summary>
internal sealed class ArtFile
{
    private const float UprightWidth = 1080;

    private readonly string path;
    private readonly float start;
    private readonly Vector2 size;

    private ArtFile(string path, string piece, float start, Vector2 size)
    {
        (this.path, this.start, this.size) = (path, start, size);
        // The name comes first because the bundle and density rules match against it, with the
        // suffix of a side piece included.
        Name = Path.GetFileNameWithoutExtension(path) + piece;
        var isKit = Path.GetFileName(Path.GetDirectoryName(path)) == "Kit";
        TravelsInBundle = !isKit && ArtRules.TravelsInBundle(Name);
        // A picture for a bundle gets no atlas, however small it is; null means a texture of its
        // own.
        Atlas = TravelsInBundle ? null : ArtRules.Atlas(isKit, size);
        var pixels = Vector2.Round(size * (piece.Length > 0 ? ArtRules.PixelsPerUnitOfSides : ArtRules.PixelsPerUnit(Name, size)));
        Pixels = new SKSizeI((int)pixels.X, (int)pixels.Y);
    }

    public string Name { get; }

    public string? Atlas { get; }

    public SKSizeI Pixels { get; }

    public bool TravelsInBundle { get; }

    public string Source => Path.GetRelativePath(ContentCache.SourceFolder, path);

    public static IEnumerable<ArtFile> FindAll() =>
        Directory.EnumerateFiles(Path.Combine(ContentCache.SourceFolder, "Art"), "*.svg", SearchOption.AllDirectories)
            .SelectMany(Read);

    public SKBitmap Rasterise()
    {
        using var svg = new SKSvg();
        var picture = svg.Load(path) ?? throw new InvalidDataException($"The picture '{Name}' can't be read.");
        var bitmap = Pictures.Blank(Pixels);
        using var canvas = new SKCanvas(bitmap);
        // Pixels are rounded, so the scale is worked out again for each axis to fill the bitmap to
        // its edges. The shift below applies to the picture before this scale and is thus in
        // canvas units.
        canvas.Scale(Pixels.Width / size.X, Pixels.Height / size.Y);
        canvas.Translate(-start, 0);
        canvas.DrawPicture(picture);
        return bitmap;
    }

    /// <summary>
    /// Uv depends on the texture's real size, which may be that of an atlas, while Size stays in
    /// canvas units, so a finer drawing doesn't change the layout.
    /// </summary>
    public Sprite ToSprite(Texture texture, SKRectI place) => new()
    {
        Name = Name,
        Texture = texture,
        Uv = Pictures.Uv(place, new SKSizeI(texture.Width, texture.Height)),
        Size = size,
        Border = ArtRules.Border(Name),
        Margin = ArtRules.Margin(Name),
    };

    /// <summary>
    /// The first element with the id counts. Its points are taken straight from the path data, so a
    /// curve would add its control points to the corners.
    /// </summary>
    public Vector2[] Points(string pathId)
    {
        var element = XDocument.Load(path).Descendants().FirstOrDefault(element => (string?)element.Attribute("id") == pathId)
            ?? throw new KeyNotFoundException($"The picture '{Name}' has no path '{pathId}'.");
        using var line = SKPath.ParseSvgPathData((string?)element.Attribute("d"));
        return [.. line.Points.Select(point => new Vector2(point.X, point.Y))];
    }

    /// <summary>Of a backdrop for wide windows, an upright one shows only the middle, so that is a picture of its own.</summary>
    private static ArtFile[] Read(string path)
    {
        using var reader = XmlReader.Create(path);
        reader.MoveToContent();
        // Reads no further than the root element, which must give both sizes as plain numbers: a
        // missing one or a unit such as px makes the parsing throw.
        var (width, height) = (Number(reader["width"]!), Number(reader["height"]!));
        if (width < 2 * UprightWidth)
            return [new ArtFile(path, "", 0, new Vector2(width, height))];

        // A width of 2400 leaves sides of 660, so the pieces start at 0, 660 and 1740. Files
        // narrower than 2160 stay whole.
        var side = (width - UprightWidth) / 2;
        return
        [
            new ArtFile(path, "-left", 0, new Vector2(side, height)),
            new ArtFile(path, "", side, new Vector2(UprightWidth, height)),
            new ArtFile(path, "-right", side + UprightWidth, new Vector2(side, height)),
        ];
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
