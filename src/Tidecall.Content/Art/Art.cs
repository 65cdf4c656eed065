using System.Collections.Concurrent;
using SkiaSharp;

namespace Tidecall.Content;

/// <summary>
/// The SVG files of this folder as sprites, by file name. Small pictures share two atlases; big ones, and those that travel in
/// bundles, have a texture each.
/// </summary>
public static class Art
{
    private static readonly Lazy<Dictionary<string, ArtFile>> Files = new(() => ArtFile.FindAll().ToDictionary(file => file.Name));
    private static readonly ConcurrentDictionary<string, Lazy<Dictionary<string, Sprite>>> Sheets = new();

    public static IEnumerable<string> Names => Files.Value.Keys.Order(StringComparer.Ordinal);

    /// <summary>The textures that many screens draw from.</summary>
    public static IEnumerable<Texture> Atlases => Files.Value.Values.Where(file => file.Atlas is not null).DistinctBy(file => file.Atlas)
        .Select(file => Sprite(file.Name).Texture);

    public static bool Has(string name) => Files.Value.ContainsKey(name);

    /// <summary>The same sprite at every call. An unknown name fails the build.</summary>
    public static Sprite Sprite(string name)
    {
        var file = Find(name);
        return Sheets.GetOrAdd(file.Atlas ?? name, sheet => new(() => file.Atlas is null ? Single(file) : Atlas(sheet))).Value[name];
    }

    /// <summary>The corners of a picture's path with this id, in canvas units from the picture's upper left, y down.</summary>
    public static Vector2[] Points(string name, string pathId) => Find(name).Points(pathId);

    private static ArtFile Find(string name) =>
        Files.Value.GetValueOrDefault(name) ?? throw new KeyNotFoundException($"There is no picture '{name}' in the folder Art.");

    private static Dictionary<string, Sprite> Single(ArtFile file)
    {
        var png = ContentCache.Get(file.Name, file.Fingerprint, () =>
        {
            using var bitmap = file.Rasterise();
            return Pictures.Encode(bitmap);
        });
        var texture = new Texture { Name = file.Name, Width = file.Pixels.Width, Height = file.Pixels.Height, Png = png, HasMipmaps = true };
        return new() { [file.Name] = file.ToSprite(texture, SKRectI.Create(file.Pixels)) };
    }

    private static Dictionary<string, Sprite> Atlas(string name)
    {
        var files = Files.Value.Values.Where(file => file.Atlas == name).OrderBy(file => file.Name, StringComparer.Ordinal).ToArray();
        var packing = new AtlasPacking([.. files.Select(file => file.Pixels)], width: 2048, padding: 4, grid: 8);
        var png = ContentCache.Get(name, string.Concat(files.Select(file => file.Fingerprint)), () =>
        {
            using var atlas = Pictures.Blank(packing.Size);
            Parallel.For(0, files.Length, i =>
            {
                using var bitmap = files[i].Rasterise();
                Pictures.PasteWithRim(bitmap, atlas, packing.Places[i].Location, packing.Padding);
            });
            return Pictures.Encode(atlas);
        });
        var texture = new Texture { Name = name, Width = packing.Size.Width, Height = packing.Size.Height, Png = png, HasMipmaps = true };
        return files.Zip(packing.Places).ToDictionary(pair => pair.First.Name, pair => pair.First.ToSprite(texture, pair.Second));
    }
}
