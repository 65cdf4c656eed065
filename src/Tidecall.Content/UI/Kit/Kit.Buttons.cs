using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Content.UI;

/// <summary>Gold is the one main action, teal the second; coral is danger or leaving, blue navigation, sailcloth a quiet way out.</summary>
public enum Tone { Gold, Teal, Coral, Blue, Sail, Inactive }

public static partial class Kit
{
    private const float SmallestTarget = 80, HighestSmallButton = 104;

    /// <summary>
    /// A button in the kit's look; up to 104 high it is a small one. An empty text is the screen's code to set, through
    /// <see cref="Caption"/>; null leaves only the icon.
    /// </summary>
    public static UberUiComponent Button(
        this UiRect parent, string? text, Tone tone, Place place, string? icon = null, float textSize = 0) =>
        Universal(parent.Pressable(text is null or "" ? icon ?? "Button" : text, place), Dress(text, tone, icon, textSize));

    /// <summary>The same without id and modules: for whatever lives outside the main scene.</summary>
    public static PressReleaseButton PlainButton(
        this UiRect parent, string? text, Tone tone, Place place, string? icon = null, float textSize = 0) =>
        Plain(parent.Pressable(text is null or "" ? icon ?? "Button" : text, place), Dress(text, tone, icon, textSize));

    /// <summary>
    /// A round button in a brass ring, with a fixed caption below if one is given. The place is the square around the ring.
    /// </summary>
    public static UberUiComponent Porthole(
        this UiRect parent, string icon, Place place, string? caption = null, string ring = "porthole") =>
        Universal(parent.Pressable(caption ?? icon, place), DressPorthole(icon, caption, ring));

    public static PressReleaseButton PlainPorthole(this UiRect parent, string icon, Place place, string? caption = null) =>
        Plain(parent.Pressable(caption ?? icon, place), DressPorthole(icon, caption, "porthole"));

    /// <summary>A bare icon that can be tapped.</summary>
    public static UberUiComponent IconButton(this UiRect parent, string icon, Place place) =>
        Universal(parent.Pressable(icon, place), (root, inactive) =>
        {
            var picture = root.Picture(icon);
            return new ButtonLook { Content = picture.UiRect, Icon = picture, PressedScale = 0.88f, InactiveState = inactive };
        });

    /// <summary>Makes a card, a slot or an empty area a button. It gives a little under the finger.</summary>
    public static UberUiComponent Tappable(this UiRect rect, float pressedScale = 0.96f) => Universal(
        TakePresses(rect), (root, inactive) => new ButtonLook { Content = root, PressedScale = pressedScale, InactiveState = inactive });

    /// <summary>Fills a rectangle with the mere look of a button: for a <see cref="Tappable"/> that has a look for each state.</summary>
    public static UiRect ButtonFace(this UiRect parent, string text, Tone tone)
    {
        var isSmall = parent.Box().Height <= HighestSmallButton;
        var face = parent.Area(text).Faced(Skin(tone, isSmall).Normal.Name);
        face.Text(text, Lettering(tone, isSmall, isSmall ? 29 : 42)).UiRect.Inset(new Padding(16, 0, 16, isSmall ? 8 : 12));
        return face;
    }

    /// <summary>The label of a button of the kit.</summary>
    public static Label Caption(this Component button) => button.Object.Require<ButtonLook>().Caption!;

    public static Image Icon(this Component button) => button.Object.Require<ButtonLook>().Icon!;

    /// <summary>The row that sinks when a button is pressed; add a price to it, say.</summary>
    public static UiRect Content(this Component button) => button.Object.Require<ButtonLook>().Content;

    /// <summary>The name under which tutorials find it.</summary>
    public static UberUiComponent WithId(this UberUiComponent button, UiElementId id)
    {
        button.ElementId = id;
        return button;
    }

    /// <summary>A fixed English text that every tap shows beside it.</summary>
    public static UberUiComponent WithTooltip(this UberUiComponent button, string english, TooltipOrientation side = TooltipOrientation.Up)
    {
        button.Tooltip.Data = InformationTooltipData.ByLocalizationKey(FixedTexts.Key(english), side);
        return button;
    }

