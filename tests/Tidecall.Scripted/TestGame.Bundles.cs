using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;

namespace Tidecall.Scripted;

public partial class TestGame
{
    /// <summary>Before the start: fetches bundles from there instead of from the folder beside the program.</summary>
    public TestGame WithContentHost(string url)
    {
        Resources.Override(Resources.PathsIn("AssetBundlesConfigurations/Live").First(), new AssetBundleConfig { BucketUrl = url });
        return this;
    }

    /// <summary>Lets a server answer with the game's own bundles, or with an error for what is not available just then.</summary>
    public void ServeBundles(ScriptedHttp server, Func<string, bool> isAvailable, int error = 404)
    {
        var bundles = new SafeFolder(Path.Combine(Options.ContentFolder, "Bundles"));
        foreach (var file in bundles.ListFiles(".", recursive: true))
            server.Answer($"/{file}", () => isAvailable($"/{file}") ? new HttpAnswer(200, bundles.ReadBytes(file)) : new HttpAnswer(error));
    }

    /// <summary>Plays a started game up to the download page, giving consent on the way.</summary>
    public void ToDownloadPage()
    {
        LoadUntil(() => IsInFront(SMItem.SMPopup.GdprPopup));
        this.Tap(Scenes.Find<GdprPopup>()!.ConfirmButton);
        RunWithServerUntil(() => IsInFront(SMItem.SMScreen.BundlesDownloadPage));
    }

    /// <summary>Steps a few times faster than real time, which leaves a server's answers time to arrive.</summary>
    public void RunWithServerUntil(Func<bool> condition, float step = FrameSeconds) => RunUntil(
        () =>
        {
            Thread.Sleep(2);
            return condition();
        },
        seconds: 120,
        step);
}
