/*
 * Runs three checks on how the game starts and restarts. Two drive a whole TestGame, one through a
 * doubled restart request and one through a start with a changed version number. The third uses a
 * bare MainLoader with small Module objects that write their calls into one shared list, so the
 * order of calls can be compared as text.
 */
using Tidecall.Game.App;
using Tidecall.Game.Common;
using Tidecall.Game.Shell;
using Tidecall.Scripted;
using Operation = Tidecall.Game.App.ClientUpdateSettings.Operation;

namespace Tidecall.Game.Tests.App;

public sealed class ShellTests
{
    [Fact]
    public void Doubled_restart_requests_end_in_exactly_one_new_session()
    {
        using var game = new TestGame().Start();
        game.LoadUntil(() => Scenes.Get("Loader") is not null);
        // Both are taken before the restart, because resolving them afterwards asks the session
        // that is current by then.
        var (first, hub) = (game.Service<GetMainScopeCancellationToken>()(), game.Service<IMessageHub>());

        var lifecycle = game.Service<IApplicationConnectedLifecycleManager>();
        lifecycle.DestroyAndRestartLifeCycleTask();
        lifecycle.DestroyAndRestartLifeCycleTask();
        game.Frames(3);
        // Taken after three frames but checked only after ten more, so a second restart carried
        // out late would cancel this token and show up.
        var second = game.Service<GetMainScopeCancellationToken>()();
        game.Frames(10);

        Assert.Equal((true, false), (first.IsCancellationRequested, second.IsCancellationRequested));
        Assert.Single(Scenes.FindAll<LoaderScope>());
        Assert.Same(hub, game.Service<IMessageHub>());
    }

    [Theory]
    [InlineData("1.2.0", "1.3.0", "AssetBundles other")]
    [InlineData("1.3.0", "1.3.0", "AssetBundles manifest authToken other")]
    [InlineData("2.0.0", "1.3.0", "AssetBundles manifest authToken other")]
    [InlineData("damaged", "1.0.1", "other")]
    public void An_update_clears_what_the_newer_entries_name(string stored, string running, string left)
    {
        using var game = new TestGame();
        Resources.Override("ResourcesAssets/GameSettings/ClientUpdateSettings", new ClientUpdateSettings
        {
            CompatibilityList =
            [
                new() { Version = "1.2.0", Operation = Operation.ClearAssetBundles },
                new() { Version = "next", Operation = Operation.ClearPreferences },
                new() { Version = "1.3.0", Operation = Operation.ClearConfigurationFiles | Operation.ClearAuthToken },
            ],
        });
        string[] folders = ["AssetBundles", "manifest"], keys = ["authToken", "other"];
        Array.ForEach(folders, DataFolder.Files.CreateFolder);
        Array.ForEach(keys, key => Preferences.SetString(key, "x"));
        Preferences.SetString("currentVersion", stored);
        Device.Current.ProgramVersion = running;

        // The list, folders and keys must be in place before this call, since the start does the
        // clearing and then stores the running version.
        game.Start();

        Assert.Equal(left, string.Join(' ', folders.Where(DataFolder.Files.FolderExists).Concat(keys.Where(Preferences.HasKey))));
        Assert.Equal(running, Preferences.GetString("currentVersion"));
    }

    [Fact]
    public void The_main_loader_tells_its_modules_and_then_announces_once()
    {
        var (loader, calls) = (new MainLoader(), new List<string>());
        var (quick, slow) = (new Module("quick", calls, doneAtOnce: true), new Module("slow", calls, doneAtOnce: false));
        loader.OnExecutionDone += () => calls.Add("announced");
        loader.Initialize();
        // The second quick is refused, as a module can be subscribed just once.
        Assert.Equal([true, true, false], new[] { quick, slow, quick }.Select(loader.SubscribeModule));

        loader.Start();
        // Quick has reported from inside its own start, so this report is the last one missing.
        // The repeat changes nothing, and a module that comes late is started at once without a
        // second announcement.
        slow.Report();
        slow.Report();
        loader.SubscribeModule(new Module("late", calls, doneAtOnce: true));

        Assert.Equal("quick.start slow.start quick.all slow.all announced late.start", string.Join(' ', calls));
    }

    private sealed class Module(string name, List<string> calls, bool doneAtOnce) : ILoaderModule
    {
        public event Action<ILoaderModule>? OnExecutionDone;

        public void Report() => OnExecutionDone?.Invoke(this);

        public void StartExecution()
        {
            calls.Add($"{name}.start");
            if (doneAtOnce)
                Report();
        }

        public void OnAllExecutionsFinished() => calls.Add($"{name}.all");
    }
}
