/*
 * Paints small scenes in a real window and checks the pixels, either against a drawing made with
 * Skia or at single points. Put places a component on a black canvas, above what was placed
 * before; Look runs the frames, insists that no problem was reported, and paints a snapshot.
 * Screen and canvas are both 400 units wide, so one unit is one pixel. Positions count from the
 * lower left corner, whereas Skia counts from the top. Some tests also watch draw calls, texture
 * counts or allocations.
 */
using System.Reflection;
using SkiaSharp;
using Svg.Skia;

namespace Tidecall.Desktop.Tests;

[Collection(nameof(OnScreen))]
public sealed class PictureTests : IDisposable
{
    private const int Side = 400;

    private readonly GameWindow window = new("Test");
    private readonly TestHost host = new();
    private readonly Painter painter;
    private readonly UiRect canvas;

    public PictureTests()
    {
        Device.Current.ScreenSize = new Vector2(Side);
        painter = new Painter();
        canvas = host.Add(new UiRect { new Canvas { ReferenceSize = new Vector2(Side) } });
        // Everything else is placed on this black ground, so an untouched pixel reads as 0.
        Put(new Image { Color = Color.Black }, 0, 0, Side, Side);
    }

    public void Dispose()
    {
        host.Dispose();
        painter.Dispose();
        window.Dispose();
    }

    [Theory]
    [InlineData("Kit/icon-settings", 146)]
    [InlineData("Kit/icon-goals", 44)]
    [InlineData("Kit/glow", 300)]
    [InlineData("Pictures/emblem-harpooner", 128)]
    [InlineData("Pictures/idle-catch", 300)]
    public void A_sprite_looks_like_its_drawing(string file, int size)
    {
        var sprite = Art.Sprite(Path.GetFileName(file));
        // Side - size moves the sprite to the top left corner, where Skia's drawing begins.
        Put(new Image { Sprite = sprite }, 0, Side - size, size, size);

        Look().LooksLike(sprite.Name, 0.05f, skia =>
        {
            using var svg = new SKSvg();
            skia.Scale(size / sprite.Size.X);
            skia.DrawPicture(svg.Load(Path.Combine(ContentCache.SourceFolder, "Art", file + ".svg")));
        });
    }

    [Theory]
    [InlineData("Harbour 1284 Щука", 14, 0)]
    [InlineData("Harbour Щука", 42, 4)]
    [InlineData("Жg", 200, 20)]
    public void Text_is_as_sharp_as_its_outlines_at_every_size(string text, float size, float outline)
    {
        var look = new TextLook { Outline = outline, OutlineColor = Color.Red };
        // The label also supplies the letter positions for the comparison below, so the test
        // judges the shapes of the letters and not their layout.
        var label = Put(new Label { Text = text, Font = Fonts.Bold, FontSize = size, Look = look }, 0, 0, Side, Side);
        var folder = typeof(Fonts).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(entry => entry.Key == "FontFolder");

        Look().LooksLike($"text-{size}", 0.05f, skia =>
        {
            using var typeface = SKTypeface.FromFile(Path.Combine(folder.Value!, "OpenSans-Bold.ttf"));
            using var font = new SKFont(typeface, size) { Hinting = SKFontHinting.None };
            using var fill = new SKPaint { Color = SKColors.White, IsAntialias = true };
            using var stroke = new SKPaint { Color = SKColors.Red, IsAntialias = true, IsStroke = true, StrokeJoin = SKStrokeJoin.Round };
            // A stroke lies half inside the letter, where the fill covers it. An outline of 4
            // therefore needs a stroke of 8.
            stroke.StrokeWidth = 2 * outline;
            // All strokes come before all fills, so that the outline of one letter can't cover the
            // body of its neighbour.
            foreach (var paint in outline > 0 ? [stroke, fill] : new[] { fill })
            {
                foreach (var piece in label.Arrange().Pieces)
                {
                    // Letter positions count from the centre with y upwards: (-100, 20) becomes
                    // (100, 180) in Skia.
                    var pen = new SKPoint(Side / 2 + piece.Position.X, Side / 2 - piece.Position.Y);
                    skia.DrawPath(font.GetTextPath($"{piece.Letter}", pen), paint);
                }
            }
        });
    }

