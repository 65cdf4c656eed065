/*
 * Lays out the settings page: a header with two texts to copy, two tabs, and a masked window in
 * which the tabs' sheets lie on one strip. The menu bar receives the tab buttons and a sheet for
 * each tab type, while the page receives the strip itself. The account sheet comes from
 * AccountScreens; the sheet of switches is built here from rows that share one heading layout, so
 * their columns line up.
 */
using Tidecall.Content.Session;
using Tidecall.Content.UI;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Game.Screens.SettingsPage;

namespace Tidecall.Content.Screens;

/// <summary>The settings page, and its sheet of switches.</summary>
public sealed class SettingsScreen : IContentModule
{
    /// <summary>
    /// Used for the sheet and for the tabs, so that both move together. The window's top of 376 is
    /// a number of its own and has to be changed along with it.
    /// </summary>
    private const float SheetTop = 344;

    public void Build(ContentWriter content)
    {
        var page = new PageFrame("Settings", "Settings");
        page.Root.Backdrop("open-sea-background");
        var (versionButton, version) = Copyable(page.Header, x: 40, keep: 0);
        var (idButton, id) = Copyable(page.Header, x: 560, keep: 1);
        var window = page.Sheet(SheetTop).Area("Window", At(60, 376, 960, 1240).Tall);
        // The strip holds both sheets; the mask cuts off what lies outside the window, so a sheet
        // beside it is not seen.
        window.Add(new RectMask());
        var strip = window.Area("Strip");
        var tabs = page.Body.Tabs(172, 736, SheetTop, (TabType.Account, "Account"), (TabType.Settings, "Settings"));
        // The indexes follow the order of the pairs given to Tabs. Swapping the pairs would put
        // the red dot and the ids on the wrong tabs.
        tabs[0].Button.WithId(UiElementId.SettingsPageMenuAccountButton).WithRedDot(RedDotCategory.Login_Reward);
        tabs[1].Button.WithId(UiElementId.SettingsPageMenuSettingsButton);
        var bar = page.Body.Add(new SettingsPageMenuBar
        {
            Buttons = tabs,
            SheetByType =
            {
                [TabType.Account] = AccountScreens.Sheet(strip.Area("Account")),
                [TabType.Settings] = Switches(strip.Area("Settings")),
            },
        });
        content.Page(SMItem.SMScreen.SettingsPage, page.Root.Add(new SettingsPage
        {
            BackButton = page.BackButton,
            MenuBar = bar,
            SheetsContainer = strip,
            AppVersionButton = versionButton.WithId(UiElementId.SettingsAppVersionId),
            AppVersionText = version,
            PlayerIdButton = idButton.WithId(UiElementId.SettingsPlayerId),
            PlayerIdText = id,
        }));
    }

    /// <summary>
    /// Makes a plaque that grows with its text, and returns its button and its label. With keep 0
    /// the left edge stays: from x 40 it reaches 440 at most. With keep 1 the right edge stays at
    /// 560 + 480 = 1040, and the widest plaque of 580 begins at 460. The two limits thus leave 20
    /// between them.
    /// </summary>
    private static (UberUiComponent Button, Label Text) Copyable(UiRect header, float x, float keep)
    {
        var plaque = header.Plaque(At(x, 166, 480, 68)).FitWidth(keep, max: keep == 0 ? 400 : 580);
        var text = plaque.Label(TextRole.CardTitle.OnNavy.Sized(26));
        // The version or id is shown letter by letter, with nothing in it taken for a tag.
        text.ReadsTags = false;
        plaque.Picture("icon-copy", Size(38));
        return (plaque.Tappable(), text);
    }

    private static SettingsPageSettingsSheet Switches(UiRect sheet)
    {
        var picture = sheet.Card(At(82, 396, 916, 268));
        picture.Divider(At(118, 522, 844, 3));
        var sound = sheet.Card(At(82, 690, 916, 526));
        sound.Divider(At(118, 814, 844, 3));
        return sheet.Add(new SettingsPageSettingsSheet
        {
            HighFpsToggle = Switch(picture, 466, "settings-smooth-motion", "Smooth motion"),
            HighFpsInfoButton = picture.IconButton("icon-info", Around(516, 466, 52)),
            HighResolutionToggle = Switch(picture, 582, "settings-sharp-picture", "Sharp picture"),
            HighResolutionInfoButton = picture.IconButton("icon-info", Around(516, 582, 52)),
            MuteAllToggle = Switch(sound, 758, "icon-sound-off", "Mute all"),
            MusicVolumeSlider = Volume(sound, 880, "icon-music", "Music"),
            SoundsVolumeSlider = Volume(sound, 1004, "icon-sound", "Sounds"),
            UiVolumeSlider = Volume(sound, 1128, "settings-buttons", "Buttons"),
            HelpCenterButton = sheet.Button("Help", Tone.Teal, At(82, 1258, 916, 116), "settings-help"),
            PrivacyPolicyButton = sheet.Button("Privacy policy", Tone.Sail, At(82, 1400, 448, 112), textSize: 32),
            TermsOfServiceButton = sheet.Button("Terms of service", Tone.Sail, At(550, 1400, 448, 112), textSize: 32),
        });
    }

    /// <summary>
    /// Draws the icon and the text around one middle line. The text starts at 206, and the width
    /// must stop it before the next control: 276 ends at 482, ahead of the info button at 490, and
    /// 190 ends at 396, ahead of the slider at 410.
    /// </summary>
    private static void Heading(UiRect card, float middle, string icon, string text, float width)
    {
        card.Picture(icon, Around(150, middle, 72));
        card.Text(text, TextRole.CardTitle.Left.Sized(34), At(206, middle - 28, width, 56));
    }

    private static Toggle Switch(UiRect card, float middle, string icon, string text)
    {
        Heading(card, middle, icon, text, width: 276);
        return card.Toggle(Around(898, middle, 136, 72));
    }

    /// <summary>
    /// Joins a slider, its percentage and a veil into one row. SliderPercentText ties the label to
    /// the slider.
    /// </summary>
    private static SoundSlider Volume(UiRect card, float middle, string icon, string text)
    {
        Heading(card, middle, icon, text, width: 190);
        var slider = card.Slider(At(410, middle - 40, 466, 80));
        var percent = card.Label(TextRole.CardTitle.Right, At(896, middle - 24, 70, 48));
        percent.Object.Add(new SliderPercentText { Slider = slider, Text = percent });
        // The veil is added last so that it lies over the heading, slider and number. It reaches
        // from 46 above the middle to 50 below, which keeps it off the next row: around 880 it
        // ends at 930, and the next veil begins at 958.
        var veil = card.Tint(Palette.Sailcloth.WithAlpha(0.6f), At(106, middle - 46, 868, 96)).Named("Muted");
        return slider.Object.Add(new SoundSlider { Slider = slider, NonInteractableObjects = [veil.Object] });
    }
}
