using Tidecall.Game.UI;

namespace Tidecall.Content.UI;

public enum Surface { Sail, Navy, Gold }

public static partial class Kit
{
    /// <summary>
    /// A picture by its file's name: sliced if it has a border, else in its own proportions. Null leaves it to the screen's code.
    /// </summary>
    public static Image Picture(this UiRect parent, string? sprite, Place place = default) =>
        parent.Area(sprite ?? "Picture", place).Add(ImageOf(sprite));

    /// <summary>A plain colour.</summary>
    public static Image Tint(this UiRect parent, Color color, Place place = default) =>
        parent.Area("Tint", place).Add(new Image { Color = color });

    /// <summary>A picture that repeats: the rail, the awning, a rope.</summary>
    public static Image Tiles(this UiRect parent, string sprite, Place place = default) =>
        parent.Area(sprite, place).Add(new Image { Sprite = Art.Sprite(sprite), Mode = ImageMode.Tiled });

    /// <summary>
    /// Covers its parent, behind all that is there, and stops taps. An upright window shows the middle of the drawing, a wide one also
    /// its sides; only one that is wider than 21:9 enlarges it.
    /// </summary>
    public static void Backdrop(this UiRect parent, string picture)
    {
        // Masked, or it would trail over the neighbouring page while the two slide.
        var frame = parent.Area("Backdrop");
        frame.SetAsFirstSibling();
        frame.Add(new RectMask());
        var (left, middle, right) = (Art.Sprite($"{picture}-left"), Art.Sprite(picture), Art.Sprite($"{picture}-right"));
        var width = left.Size.X + middle.Size.X + right.Size.X;
        var drawing = frame.Area(picture, WholeScreen.Middle);
        drawing.Add(new AspectFitter { Mode = AspectMode.Cover, Ratio = width / middle.Size.Y });

        // The sides reach a little under the middle, or seams would show.
        Put(left, 0, overlap: -2);
        Put(right, left.Size.X + middle.Size.X, overlap: -2);
        Put(middle, left.Size.X, overlap: 0);

        void Put(Sprite sprite, float start, float overlap)
        {
            var piece = drawing.Area(sprite.Name).Inset(new Padding(overlap, 0));
            (piece.AnchorMin, piece.AnchorMax) = (new Vector2(start / width, 0), new Vector2((start + sprite.Size.X) / width, 1));
            piece.Add(new Image { Sprite = sprite, TakesTaps = true });
        }
    }

    /// <summary>Sailcloth or navy lacquer in a brass rim. It stops taps.</summary>
    public static UiRect Panel(this UiRect parent, Place place = default, Surface surface = Surface.Sail) =>
        parent.Area("Panel", place).Faced($"panel-{NameOf(surface)}", takesTaps: true);

    /// <summary>Dark glass over the scene.</summary>
    public static UiRect HudPanel(this UiRect parent, Place place = default) => parent.Area("Panel", place).Faced("panel-hud");

    /// <summary>A row or tile on a panel; gold is featured.</summary>
    public static UiRect Card(this UiRect parent, Place place = default, Surface surface = Surface.Sail) =>
        parent.Area("Card", place).Faced($"card-{NameOf(surface)}");

    /// <summary>A sunk area of a panel.</summary>
    public static UiRect Well(this UiRect parent, Place place = default, Surface surface = Surface.Sail) =>
        parent.Area("Well", place).Faced($"well-{NameOf(surface)}");

    /// <summary>A small navy sign in a brass rim, with a row in it.</summary>
    public static UiRect Plaque(this UiRect parent, Place place) =>
        parent.Area("Plaque", place).Faced("plaque").AsRow(spacing: 10, padding: new Padding(22, 0, 22, 4));

    /// <summary>Gives a rectangle a picture as its own ground.</summary>
    public static UiRect Faced(this UiRect rect, string sprite, bool takesTaps = false)
    {
        rect.Add(ImageOf(sprite)).TakesTaps = takesTaps;
        return rect;
    }

    /// <summary>The thin line between two rows of a card.</summary>
    public static Image Divider(this UiRect parent, Place place) => parent.Tint(Palette.Seam.WithAlpha(0.55f), place).Named("Divider");

    /// <summary>A ribbon, 136 high as drawn, with its title. An empty title is the screen's code to set.</summary>
    public static Label Ribbon(this UiRect parent, string title, Place place, string sprite = "ribbon-teal")
    {
        var ribbon = parent.Area("Ribbon", place).Faced(sprite, takesTaps: true);
        var scale = place.Height / Art.Sprite(sprite).Size.Y;
        var label = ribbon.Text(title, TextRole.Title.Sized(52 * scale));
        label.UiRect.Inset(new Padding(92 * scale, 0, 92 * scale, 26 * scale));
        return label;
    }

