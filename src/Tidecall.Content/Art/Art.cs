using System.Collections.Concurrent;
using SkiaSharp;

namespace Tidecall.Content;

/// <summary>
/// The SVG files of this folder as sprites, by file name. Small pictures share two atlases; big ones, and those that travel in
/// bundles, have a texture each.
/// </summary>
public static class Art
{
    private const string Folder = "Art/";

    private static readonly Lazy<Dictionary<string, ArtFile>> Files = new(() => ArtFile.FindAll().ToDictionary(file => file.Name));
    private static readonly ConcurrentDictionary<string, Lazy<Dictionary<string, Sprite>>> Sheets = new();

    public static IEnumerable<string> Names => Files.Value.Keys.Order(StringComparer.Ordinal);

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
        var texture = Cached(file.Name, [file], file.Rasterise);
        if (!file.TravelsInBundle)
            ContentWriter.Share(Folder + file.Name, texture);
        return new() { [file.Name] = file.ToSprite(texture, SKRectI.Create(file.Pixels)) };
    }

    private static Dictionary<string, Sprite> Atlas(string name)
    {
        var files = Files.Value.Values.Where(file => file.Atlas == name).OrderBy(file => file.Name, StringComparer.Ordinal).ToArray();
        var packing = new AtlasPacking([.. files.Select(file => file.Pixels)], width: 2048, padding: 4, grid: 8);
        var texture = ContentWriter.Share(Folder + name, Cached(name, files, () =>
        {
            var atlas = Pictures.Blank(packing.Size);
            Parallel.For(0, files.Length, i =>
            {
                using var bitmap = files[i].Rasterise();
                Pictures.PasteWithRim(bitmap, atlas, packing.Places[i].Location, packing.Padding);
            });
            return atlas;
        }));
        return files.Zip(packing.Places).ToDictionary(pair => pair.First.Name, pair => pair.First.ToSprite(texture, pair.Second));
    }

    private static Texture Cached(string name, ArtFile[] files, Func<SKBitmap> draw) => ContentCache.Get(
        $"{Folder}{name} {string.Concat(files.Select(file => file.Pixels))}",
        () => Pictures.ToTexture(name, draw(), hasMipmaps: true),
        ["Art/Pictures.cs", "Art/AtlasPacking.cs", .. files.Select(file => file.Source)]);
}
