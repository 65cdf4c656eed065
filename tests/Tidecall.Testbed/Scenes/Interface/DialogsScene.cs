/*
 * Opens a hand-built page with two tabs on an interface host and leads it through tooltips, an
 * information popup, a scrolled list and three more dialogs. Each dialog is closed and "Settings"
 * awaited before the next step, so every step starts from the bare page. Page and Popup build the
 * trees, and Crews and Settings fill the two sheets between which the menu bar changes. Taps find
 * their targets by the texts given there, so a changed caption has to be changed in Play as well.
 */
using Tidecall.Content.UI;
using Tidecall.Game;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Testbed;

/// <summary>A page with tabs, and the standard dialogs over it.</summary>
public sealed class DialogsScene : TestScene
{
    /// <summary>
    /// Ties a tab to its sheet. Page uses the same members for the buttons and for the dictionary
    /// of sheets, so a new one needs an entry in both.
    /// </summary>
    public enum Sheet { Crews, Settings }

    protected override void Play()
    {
        // The host gets the blocker as a service here, and the component for the back key is
        // injected from those services on the next line, so the registration has to come first.
        var host = Use(new InterfaceHost(builder => builder.RegisterInstance(new BackButtonBlocker(new ValueStack<bool>(true)))));
        host.Add(host.Services.ReturnInject(new SceneObject("Back key") { new InputEventsDispatchingService() }));
        var tabs = host.Open(Page()).Object.Require<MenuBar<Sheet>>();
        // The three buttons with tooltips are on this sheet, so it has to be the selected one
        // before they are tapped.
        tabs.SetSelected(Sheet.Settings);
        Picture("page");

        Step("tooltips");
        host.Screens.EnqueueShowUIOverlay(SMItem.SMOverlay.TooltipOverlay);
        foreach (var text in new[] { "Help", "Privacy policy", "Terms of service" })
        {
            host.Tap(text);
            host.Run(0.6f);
            // The first four letters name the picture, as in "tooltip-priv". A text shorter than
            // that would throw, and two with the same beginning would share a name.
            Picture($"tooltip-{text[..4].ToLowerInvariant()}");
        }

        Step("information");
        var info = tabs.Object.GetBelow<InfoButton>()!;
        // The button gets its content only here, so this has to come before the tap that opens the
        // popup.
        info.Initialize(new InfoPopupEntry
        {
            Title = FixedTexts.Key("About crews"),
            Items =
            [
                new(FixedTexts.Key("Four to a boat"), FixedTexts.Key("A crew sails together, even while some of its sailors are asleep.")),
                new("", FixedTexts.Key("Everybody gets a full share of the treasure.")),
            ],
        });
        // The result is dropped, so the call is made for its effect alone; the button with this
        // text is tapped further down.
        FixedTexts.Key("Got it");
        host.Tap(info);
        host.Await(SMItem.SMPopup.InfoPopup);
        // This message belongs to the row whose title is empty, so the check fails if such a row
        // is left out.
        Check("a row without a title has its message", host.Shows("Everybody gets a full share of the treasure."));
        Picture("information");
        host.Tap("Got it");
        host.Await("Settings");

        Step("a list under the other tab");
        host.Tap("Crews");
        host.TurnWheel(tabs.Object.GetBelow<ScrollView>()!, -1);
        host.Run(0.5f);
        Picture("list");

        Step("a popup");
        // Opened from a tree built here and not by a name, and closed with the back key instead of
        // its own buttons.
        host.OpenPopup(Popup());
        Picture("popup");
        host.PressBack();
        host.Await("Settings");

        Step("a choice and a toast");
        // Stays null until the popup reports a choice; the check then fails instead of throwing if
        // none has come.
        ChoiceDescription? chosen = null;
        host.OpenPopup(SMItem.SMPopup.ChoicePopup, new ChoicePopup.Argument(
            "Leave the crew?", "The Salty Socks will miss you. Where to next?",
            [new("Found my own crew"), new("Join another crew"), new("Stay aboard")], (choice, _) => chosen = choice));
        // Sent while the popup is still open, so that one picture has both.
        host.Services.Resolve<SystemUtilsService>().DisplayToast("Team number copied");
        host.Run(0.5f);
        Picture("choice");
        host.Tap("Stay aboard");
        host.Await("Settings");
        Check("the choice is reported", chosen?.Label == "Stay aboard");

        Step("a confirmation");
        host.OpenPopup(SMItem.SMPopup.ConfirmationPopup, new ConfirmationPopup.Argument(
            "This crew is full", "Somebody took the last place a moment ago. Have a look at the other teams.", "All right", null));
        Picture("confirmation");
        host.Tap("All right");
        host.Await("Settings");
    }

