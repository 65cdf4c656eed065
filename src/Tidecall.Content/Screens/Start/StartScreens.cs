/*
 * Builds what a player meets on the way into the game: the start-up page, the consent popup, the
 * title and the loading page. The three pages are registered without a transition, and the title
 * also brings its own world from TitleSea. Several views are laid over one another in the same
 * place, such as the two notes of the consent or the two account buttons of the title. The
 * component added last to each root receives them all and is where the choice between them
 * belongs.
 */
using Tidecall.Content.App;
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The start-up page, the consent, the title and the loading page.</summary>
public sealed class StartScreens : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Page(SMItem.SMScreen.StartupPage, Startup(), transition: null);
        // A tap beside the panel does not dismiss the consent, and the backdrop has an alpha of
        // its own, 0.86.
        content.Popup(SMItem.SMPopup.GdprPopup, Consent(), closesOnTapOutside: false, backdrop: Palette.Backdrop.WithAlpha(0.86f));
        content.Page(SMItem.SMScreen.InitialPage, Title(), transition: null, world: TitleSea.Make());
        content.Page(SMItem.SMScreen.LoadingPage, Loading(), transition: null, isCurtain: true);
    }

    /// <summary>
    /// The page needs no references, since Seascape supplies the picture together with its looping
    /// animations.
    /// </summary>
    private static StartupPage Startup()
    {
        var screen = Screen("Start-up");
        screen.Seascape();
        return screen.Add(new StartupPage());
    }

    private static GdprPopup Consent()
    {
        var popup = new PopupFrame("Consent", top: 864, height: 612);
        popup.Behind.Picture("oriska-happy", Around(540, 652, 520, 585));
        popup.Ribbon("Before we sail", "ribbon-coral");
        popup.Panel.Text(
            "Tidecall saves your progress and counts what happens at sea, so that we can make it better. " +
            "Please have a look at these two, then hop aboard.",
            TextRole.Body.Sized(30), Centered(950, 820, 136));
        var terms = Link(popup.Panel, 1104, "icon-document", "Terms of service");
        var personalData = Link(popup.Panel, 1248, "icon-personal-data", "Your personal data");
        var confirm = popup.MainButton("Agree and continue", width: 616);
        // Added to the root after the panel and its buttons, so that it lies over them and takes
        // their taps while a document is open. It is hidden at first.
        var cover = popup.Root.Area("Cover").Add(new Image { Color = Palette.Backdrop, TakesTaps = true }).UiRect;
        // This note spans y 880 to 1040 and the other 860 to 1060, so they are meant to be seen
        // one at a time. The second is taller because it also has room for the address.
        var (opened, note) = (cover.HudPanel(Centered(880, 800, 160).Middle), TextRole.Body.OnNavy.Sized(32));
        opened.Text("It is open in your browser. Tap to come back.", note);
        var unopened = cover.HudPanel(Centered(860, 940, 200).Middle);
        unopened.Text("No browser has opened. You can read it here:", note, Centered(890, 860, 60));
        // Link and MainButton are used here through their objects, from which the
        // PressReleaseButton is fetched. The cover gets a button of its own, so a tap anywhere on
        // it counts, and the back key works it too.
        return popup.Root.Add(new GdprPopup
        {
            TermsButton = terms.Object.Require<PressReleaseButton>(),
            PersonalDataButton = personalData.Object.Require<PressReleaseButton>(),
            ConfirmButton = confirm.Object.Require<PressReleaseButton>(),
            OpenedNote = opened,
            UnopenedNote = unopened,
            Address = unopened.Label(TextRole.CardTitle.OnNavy.Sized(30), Centered(960, 860, 60)),
            Cover = cover.Hidden().Add(new PressReleaseButton()).ByBackKey(),
        });
    }

    /// <summary>
    /// Draws one row from its top edge y and makes the whole card tappable. A row is 132 high, so
    /// the first ends at 1236 and the second at 1248 leaves a gap of 12.
    /// </summary>
    private static UberUiComponent Link(UiRect panel, float y, string icon, string text)
    {
        var card = panel.Card(At(120, y, 840, 132));
        card.Picture(icon, Around(188, y + 62, 80));
        card.Text(text, TextRole.CardTitle.Sized(34).Left, At(254, y + 30, 580, 64));
        card.Picture("icon-arrow-right", Around(892, y + 62, 52));
        return card.Tappable(pressedScale: 0.98f);
    }

    private static InitialPage Title()
    {
        var screen = Screen("Title");
        screen.Picture("logo", Around(548, 344, 790, 630));
        var start = screen.PlainButton("Set sail", Tone.Gold, Centered(1496, 576, 148).Bottom, textSize: 56);
        start.Highlight().Active = true;
        var note = TextRole.Caption.Sized(27);
        var newPlayer = screen.Text("One boat is still waiting for you.", TextRole.Heading.Sized(34), Centered(1420, 900, 56).Bottom);
        // This label and the plain line below share one place. Both objects are handed over as
        // views, so that the page can name the player or show the general line.
        var startAs = screen.Label(note, Centered(1654, 900, 44).Bottom);
        var plainStart = screen.Text("The sea is calling.", note, Centered(1654, 900, 44).Bottom);

        // Both buttons fill the same box, and LoginLogoutPanel holds the pair.
        var account = screen.Area("Account", Centered(1716, 336, 80).Bottom);
        var signIn = account.PlainButton("Sign in", Tone.Sail, account.Box(), "icon-account");
        var signOut = account.PlainButton("Sign out", Tone.Sail, account.Box(), "icon-exit");
        account.Add(new LoginLogoutPanel { LoginButton = signIn, LogoutButton = signOut });
        return screen.Add(new InitialPage
        {
            StartButton = start,
            LoginPanel = account,
            NewPlayerText = newPlayer.Object,
            StartAsText = startAs,
            StartAsView = startAs.Object,
            StartView = plainStart.Object,
            VersionText = screen.Label(TextRole.Caption.Left.Sized(24), At(36, 1856, 400, 40).Left.Bottom),
        });
    }

    private static LoadingPage Loading()
    {
        var screen = Screen("Loading");
        screen.Backdrop("loading-illustration");
        var bar = screen.Area("Bar", Centered(1674, 888, 80).Bottom).Faced("bar-large");
        // The inset of 14 on each side leaves a track of 860 by 52 inside the bar's 888 by 80, so
        // the fill stays within the frame.
        var track = bar.Area("Track", bar.Box().Inset(14));
        var fill = track.Picture("bar-fill-gold");
        fill.Fill = ImageFill.Bar;
        // The boat's middle is on the track's left end, x 110, where progress begins. It is 127
        // high around y 1630 and reaches down to 1693.5, so it dips just under the track's top at
        // 1688. Being added after the fill, it is drawn in front of it.
        var boat = track.Picture("loading-boat", Around(track.Box().X, 1630, 176, 127).Left);
        var text = screen.Label(TextRole.Title, Centered(1772, 400, 72).Bottom);
        return screen.Add(new LoadingPage { ProgressValueImage = fill, ValueText = text, Boat = boat.UiRect });
    }
}
