/*
 * Runs a first start whose content comes from a scripted server, and waits first for the page's
 * fill to reach 0.64 and then for its trouble notice. The server lives until the end of the using
 * block.
 */
using Tidecall.Game.Bundles;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>A first start against a content server that lacks a bundle.</summary>
public sealed class DownloadScene : TestScene
{
    protected override void Play()
    {
        var server = new ScriptedHttp();
        var game = Use(new TestGame()).WithContentHost(server.Url);
        using (server)
        {
            // The filter turns down this one path, and that is what brings up the notice awaited
            // below.
            game.ServeBundles(server, path => path != "/items/item_coins");
            game.Start().ToDownloadPage();
            var page = Scenes.Find<BundlesDownloadPage>()!;
            game.RunWithServerUntil(() => page.FillImage.FillAmount >= 0.64f);
            Picture("filling");

            Step("the missing bundle is reported");
            game.RunWithServerUntil(() => page.TroubleNotice.Active);
        }
    }
}