    /// <summary>A red dot that shows while anything of these categories is waiting.</summary>
    public static UberUiComponent WithRedDot(this UberUiComponent button, params RedDotCategory[] categories)
    {
        var isRound = button.Object.Require<ButtonLook>().Skin?.Normal.Name.StartsWith("porthole", StringComparison.Ordinal) ?? false;
        button.Modules.Add(
            new UberUiComponentModuleRedDot { Categories = [.. categories], RedDot = button.UiRect.RedDot(isRound ? 20 : 12) });
        return button;
    }

    /// <summary>Inactive until a mechanic is available; a tap meanwhile shows the key's text with the condition's figures.</summary>
    /// <param name="mechanic">The name of a member of <see cref="MechanicsAvailabilityService"/>.</param>
    /// <param name="condition">The name of an unlock condition of the settings.</param>
    public static UberUiComponent UnlockedBy(
        this UberUiComponent button, string mechanic, string condition, string tooltipKey, TooltipOrientation side =
            TooltipOrientation.Left)
    {
        button.Object.Add(new UberSetter
        {
            UberUiComponent = button,
            ActivitySource = new() { Field = mechanic },
            AvailabilityReference = new() { Field = condition },
            TooltipDescription = new() { KeyName = tooltipKey },
            TooltipOrientation = side,
        });
        return button;
    }

    /// <summary>A tap closes the popup that it is in, as the back key would.</summary>
    public static UberUiComponent Closing(this UberUiComponent button)
    {
        button.Object.Add(new PopupCloseButton());
        return button;
    }

    /// <summary>For what closes a panel inside a page or popup. The back key then closes that before anything below it.</summary>
    public static T ByBackKey<T>(this T button) where T : Component
    {
        button.Object.Add(new BackKeyButton());
        return button;
    }

    /// <summary>The pulsing glow around a button, switched off until the screen's code wants it.</summary>
    public static SceneObject Highlight(this Component button)
    {
        var glow = button.UiRect.Picture("button-highlight").Hidden();
        glow.IsAdditive = true;
        glow.Object.Add(new Pulse());
        return glow.Object;
    }

    /// <summary>The badge on a rectangle's upper right corner; its dot starts switched off.</summary>
    /// <param name="inset">From the corner to the dot's middle: more for round things.</param>
    public static RedDotView RedDot(this UiRect parent, float inset = 12)
    {
        var box = parent.Box();
        var badge = parent.Area("Red dot", Around(box.EndX - inset, box.Y + inset, 48).Right.Floating);
        var dot = badge.Picture("dot").Hidden().UiRect;
        var counter = dot.Label(TextRole.SailHeading.OnNavy.Sized(24), dot.Box().Inset(10, 0));
        return badge.Add(new RedDotView { Container = dot, Counter = counter });
    }

    /// <summary>For code that changes a button's colour through its <see cref="ButtonLook"/>.</summary>
    public static ButtonSkin Skin(Tone tone, bool isSmall = false)
    {
        var sprite = $"button-{(isSmall ? "small-" : "")}{NameOf(tone)}";
        var role = Lettering(tone, isSmall, size: 0);
        return new ButtonSkin
        {
            Normal = Art.Sprite(sprite),
            Pressed = tone == Tone.Inactive ? null : Art.Sprite($"{sprite}-pressed"),
            TextColor = role.Color,
            TextLook = role.Look,
        };
    }

    private static TextRole Lettering(Tone tone, bool isSmall, float size)
    {
        if (tone == Tone.Sail)
            return TextRole.SailHeading.Sized(size).In(Color.Hex(0x5A3D16));

        var ink = Color.Hex(tone switch
        {
            Tone.Gold => 0x7A3B08u,
            Tone.Teal => 0x06485Au,
            Tone.Coral => 0x7C1A28u,
            Tone.Blue => 0x0B2A50u,
            _ => 0x44566Au,
        });
        var role = TextRole.Outlined(size, outline: isSmall ? 3 : 4, drop: 3, ink);
        return tone == Tone.Inactive ? role.In(Color.Hex(0xE6EEF4)) : role;
    }

