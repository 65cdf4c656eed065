/*
 * Checks the packed artwork as data, without opening a window: lookup by name, the geometry of all
 * sprites, and the points stored with a map. A sprite's Uv holds two opposite corners of its place
 * within its texture.
 */
namespace Tidecall.Desktop.Tests;

public sealed class ArtTests
{
    [Fact]
    public void An_unknown_picture_is_refused_by_name() =>
        Assert.Contains("'icon-kraken'", Assert.Throws<KeyNotFoundException>(() => Art.Sprite("icon-kraken")).Message);

    [Fact]
    public void Every_border_fits_into_its_picture_and_no_two_pictures_overlap()
    {
        var sprites = Art.Names.Select(Art.Sprite).ToList();

        // Left and right borders together may not exceed the width, nor the lower and upper ones
        // the height.
        Assert.DoesNotContain(sprites, s => s.Border.X + s.Border.Z > s.Size.X || s.Border.Y + s.Border.W > s.Size.Y);
        // Only sprites on the same texture can collide; the same coordinates on another texture
        // are no overlap.
        Assert.DoesNotContain(sprites, a => sprites.Any(b => a != b && a.Texture == b.Texture && Place(a).Overlaps(Place(b))));
        Assert.DoesNotContain(sprites, sprite => Math.Max(sprite.Texture.Width, sprite.Texture.Height) > 4096);

        static Rect Place(Sprite sprite) => Rect.Between(new Vector2(sprite.Uv.X, sprite.Uv.Y), new Vector2(sprite.Uv.Z, sprite.Uv.W));
    }

    [Fact]
    public void A_map_gives_its_route() =>
        Assert.Equal([new Vector2(430, 1322), new Vector2(410, 1310)], Art.Points("map-lullaby-bay", "route")[..2]);
}