    /// <summary>
    /// Places are measured on the whole screen, even inside the panel: the panel reaches from 712
    /// to 712 + 532 = 1244, and the well at 978 with a height of 124 lies within it.
    /// </summary>
    private static StandardFlowPopup Popup()
    {
        var popup = new PopupFrame("Smelt", top: 712, height: 532);
        popup.Behind.Rays(Around(540, 500, 800));
        // The cauldron is 400 high around 480, so it ends at 680, just above the panel's top at
        // 712.
        popup.Behind.Picture("character-cauldron", Around(540, 480, 400));
        popup.Ribbon("Smelt all", width: 652);
        popup.CloseButton();
        popup.Panel.Text(
            "Smelting turns gear into tide dust. Worn things and the best for each slot stay.",
            TextRole.Body.Sized(32), Centered(800, 780, 104));
        var well = popup.Panel.Well(Centered(978, 760, 124));
        well.Text("Always do this", TextRole.CardTitle.Left, At(196, 978, 500, 124));
        well.Toggle(At(748, 1004, 136, 72));
        // Both buttons do nothing but close the popup; nothing is smelted.
        popup.LeftButton("Not now").Closing();
        popup.RightButton("Smelt all").Closing();
        return popup.Root.Add(new StandardFlowPopup());
    }

    private static StandardFlowPage Page()
    {
        var page = new PageFrame("Settings", "Settings", "harbour-background");
        var sheet = page.Sheet(top: 344);
        page.InfoButton();
        // The tabs need the same 344 as the sheet's top above, or the two no longer meet.
        var tabs = page.Body.Tabs(170, 740, sheetTop: 344, (Sheet.Crews, "Crews"), (Sheet.Settings, "Settings"));
        var sheets = new Dictionary<Sheet, Component>
        {
            [Sheet.Crews] = Crews(sheet.Area("Crews")),
            [Sheet.Settings] = Settings(sheet.Area("Settings")),
        };
        page.Root.Add(new MenuBar<Sheet> { Buttons = tabs, SheetByType = sheets });
        return page.Root.Add(new StandardFlowPage { BackButton = page.BackButton });
    }

    private static MenuSheet Crews(UiRect sheet)
    {
        var list = sheet.ScrollList(At(72, 384, 944, 1224).Tall);
        foreach (var number in Enumerable.Range(1, 20))
        {
            // A card in the list gets only a size, because the list places it, and what is on it
            // is measured from the card's own corner.
            var card = list.Content.Card(Size(916, 200));
            card.Label(TextRole.CardTitle.Left.Sized(34), At(32, 20, 500, 50), $"Crew {number}");
            // Crew 3 has 3 * 1730 = 5190.
            card.Amount("icon-power", TextRole.SailHeading.Right.Sized(34), At(584, 20, 300, 50)).Label.SetNumber(number * 1730, "N0");
            // Dividing by a float matters: with whole numbers every bar but the twentieth would be
            // empty.
            card.Bar(At(32, 104, 600, 48)).FillAmount = number / 20f;
            card.Button("Join", Tone.Gold, At(676, 78, 208, 96));
        }

        return sheet.Add(new MenuSheet());
    }

    /// <summary>
    /// Unlike the cards in the list, these have their contents placed by the page's coordinates:
    /// the first card covers 396 to 664, and its two lines have their middles at 467 and 581.
    /// </summary>
    private static MenuSheet Settings(UiRect sheet)
    {
        var picture = sheet.Card(At(82, 396, 916, 268));
        Line(picture, 467, "settings-smooth-motion", "Smooth motion").Toggle(Around(898, 467, 136, 72)).IsOn = true;
        picture.Divider(At(118, 522, 844, 3));
        Line(picture, 581, "settings-sharp-picture", "Sharp picture").Toggle(Around(898, 581, 136, 72));

        var sound = sheet.Card(At(82, 688, 916, 528));
        Line(sound, 759, "icon-sound-off", "Mute all").Toggle(Around(898, 759, 136, 72));
        sound.Divider(At(118, 815, 844, 3));
        Line(sound, 880, "icon-music", "Music").Slider(Around(644, 880, 464, 80)).Value = 0.7f;
        Line(sound, 1004, "icon-sound", "Sounds").Slider(Around(644, 1004, 464, 80)).Value = 0.85f;
        Line(sound, 1128, "settings-buttons", "Buttons").Slider(Around(644, 1128, 464, 80)).Value = 0.5f;

        sheet.Button("Help", Tone.Teal, At(82, 1260, 916, 116), "settings-help").WithTooltip("Opens at level 8");
        sheet.Button("Privacy policy", Tone.Sail, At(82, 1402, 448, 112), textSize: 32)
            .WithTooltip("What we keep about you, why we keep it and for how long.", TooltipOrientation.Right);
        sheet.Button("Terms of service", Tone.Sail, At(550, 1402, 448, 112), textSize: 32)
            .WithTooltip("The rules of the harbour", TooltipOrientation.DownRight);
        return sheet.Add(new MenuSheet());
    }

    /// <summary>
    /// Adds only the icon and the text, and returns the card so that the caller can chain a switch
    /// or slider to it. The caller gives that the same middle again; for 467 the text, 60 high,
    /// starts at 437.
    /// </summary>
    private static UiRect Line(UiRect card, float middle, string icon, string text)
    {
        card.Picture(icon, Around(150, middle, 72));
        card.Text(text, TextRole.CardTitle.Left.Sized(34), At(206, middle - 30, 400, 60));
        return card;
    }
}
