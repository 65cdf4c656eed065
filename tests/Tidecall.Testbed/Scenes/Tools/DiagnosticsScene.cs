/*
 * Starts a whole game with developer arguments and walks through its start-up popup, the exception
 * overlay, a test popup and the bundle page, taking a picture of each. Play closes what it opened
 * before it goes on, and PokeBundles begins only when the initial page is in front again. The
 * bundle part then adds and releases a holder and follows the row's own state, not just its
 * labels.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.DevTools;
using Tidecall.Game.Navigation;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The game with the developers' settings: its overlays, the meter, the test popup and the bundle page.</summary>
public sealed class DiagnosticsScene : TestScene
{
    protected override void Play()
    {
        // The driver comes before the game because its arguments are part of the game's launch.
        using var driver = new AutomationClient();
        var game = Use(new TestGame(arguments: ["-app", "dev", .. driver.Arguments]));
        Development.IsOn = true;
        game.Start().LoadUntil(() => game.IsInFront(SMItem.SMPopup.GdprPopup));
        Check("the configurations are named", game.ShownLabels().Any(label => label.Text.EndsWith("\nappConfig: AppConfigDev\n")));
        Picture("start-up");

        Step("an exception");
        var screens = game.ToTitle().Service<ScreenManager>();
        // The failure is made by hand and handed to the overlay; nothing is thrown.
        var failure = new Game.Session.ExceptionsHandler.ExceptionData("The mast broke.", Environment.StackTrace, LogKind.Assert);
        screens.ShowUIOverlay(SMItem.SMOverlay.ExceptionOverlay, failure);
        game.Run(0.5f);
        Picture("exception");
        game.Tap("Close");

        Step("the test popup");
        screens.EnqueueShowPopup(SMItem.SMPopup.ConversionTestPopup);
        game.Run(1);
        Picture("popup");
        game.Tap("Close");
        game.AwaitFront(SMItem.SMScreen.InitialPage);

        PokeBundles(game);
    }

    private void PokeBundles(TestGame game)
    {
        Step("hold a bundle from its page");
        var canvas = game.Add(new UiRect("Tools") { new Canvas { Order = 1100 } });
        var page = Resources.Require<UiRect>("DevTools/AssetBundleDebugPage").Copy(canvas).Require<AssetBundleDebugPage>();
        game.Tap("Bundles");
        game.Tap("Previous");
        game.Frames(2);
        // Going back from the first manager must lead to the last one, hence the index from the
        // end. The tap on Next then returns to the first before the rows are read.
        Check("it wraps round", game.Shows(AssetBundlesControl.GetAllManagers()[^1].IdentifierName!));
        game.Tap("Next");
        game.Frames(2);
        // A row without requestors is needed, so that the holder added here is the only one and
        // its release brings the count back to zero.
        var row = page.Rows.First(each => each.State.Usage.Requestors.Count == 0);
        game.Tap(row.Loading);
        game.Tap("Add a holder");
        // The load is awaited in real time, unlike the runs of a fixed length around it.
        game.RunInRealTimeUntil(() => row.State.LoadingState == LoadingState.InRam);
        game.Run(0.3f);
        Picture("bundles");

        Step("release it");
        game.Tap("Release");
        game.Frames(2);
        Check("nobody holds it", row.State.Usage.Requestors.Count == 0 && !game.Shows("Release"));
    }
}