    private static Dressing Dress(string? text, Tone tone, string? icon, float textSize) => (root, inactive) =>
    {
        var height = root.Box().Height;
        var isSmall = height <= HighestSmallButton;
        var size = textSize > 0 ? textSize : isSmall ? Math.Clamp(height * 0.38f, 29, 36) : height >= 140 ? 52 : 42;
        var skin = Skin(tone, isSmall);
        var face = root.Picture(skin.Normal.Name).Named("Face");
        var sides = text == null ? 0 : isSmall ? 16 : 28;
        var content = root.Area("Content").Inset(new Padding(sides, 0, sides, isSmall ? 8 : 12)).AsRow(spacing: isSmall ? 8 : 14);
        return new ButtonLook
        {
            Face = face,
            Skin = skin,
            InactiveSkin = Skin(Tone.Inactive, isSmall),
            InactiveState = inactive,
            Content = content,
            Sink = isSmall ? 5 : 8,
            Icon = icon == null ? null : content.Picture(icon, Size(!isSmall ? 64 : text == null ? height * 0.55f : 44)),
            Caption = text == null ? null : content.Text(text, Lettering(tone, isSmall, size)),
        };
    };

    private static Dressing DressPorthole(string icon, string? caption, string ring) => (root, inactive) =>
    {
        var box = root.Box();
        var face = root.Ring(ring);
        var content = root.Area("Content");
        var picture = content.Picture(icon, Around(box.MiddleX, box.MiddleY, box.Width * 80 / 136));
        var role = TextRole.Caption;
        return new ButtonLook
        {
            Face = face,
            Skin = Round(ring, ring == "porthole" ? Art.Sprite("porthole-pressed") : null),
            InactiveSkin = Round("porthole-inactive", null),
            InactiveState = inactive,
            Content = content,
            Sink = 4,
            PressedScale = 0.94f,
            Icon = picture,
            Caption = caption == null ? null : root.Text(caption, role, Around(box.MiddleX, box.EndY + 10, box.Width + 24, 36)),
        };

        ButtonSkin Round(string sprite, Sprite? pressed) =>
            new() { Normal = Art.Sprite(sprite), Pressed = pressed, TextColor = role.Color, TextLook = role.Look };
    };

    private static UiRect Pressable(this UiRect parent, string name, Place place) => TakePresses(parent.Area(name, place));

    private static UiRect TakePresses(UiRect rect)
    {
        TakeTaps(rect);
        rect.Add(new PressReleaseButton { SupportsGoBackWhileClicking = true });
        return rect;
    }

    private static void TakeTaps(UiRect rect)
    {
        var graphic = rect.Get<Graphic>() ?? rect.Add(new Image { Color = Color.Clear });
        var box = rect.Box();
        var shortSide = Math.Min(box.Width, box.Height);
        graphic.TakesTaps = true;
        graphic.TapMargin = shortSide > 0 ? Math.Max(SmallestTarget - shortSide, 0) / 2 : 0;
    }

    private static PressReleaseButton Plain(UiRect root, Dressing dress)
    {
        root.Add(dress(root, null));
        return root.Require<PressReleaseButton>();
    }

    private static UberUiComponent Universal(UiRect root, Dressing dress)
    {
        var inactive = new SceneObject("Inactive") { Active = false };
        root.Add(inactive);
        root.Add(dress(root, inactive));
        return root.Add(new UberUiComponent
        {
            ButtonAlternative = root.Require<PressReleaseButton>(),
            Modules = [new UberUiComponentModuleActivity { StateInactive = inactive }, new UberUiComponentModuleTooltip()],
        });
    }

    /// <summary>Builds a button's pictures into its root.</summary>
    private delegate ButtonLook Dressing(UiRect root, SceneObject? inactiveState);
}