    /// <summary>A currency's amount, with its icon over the left end.</summary>
    public static IconLabel Capsule(this UiRect parent, string icon, Place place)
    {
        var capsule = parent.Area("Capsule", place).Faced("capsule");
        var box = capsule.Box();
        var amount = capsule.Label(TextRole.Number.Right);
        amount.UiRect.Inset(new Padding(76, 0, 26, 4));
        return new IconLabel(capsule, capsule.Picture(icon, Around(box.X + 32, box.MiddleY, 84).Left), amount);
    }

    /// <summary>A progress bar; set the fill amount of what it returns. The fills: teal, gold, exp, health, enemy, energy.</summary>
    public static Image Bar(this UiRect parent, Place place, string fill = "teal") =>
        BarOf(parent.Area("Bar", place).Faced("bar-frame"), $"bar-fill-{fill}", place.Height / 6);

    /// <summary>The bar over a fighter, 24 high. The fills: health, enemy, energy, gold.</summary>
    public static Image MiniBar(this UiRect parent, Place place, string fill = "health") =>
        BarOf(parent.Area("Bar", place).Faced("bar-mini"), $"bar-mini-{fill}", place.Height / 6);

    /// <summary>The text in the middle of a bar.</summary>
    public static Label BarLabel(this Image bar) => ((UiRect)bar.Object.Parent!).Label(TextRole.Caption.Amount.Sized(26));

    /// <summary>An item's frame with its picture, and its level or amount in the lower right.</summary>
    public static SlotParts Slot(this UiRect parent, Place place = default, string frame = "slot-common", string? picture = null)
    {
        var slot = parent.Area("Slot", place).Faced(frame);
        var box = slot.Box();
        var item = slot.Picture(picture);
        (item.UiRect.AnchorMin, item.UiRect.AnchorMax) = (new Vector2(0.09f, 0.11f), new Vector2(0.91f, 0.93f));
        var amount = slot.Label(TextRole.Number.Right.Sized(Math.Max(box.Width * 0.18f, 22)));
        (amount.UiRect.AnchorMin, amount.UiRect.AnchorMax) = (new Vector2(0.1f, 0.1f), new Vector2(0.9f, 0.36f));
        return new SlotParts(slot, slot.Require<Image>(), item, amount);
    }

    /// <summary>A picture seen through a porthole, cut round. The place is the square around the ring.</summary>
    public static Image Portrait(this UiRect parent, Place place, string? picture = null, string ring = "porthole")
    {
        var porthole = parent.Area("Portrait", place);
        porthole.Ring(ring);
        var glass = porthole.Area("Glass").Inset(porthole.Box().Width * 0.13f);
        glass.Add(new RectMask { CornerRadius = ScreenWidth });
        return glass.Picture(picture);
    }

    /// <summary>Fills a square with a porthole's ring; the picture's shadow hangs out below.</summary>
    public static Image Ring(this UiRect square, string sprite = "porthole")
    {
        var ring = square.Picture(sprite);
        ring.UiRect.AnchorMin = new Vector2(0, 1 - ring.Sprite!.Size.Y / ring.Sprite.Size.X);
        return ring;
    }

    /// <summary>The shield with a level on it.</summary>
    public static Label LevelBadge(this UiRect parent, Place place)
    {
        var label = parent.Area("Level", place).Faced("badge-level").Label(TextRole.Number.Sized(place.Width * 0.44f));
        label.UiRect.Inset(new Padding(8, 0, 8, place.Height * 0.1f));
        return label;
    }

    /// <summary>The slowly turning light behind a reward.</summary>
    public static Image Rays(this UiRect parent, Place place)
    {
        var rays = parent.Picture("rays", place);
        rays.Object.Add(new Pulse { LowAlpha = 1, DegreesPerSecond = 12 });
        return rays;
    }

    private static Image ImageOf(string? name)
    {
        var sprite = name == null ? null : Art.Sprite(name);
        var isSliced = sprite != null && sprite.Border != Vector4.Zero;
        return new Image { Sprite = sprite, Mode = isSliced ? ImageMode.Sliced : ImageMode.Simple, KeepsAspect = !isSliced };
    }

    private static Image BarOf(UiRect frame, string sprite, float rim)
    {
        var fill = frame.Picture(sprite).Named("Fill");
        fill.UiRect.Inset(rim);
        fill.Fill = ImageFill.Bar;
        return fill;
    }

    private static string NameOf(Enum value) => value.ToString().ToLowerInvariant();
}

public sealed record SlotParts(UiRect Root, Image Frame, Image Picture, Label Amount);
