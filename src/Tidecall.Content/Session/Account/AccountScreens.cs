/*
 * Builds the account sheet of the settings page and two popups, one for signing in and one for
 * choosing between two profiles. Build registers the popups, while the sheet is made on request in
 * a rectangle that the caller supplies. The sheet and the sign-in popup share one method for the
 * account row, so a change to that row shows in both. The other helpers each make one block and
 * return the component that the game fills or switches.
 */
using Tidecall.Content.Screens;
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.UI;
using Tidecall.Proto;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Session;

/// <summary>The account sheet of the settings page, the sign-in popup, and the choice between two profiles.</summary>
public sealed class AccountScreens : IContentModule
{
    /// <summary>
    /// The size of a row in the sheet's column. The sign-in popup uses the height as well, but a
    /// width of 840.
    /// </summary>
    private const float RowWidth = 916, RowHeight = 168;

    /// <summary>The one account that can be signed in to is a stand-in on this very device.</summary>
    private const string Home = "Your voyage is saved on this device, signed in or not.";

    public void Build(ContentWriter content)
    {
        content.Popup(SMItem.SMPopup.LoginPopup, Login());
        // The linking waits for an answer, which a tap outside would not give.
        content.Popup(SMItem.SMPopup.ProfileConflictPopup, Conflict(), closesOnTapOutside: false);
    }

    internal static SettingsPageAccountSheet Sheet(UiRect sheet)
    {
        // The places inside this card are screen units too, so moving the card means moving the
        // numbers in Hero and the class text and button below.
        var card = sheet.Area("Hero", At(76, 390, 928, 424));
        var summary = Hero(card);
        var account = sheet.Area("Account");
        account.Text("Your account", TextRole.SailHeading.Left.Sized(40), At(92, 860, 896, 60));
        account.Text(Home, TextRole.Note.Left.Sized(28), At(92, 920, 896, 46));

        var rows = sheet.Column(At(82, 1000, RowWidth, 576).Bottom, spacing: 0).FitHeight(keep: 1);
        var stage = rows.Area("Oriska", Size(RowWidth, 400));
        // Cuts the figures off at the stage's lower edge, 400: the waving one reaches down to 460
        // and the peeking one to 550, and both would otherwise run into the account row.
        stage.Add(new RectMask());
        var bubble = Bubble(stage);
        var waving = stage.Picture("oriska-happy", At(0, 10, 400, 450));
        var peeking = stage.Picture("oriska-pleased", At(510, 168, 340, 382));
        // The same panel is used twice: the wrapper passes it on, and its object is listed among
        // the account views, so that it is shown and hidden with the headings.
        var panel = Providers(rows, Size(RowWidth, RowHeight));
        sheet.Add(new SettingsPageLoginPanelWrapper { Panel = panel });
        var device = rows.Area("No account", Size(RowWidth, RowHeight));
        device.Card().Text("This voyage belongs to this device.", TextRole.CardTitle.Sized(34));
        // The column has no spacing, so the gift brings its own: the area is 220 high and its card
        // starts 20 down.
        var gift = rows.Area("Gift", Size(RowWidth, 220));

        // The lists sort the parts by state: one figure for guests and the other for linked
        // players, and the account views against the card for having no account. A part added to
        // the sheet for one state has to join its list, or it will not be switched along with the
        // rest.
        return sheet.Add(new SettingsPageAccountSheet
        {
            PlayerCharacterSummaryView = summary,
            ClassText = card.Label(TextRole.Hud.Left.Sized(32), At(440, 528, 500, 46)),
            ChangeCharacterButton = card.Button("Switch hero", Tone.Blue, At(440, 650, 502, 118), textSize: 36),
            RewardView = Gift(gift.Card(At(0, 20, RowWidth, 200), Surface.Gold)),
            RedeemLoginRewardButton = gift.Tappable(pressedScale: 0.98f).WithId(UiElementId.AccountPageRedeemLoginRewardButton),
            LoginTooltip = bubble,
            AccountViews = [account, panel.Object],
            NoAccountView = device,
            GuestViews = [waving.Object],
            LinkedViews = [peeking.Object],
        });
    }

    private static CharacterSummaryView Hero(UiRect card)
    {
        var view = card.Area("View", card.Box().Inset(10));
        // The sea picture is 1650 high in a card of 424, so the view has to clip it. The frame is
        // added to the card and not to the view, which keeps it whole.
        view.Add(new RectMask { CornerRadius = 36 });
        view.Picture("open-sea-background", At(76, 236, 928, 1650));
        card.Picture("card-frame");
        var name = card.Label(TextRole.Title.Left.Sized(58), At(440, 450, 520, 80));
        var experience = card.Bar(At(440, 582, 502, 48), "exp");
        // The name, the bar and the bar's label are passed in, so they are made first.
        return card.HeroPorthole(Around(254, 584, 296), name, experience, experience.BarLabel());
    }

    private static AvailabilityConditionTooltipView Bubble(UiRect stage)
    {
        var bubble = stage.Area("Speech", At(364, 176, 540, 150)).Faced("tooltip");
        bubble.Picture("icon-pearl", Around(432, 246, 88));
        // The one pointer faces down to the account row below. It stands at 762, over the sign-in
        // button, whose middle is at 916 - 290 + 132 = 758, so it has to move if that button does.
        // Its upper part overlaps the bubble by 10 to leave no gap.
        return bubble.Add(new AvailabilityConditionTooltipView
        {
            Label = bubble.Label(TextRole.CardTitle.Left.Sized(32).Wrapping, At(492, 194, 260, 104)),
            States = { [TooltipOrientation.Down] = bubble.Picture("tooltip-pointer", Around(762, 332, 48, 32)).Object },
        });
    }

