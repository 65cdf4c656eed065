/*
 * Writes the analytics settings, the table of tracked screen changes and the cross-promotion icon
 * through the ContentWriter. FromTheSea expands each listed screen into a pair of entries, and
 * CrosspromoIcon builds the icon's object tree before its animator.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Analytics;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Game.Navigation.SMItem;

namespace Tidecall.Content.Analytics;

public sealed class AnalyticsContent : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Resource(nameof(UserAcquisitionSettings), new UserAcquisitionSettings
        {
            AppsFlyerAppId = "tidecall",
            FirebaseAutoStart = true,
            FacebookAutoStart = true,
        });
        content.Settings(new TrackingScreenSettings
        {
            TrackingScreens =
            [
                .. FromTheSea(SMScreen.ShopPage, "shop"),
                .. FromTheSea(SMScreen.MapProgressionPage, "map"),
                .. FromTheSea(SMScreen.DailyGoalsPage, "daily_goals"),
                .. FromTheSea(SMScreen.TeamManagementPage, "team"),
                .. FromTheSea(SMScreen.SettingsPage, "settings"),
                .. FromTheSea(SMPopup.QuickBattleInitialization, "quick_battle"),
            ],
        });
        // The path comes from the game's own CrosspromoIconCreator, so a change to that constant
        // moves the written template along with it.
        content.Resource(CrosspromoIconCreator.TemplatePathInResources, CrosspromoIcon());
    }

    private static TrackingScreenSettings.TrackingScreenData[] FromTheSea(string screen, string uiType)
    {
        SmItemReference sea = new() { Name = SMScreen.BoatingScreen }, other = new() { Name = screen };
        // One entry for each direction: "shop" gives BoatingScreen to ShopPage and ShopPage back
        // to BoatingScreen. Both keep the same location and type, and only the way back sets its
        // actions, with "closed" as the backward one.
        return
        [
            new() { FromScreen = sea, Screen = other, Location = "main_screen", UiType = uiType },
            new()
            {
                FromScreen = other, Screen = sea, Location = "main_screen", UiType = uiType, ForwardAction = "", BackwardAction = "closed",
            },
        ];
    }

    private static UiRect CrosspromoIcon()
    {
        var icon = Piece("Cross-promotion", 320, 320);
        var body = icon.Area("Body").Faced("panel-hud", takesTaps: true);
        body.Label(TextRole.Heading.Sized(34), At(16, 10, 288, 52));
        body.Picture(null, At(44, 66, 232, 232)).Named("Icon");
        icon.Area("Aligner").Add(new SimpleIconSiblingAligner());
        icon.Add(new CrosspromoIconDragger());
        // Added last because AddAnimator checks the clips against the tree and throws if "Body" is
        // missing, so renaming that area means renaming it in all three clips. Open starts at 0.9,
        // the size Held rests at, then overshoots to 1.2 and settles at 1 after half a second.
        icon.AddAnimator(new ControllerBuilder("Cross-promotion")
            .Bool("hold")
            .Trigger("open")
            .State(new ClipBuilder("Rest").Scale("Body", (0, 1), (0.1f, 1)))
            .State(new ClipBuilder("Held").Scale("Body", (0, 0.9f), (0.1f, 0.9f)))
            .State(new ClipBuilder("Open").Smooth().Scale("Body", (0, 0.9f), (0.2f, 1.2f), (0.5f, 1)))
            .Transition(null, "Open", 0, When.Set("open"))
            .Transition("Rest", "Held", 0.1f, When.Set("hold"))
            .Transition("Held", "Rest", 0.1f, When.NotSet("hold")));
        return icon;
    }
}
