/*
 * Fills a grid of connections with the developer flag off and then on, and picks tiles by tapping
 * their address.
 */
using Tidecall.Game.DevTools;

namespace Tidecall.Testbed;

public sealed class PickerScene : TestScene
{
    protected override void Play()
    {
        var canvas = Show(null);
        var grid = Resources.Require<UiRect>("DevTools/ConnectionConfigurationGrid").Copy(canvas).Require<ConnectionConfigurationGrid>();
        grid.Populate();
        // This counts on the developer flag still being off, so it must stay ahead of the line
        // that sets it.
        Check("a release offers nothing", grid.InstantiatedItems.Count == 0);

        Step("pick another connection");
        Development.IsOn = true;
        grid.Populate();
        Host.Run(0.3f);
        // Single also checks that exactly one tile starts out selected, and throws otherwise.
        var (inUse, other) =
            (grid.InstantiatedItems.Single(tile => tile.IsSelected), grid.InstantiatedItems.First(tile => !tile.IsSelected));
        Host.Tap(other.UrlValue);
        Check("it is pending", grid.PendingConfigSelection == other.UrlValue.Text && !inUse.IsSelected);
        Host.Run(0.3f);
        Picture("picked");

        Step("pick the one in use again");
        Host.Tap(inUse.UrlValue);
        // Going back to the connection in use clears the pending choice to null.
        Check("nothing is pending", grid.PendingConfigSelection is null);
    }
}