    [Fact]
    public void Alpha_light_grey_and_masks_give_their_colours()
    {
        Put(new Image { Color = Color.Blue }, 0, 0, Side, 100);
        Put(new Image { Color = Color.Red.WithAlpha(0.5f) }, 0, 0, 100, 100);
        Put(new Image { Color = Color.Red, IsAdditive = true }, 100, 0, 100, 100);
        Put(new Image { Color = Color.Green, Grey = 1 }, 200, 0, 100, 100);
        // A radius of 50 on a square of 100 makes the mask a circle around (150, 250), and the
        // white image inside reaches beyond it.
        Put(new RectMask { CornerRadius = 50 }, 100, 200, 100, 100).Object.Add(new UiRect { new Image() }.Stretch(-50));

        var picture = Look();
        (int X, int Y, uint Rgb)[] probes =
        [
            (50, 50, 0x80007F), (150, 50, 0xFF00FF), (250, 50, 0x969696),
            (150, 250, 0xFFFFFF), (102, 250, 0xFFFFFF), (98, 250, 0), (105, 205, 0),
        ];
        Assert.All(probes, probe => picture.Shows(probe.X, probe.Y, probe.Rgb));
    }

    [Fact]
    public void Saving_draws_keeps_what_lies_over_what()
    {
        Put(new Label { Text = "I", Font = Fonts.ExtraBold, FontSize = 300 }, 0, 0, Side, Side);
        // Doesn't touch the letter, unlike the red bar, which must stay on top of it however the
        // draws are combined.
        Put(new Image { Color = Color.Blue }, 0, 0, 50, 50);
        Put(new Image { Color = Color.Red }, 150, 200, 100, 30);
        var cover = Put(new Image { Color = Color.Green.WithAlpha(0) }, 0, 0, Side, Side);

        Look().Shows(200, 215, 0xFF0000);
        Look().Shows(200, 180, 0xFFFFFF);
        cover.Alpha = 0.5f;
        Look().Shows(200, 180, 0x7FFF7F);
        cover.Alpha = 1;
        Look().Shows(200, 180, 0x00FF00);
        // The cover is now opaque and fills the screen, so nothing below it needs a draw.
        Assert.Equal(1, painter.Interface.DrawCalls);
    }

    [Fact]
    public void The_last_frame_is_what_was_shown_whatever_has_changed_since()
    {
        var old = Put(new Image { Color = Color.Red }, 0, 300, 100, 100);
        Look();
        // Changed but not painted, so the last frame must still show red.
        old.Color = Color.Green;
        var texture = ScreenCapture.Current.TakeLastFrame();
        Put(new RawImage { Texture = texture }, 0, 0, Side, Side);

        Look().Shows(50, 350, 0xFF0000);
        Look().Shows(50, 50, 0);
        Assert.Same(texture, ScreenCapture.Current.TakeLastFrame());

        // A new screen size calls for a new capture, and the count afterwards shows that the old
        // texture isn't kept beside it.
        Device.Current.ScreenSize = new Vector2(200);
        Assert.Equal(200, ScreenCapture.Current.TakeLastFrame().Width);
        Assert.Equal(1, painter.Textures.Count);
    }

    [Fact]
    public void Pictures_that_are_read_get_uploaded_before_their_first_draw_unless_they_are_released()
    {
        using var warmUp = new WarmUp(painter);
        using var bitmap = new SKBitmap(8, 8);
        bitmap.Erase(SKColors.Red);
        var file = ContentFile.Write(new Texture { Width = 8, Height = 8, Png = bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray() });
        ((Texture)ContentFile.Read(file)).Release();
        // The first copy was released before its upload, so there must be nothing to upload.
        Assert.False(painter.Textures.UploadPrepared());

        var texture = (Texture)ContentFile.Read(file);
        // The picture is prepared in real time, not in game time, hence the wait with a limit of
        // ten seconds.
        host.RunInRealTimeUntil(painter.Textures.UploadPrepared, seconds: 10);
        Put(new RawImage { Texture = texture }, 0, 0, Side, Side);
        Look().Shows(50, 50, 0xFF0000);

        texture.Release();
        Assert.Equal(0, painter.Textures.Count);
    }