    private static SimpleItemView Gift(UiRect card)
    {
        card.Text("Thank you, sailor!", TextRole.SailHeading.Left.Sized(34), At(204, 70, 390, 52));
        card.Text("Your sign-in gift is here.", TextRole.Note.Left, At(204, 120, 390, 40));
        // A face without a button of its own: on the sheet the whole gift area is tappable, so a
        // tap beside the face collects as well.
        card.Area("Button", At(604, 54, 284, 124)).ButtonFace("Collect", Tone.Gold);
        return card.SimpleItem(At(30, 42, 148, 148));
    }

    /// <summary>The row of the games account. Only its button takes taps, so that nobody signs out by accident.</summary>
    private static LoginPanel Providers(UiRect parent, Place place)
    {
        var holder = parent.Area("Providers", place);
        var card = holder.Card();
        var box = card.Box();
        card.Picture("settings-games-account", Around(box.X + 76, box.Y + 82, 100));
        // Both states use these places, so the button stays put when the account changes state.
        // The button is measured from the right edge, which lets it follow the row's width, 916 on
        // the sheet and 840 in the popup.
        var (title, button) = (At(box.X + 146, box.Y + 52, 400, 56), At(box.EndX - 290, box.Y + 22, 264, 116));
        var role = TextRole.CardTitle.Left.Sized(34);

        var signedOut = card.Area("Signed out");
        signedOut.Text("Games account", role, title);
        // The face has to take taps itself, because the card's own image is told not to. The tap
        // then passes up to the button component on the card.
        signedOut.Area("Button", button).ButtonFace("Sign in", Tone.Gold).Require<Image>().TakesTaps = true;

        var signedIn = card.Area("Signed in");
        signedIn.Text("Games account", role, title.Moved(0, -20));
        signedIn.Picture("goal-claimed", Around(title.X + 18, title.Y + 54, 36));
        signedIn.Text("Signed in", TextRole.Note.Left.In(Palette.Better), title.Moved(44, 26));
        signedIn.Area("Button", button).ButtonFace("Sign out", Tone.Sail).Require<Image>().TakesTaps = true;

        card.Tappable(pressedScale: 0.985f);
        // Turns off the card's image alone. The button component stays, so the entire row still
        // gives way when the face inside it is pressed.
        card.Require<Image>().TakesTaps = false;
        // One button serves for signing in and out. Which of the two is meant depends on the
        // account's state, as the two views differ only in what they show.
        card.Add(new LoginPanelItem
        {
            Type = AuthProviderType.GooglePlayServices,
            Button = card.Require<PressReleaseButton>(),
            NotLoggedInView = signedOut,
            LoggedInView = signedIn,
        });
        return holder.Add(new LoginPanel { Content = holder });
    }

    private static LoginPopup Login()
    {
        var popup = new PopupFrame("Sign in", top: 860, height: 440);
        // Behind the panel, whose top at 860 hides the figure's lowest 80 or so: its middle is at
        // 648 and its height 585, so it ends near 940.
        popup.Behind.Picture("oriska-happy", Around(540, 648, 520, 585));
        popup.Ribbon("Your account");
        popup.CloseButton();
        popup.Panel.Text(Home, TextRole.Body.Sized(32), Centered(960, 820, 80));
        return popup.Root.Add(new LoginPopup { Panel = Providers(popup.Panel, Centered(1066, 840, RowHeight)) });
    }

    private static ProfileConflictPopup Conflict()
    {
        var popup = new PopupFrame("Two profiles", top: 600, height: 720);
        popup.Ribbon("Two voyages", "ribbon-coral");
        popup.CloseButton();
        popup.Panel.Text(
            "This account has a voyage already. If you switch to it, the one on this device is lost for good.",
            TextRole.Body.Sized(30), Centered(690, 820, 100));
        // The buttons are read through ButtonAlternative, and the exclamation marks merely silence
        // the compiler. If either were null, it would be passed on to the popup unnoticed.
        return popup.Root.Add(new ProfileConflictPopup
        {
            CurrentProfile = Profile(popup.Panel, 120, Surface.Sail, "On this device"),
            LinkedProfile = Profile(popup.Panel, 552, Surface.Gold, "In your account"),
            CancelButton = popup.LeftButton("Stay here").ButtonAlternative!,
            SwitchButton = popup.RightButton("Switch").ButtonAlternative!,
        });
    }

    /// <summary>
    /// Called with x at 120 and 552, which puts two cards of 408 side by side with 24 between them.
    /// The list inside is fixed at 280 high.
    /// </summary>
    private static ProfileConflictPopupItem Profile(UiRect panel, float x, Surface surface, string heading)
    {
        var card = panel.Card(At(x, 810, 408, 416), surface);
        card.Text(heading, TextRole.SailHeading.Sized(32), At(x + 24, 832, 360, 52));
        card.Divider(At(x + 32, 894, 344, 3));
        var list = At(x + 24, 912, 360, 280);
        var characters = card.Label(TextRole.CardTitle.Top, list);
        // Markup in a hero's name is then shown as it is written and cannot restyle the list.
        characters.ReadsTags = false;
        // Shares the list's place, so it is to be seen only while there are no heroes to list.
        var blank = card.Text("No heroes yet", TextRole.Note, list);
        return card.Add(new ProfileConflictPopupItem { Characters = characters, Blank = blank.Object });
    }
}