    [Fact]
    public void A_large_picture_comes_as_fine_as_it_is_shown_and_no_finer()
    {
        const int Large = 2 * Side;
        using var bitmap = new SKBitmap(Large, Large);
        for (var y = 0; y < Large; y++)
        {
            // Stripes one pixel wide survive only at full size; at half size red and blue would
            // blend.
            for (var x = 0; x < Large; x++)
                bitmap.SetPixel(x, y, x % 2 == 0 ? SKColors.Red : SKColors.Blue);
        }

        var png = bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        var texture = new Texture { Width = Large, Height = Large, HasMipmaps = true, Png = png };
        var picture = Put(new RawImage { Texture = texture }, 0, 0, Side / 4, Side / 4);
        Look();
        // Two halvings of 800 leave 200 pixels, enough for a picture shown at 100. At 360 the 200
        // would be too coarse, so only one level may be missing and 400 are held.
        Assert.Equal(2, painter.Textures.Get(texture).MissingLevels);

        picture.UiRect.SizeDelta = new Vector2(0.45f * Large);
        Look();
        Assert.Equal(1, painter.Textures.Get(texture).MissingLevels);

        // The next paint then goes ahead without the finer picture, which has to arrive through
        // UploadPrepared.
        painter.Textures.WaitsForWorkers = false;
        picture.UiRect.SizeDelta = new Vector2(Large);
        Look();
        host.RunInRealTimeUntil(painter.Textures.UploadPrepared, seconds: 10);

        Look().Shows(100, 200, 0xFF0000);
        Look().Shows(101, 200, 0x0000FF);
    }

    [Fact]
    public void More_quads_than_one_buffer_holds_are_all_drawn()
    {
        var many = new string('.', 20_000);
        Put(new Label { Text = many, Font = Fonts.Bold, FontSize = 2 }, 0, 300, Side, 100);
        // Comes after the 20,000 dots, so it would be missing if drawing ended with the first full
        // buffer.
        Put(new Label { Text = "I", Font = Fonts.Bold, FontSize = 300 }, 0, 0, Side, Side);

        Look().Shows(200, 200, 0xFFFFFF);
    }

    [Fact]
    public void A_whole_hud_takes_few_draws_and_no_memory()
    {
        host.Add(new UiRect { new Canvas(), HudSampleScene.Build() });
        var amount = Scenes.Find<Label>()!;
        // Warms up everything the measured frames need: 1000 to 1009 already show all ten digits,
        // so 2000 to 2009 bring no new letter.
        Frames(1000);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(2000);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // The lower bound guards against a display that costs little because hardly any of it is
        // drawn.
        Assert.InRange(painter.Interface.DrawCalls, 10, 48);

        void Frames(int firstNumber)
        {
            for (var i = 0; i < 10; i++)
            {
                amount.SetNumber(firstNumber + i, "N0");
                host.Frames();
                painter.Paint();
            }
        }
    }

    private T Put<T>(T component, float x, float y, float width, float height)
        where T : Component
    {
        // Both anchors sit in the lower left corner, which turns the offsets into plain pixel
        // positions.
        var rect = new UiRect { AnchorMin = default, AnchorMax = default };
        rect.SetOffsets(new Vector2(x, y), new Vector2(x + width, y + height));
        rect.Add(component);
        canvas.Add(rect);
        return component;
    }

    private Snapshot Look()
    {
        host.Frames();
        Assert.Empty(host.Problems);
        return new Snapshot(painter.Paint());
    }
}
