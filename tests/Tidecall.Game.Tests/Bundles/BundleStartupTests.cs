/*
 * Runs whole games against a content folder or a scripted server and checks how bundles are
 * fetched, cached, released and retried from start to title. Each test builds a TestGame on the
 * same temporary folder, brings it to a screen, and then steps it until a condition holds. A
 * second game on that folder, or a restart of the running one, meets the cache that the earlier
 * session left. Tests with a ScriptedHttp server also give its threads real time to answer between
 * steps.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Bundles;

public sealed class BundleStartupTests : IDisposable
{
    /// <summary>
    /// Outlives the single games of a test, so whatever one game caches is there for the next.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_first_start_fills_the_cache_by_region_and_a_second_copies_nothing()
    {
        using (var game = new TestGame(folder).Start().ToTitle())
        {
            game.RunUntil(() => game.Service<BundlesDownloadService>().GetDownloadCount(null) == 0);
            var regions = game.Service<Model>().GetAll<RegionEntry>().Take(3);
            var environments = AssetBundlesControl.GetManager(BundleGroups.Environments)!;
            var seas = regions.Select(region => environments.GetBundleState(region.Environment!.AssetBundle)!);
            // The first region is cached at standard priority and the second at low. The third is
            // not fetched, so its state is still without a cached file.
            Assert.Equal(
                [(true, PriorityLayer.Standard), (true, PriorityLayer.Low), (false, PriorityLayer.Standard)],
                seas.Select(sea => (sea.StoringState == StoringState.InCache, sea.Priority.Layer)));
            Assert.NotNull(game.Service<GetTutorialsList>()());
            Assert.Empty(game.Problems);
        }

        var written = Records();
        // Guards the comparison below, which two empty sets of records would also pass.
        Assert.True(written.Count > 100);
        // A record holds a usage time beside its hash, so one written anew by this game would
        // carry a time from 2031 and its text would differ.
        using var again = new TestGame(folder, startTime: new DateTime(2031, 1, 1, 0, 0, 0, DateTimeKind.Utc)).Start().ToTitle();
        again.Run(1);
        Assert.Equal(written, Records());
    }

    [Fact]
    public void A_restart_unloads_every_bundle_and_the_next_session_loads_them_again()
    {
        using var game = new TestGame(folder).Start().ToTitle();
        var first = game.Finish(game.Service<ItemsBundleService>().WaitForLoadedAsset(new Holder(), "item_coins", "item_coins"))!;
        // Released is the sign that the old asset was really unloaded. Waiting for it before
        // ToTitle keeps the second load from being mistaken for the first.
        var released = false;
        first.Released += _ => released = true;

        game.Service<IApplicationConnectedLifecycleManager>().DestroyAndRestartLifeCycleTask();
        game.RunUntil(() => released);
        game.ToTitle();
        var second = game.Finish(game.Service<ItemsBundleService>().WaitForLoadedAsset(new Holder(), "item_coins", "item_coins"));
        Assert.NotNull(second);
        Assert.NotSame(first, second);
    }

    [Fact]
    public void A_session_that_ends_before_its_first_fight_lets_go_of_the_enemies()
    {
        using var game = new TestGame(folder).Start().ToSea();
        var entities = AssetBundlesControl.GetManager(BundleGroups.Entities)!;
        // Looks through the current requestors at each call, so the same function serves before
        // and after the restart.
        List<EnemyController> Holders() =>
            [.. entities.BundleStates.SelectMany(state => state.Usage.Requestors).OfType<EnemyController>()];
        // Waits until an enemy controller has its enemy while holding a bundle; without this the
        // final assert could pass because nobody had ever held one.
        game.RunUntil(() => Holders().Exists(enemy => enemy.Enemy is not null));
        game.Service<IApplicationConnectedLifecycleManager>().DestroyAndRestartLifeCycleTask();
        game.RunUntil(() => ScreenManager.Instance is null);
        Assert.Empty(Holders());
    }

    [Fact]
    public void Without_its_content_host_the_game_starts_from_the_cache()
    {
        using (var first = new TestGame(folder).Start().ToTitle())
            first.Run(1);

        // The folder behind this address does not exist, so the manifests can't be fetched. The
        // game logs the problem but still reaches the title with what the first game cached.
        using var game = new TestGame(folder).WithContentHost("file:///nowhere").Start().ToTitle();
        Assert.Contains(game.Problems, line => line.Text == "Failed to download asset bundles");
        Assert.NotNull(game.Service<GetTutorialsList>()());
    }

    [Theory]
    [InlineData("/items/items")]
    [InlineData("/tutorials/tutorials_list")]
    public void The_download_page_tells_of_a_missing_file_until_it_arrives_and_asks_for_it_with_restraint(string missing)
    {
        using var server = new ScriptedHttp();
        using var game = new TestGame(folder).WithContentHost(server.Url);
        // Read by the server's answers on other threads while the test changes it, hence the
        // Volatile calls.
        var isMissing = true;
        game.ServeBundles(server, path => path != missing || !Volatile.Read(ref isMissing));
        game.Start().ToDownloadPage();
        var page = Scenes.Find<BundlesDownloadPage>()!;
        game.RunWithServerUntil(() => page.TroubleNotice.Active && page.FillImage.FillAmount > 0.1f);
        Assert.True(page.FillImage.FillAmount < 1);
        Assert.Equal(DownloadError.ServerError, Assert.Single(page.TroubleTexts, text => text.Value.Object.Active).Key);
        // Lets the first round of downloads run out, so that the count taken next is followed only
        // by repeated requests.
        game.RunWithServerUntil(() => AssetBundlesControl.GetAllManagers().All(manager => !manager.IsWorking));
        var requests = server.Requests.Count;
        // At 0.25 s a step, the minute takes 240 steps. The short sleep gives the server's threads
        // time to answer each request.
        for (var end = Clock.RealTime + 60; Clock.RealTime < end; Thread.Sleep(2))
        {
            game.Step(0.25f);
            Assert.True(page.TroubleNotice.Active);
        }

        // Six to 24 requests in 60 s means one every 10 s at the slowest and one every 2.5 s at
        // the fastest.
        Assert.InRange(server.Requests.Count - requests, 6, 24);

        // Subscribed before the file becomes available, so that the one message sent on leaving
        // the page can't be missed.
        var departures = new Departures();
        game.Service<IMessageHub>().Subscribe(departures);
        Volatile.Write(ref isMissing, false);
        game.RunWithServerUntil(() => game.Service<ScreenManager>().IsForegroundItem(SMItem.SMScreen.InitialPage));
        Assert.Equal(1, departures.Count);
        game.RunUntil(() => game.Service<GetTutorialsList>()() is not null, seconds: 1);
    }

    [Fact]
    public void A_content_host_in_trouble_is_asked_ever_more_rarely_and_for_everything_once_it_is_well()
    {
        using var server = new ScriptedHttp();
        using var game = new TestGame(folder).WithContentHost(server.Url);
        var isWell = false;
        game.ServeBundles(server, _ => Volatile.Read(ref isWell), error: 500);
        game.Start();
        while (Clock.RealTime < 60)
        {
            Thread.Sleep(2);
            game.Step(0.05f);
            // The popup stands in the way of the start, so it is confirmed whenever it is in
            // front.
            if (game.IsInFront(SMItem.SMPopup.GdprPopup))
                game.Tap(Scenes.Find<GdprPopup>()!.ConfirmButton);
        }

        Assert.InRange(server.Requests.Count, 10, 100);
        Volatile.Write(ref isWell, true);
        game.RunWithServerUntil(() => game.IsInFront(SMItem.SMScreen.InitialPage));
        // Recovery has at most 40 s after the first minute, so the growing pauses between requests
        // must stay short enough to notice it in time.
        Assert.InRange(Clock.RealTime, 60, 100);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_content_host_that_never_answers_is_soon_named(bool hasManifests)
    {
        using var server = new ScriptedHttp();
        using var game = new TestGame(folder).WithContentHost(server.Url);
        foreach (var file in Directory.GetFiles(Path.Combine(game.Options.ContentFolder, "Bundles"), "*", SearchOption.AllDirectories))
        {
            var (group, name) = (Path.GetFileName(Path.GetDirectoryName(file)), Path.GetFileName(file));
            // A manifest bears the name of its group, as in /icons/icons. With hasManifests only
            // those files are answered; a null answer leaves the request hanging.
            server.Answer($"/{group}/{name}", () => hasManifests && name == group ? new HttpAnswer(200, File.ReadAllBytes(file)) : null);
        }

        game.Start().ToDownloadPage();
        // Compares (name != group) with hasManifests. When manifests are served it waits for the
        // first request for another file, such as /icons/x; otherwise it waits for a manifest.
        // Only then does the 15 s limit for the notice begin.
        game.RunInRealTimeUntil(() => server.Requests.Any(path => path.Split('/') is [_, var group, var name] && name != group == hasManifests));
        var page = Scenes.Find<BundlesDownloadPage>()!;
        game.RunUntil(() => page.TroubleNotice.Active, seconds: 15);
        Assert.Equal(DownloadError.NetworkUnstable, Assert.Single(page.TroubleTexts, text => text.Value.Object.Active).Key);
        Assert.InRange(Clock.RealTime, 0, 30);
    }

    /// <summary>
    /// Two failures leave the third update to succeed, three use up the chances, and a single
    /// unanswered request counts as one failure, after which the next update succeeds.
    /// </summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    [InlineData(1, true, true)]
    public void A_manifest_gets_three_chances(int failedUpdates, bool arrives, bool isSilent = false)
    {
        using var server = new ScriptedHttp();
        using var game = new TestGame(folder).WithContentHost(server.Url);
        game.ServeBundles(server, _ => true);
        // With one attempt per download, each update of the manifest makes one request, so
        // counting requests counts updates.
        DownloadHelper.Current.DownloadAttempts = 1;
        var manifest = File.ReadAllBytes(Path.Combine(game.Options.ContentFolder, "Bundles/icons/icons"));
        var updates = 0;
        // Set after ServeBundles so that it takes the place of the general answer for this path.
        // The server may call it from another thread, hence the interlocked count.
        server.Answer("/icons/icons", () =>
            Interlocked.Increment(ref updates) > failedUpdates ? new HttpAnswer(200, manifest) : isSilent ? null : new HttpAnswer(503));

        game.Start().ToDownloadPage();
        Assert.Equal(arrives, game.Problems.All(line => line.Text != "Failed to download asset bundles"));
    }

    [Fact]
    public void The_content_beside_the_program_is_found_whatever_its_folder_is_called()
    {
        // Each odd character has a meaning or an escape in an address: a # or ? left bare would
        // cut the path short, and a literal %20 must not come back as a space.
        using var host = new TestHost(contentFolder: "Zoë's 100%20 #1?");
        var config = new AssetBundleConfig { BucketUrl = $"{AssetBundleConfig.ContentFolder}/Bundles" };
        Assert.Equal(Path.Combine(host.Options.ContentFolder, "Bundles"), new Uri(config.ResolvedBucketUrl).LocalPath);
    }

    [Fact]
    public void Another_content_host_empties_the_cache()
    {
        using var game = new TestGame(folder).Start().ToTitle();
        // No manifest names this file, so no download would overwrite or restore it, and its
        // absence later shows that the cache was emptied.
        DataFolder.Files.WriteText("AssetBundles/items/stray", "from the first host");
        // Leads to the game's own content folder, so after the cache is emptied the bundles can be
        // had again and no problem is logged.
        var sameFolder = new Uri(Path.Combine(game.Options.ContentFolder, "Bundles")).AbsoluteUri + "/";
        game.WithContentHost(sameFolder).Service<IApplicationConnectedLifecycleManager>().DestroyAndRestartLifeCycleTask();
        game.RunUntil(() => ScreenManager.Instance is null);
        game.ToTitle();

        Assert.False(DataFolder.Files.FileExists("AssetBundles/items/stray"));
        Assert.NotNull(game.Finish(game.Service<ItemsBundleService>().WaitForLoadedAsset(new Holder(), "item_coins", "item_coins")));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_new_stage_fetches_the_region_after_its_own()
    {
        using var game = new TestGame(folder).Start().ToSea();
        var (model, environments) = (game.Service<Model>(), AssetBundlesControl.GetManager(BundleGroups.Environments)!);
        var regions = model.GetAll<RegionEntry>();
        Assert.False(environments.IsBundleInCache(regions[2].Environment!.AssetBundle));

        // Moves the player to the first stage of the second region, regions[1]. The service, told
        // directly of the change, must then fetch regions[2], the one that follows.
        game.Service<TeamService>().TeamState.StageId = model.StagesSorted.First(stage => stage.Region == regions[1]).Id;
        game.Service<BundlesDownloadService>().OnMessageReceived(new Message.State.MainPlotStageChanged(), consumed: false);
        game.RunUntil(() => environments.IsBundleInCache(regions[2].Environment!.AssetBundle));
    }

    /// <summary>
    /// The budget does not simply grow with memory: a device that reports 0 MB gets 1024, more than
    /// one with 6000.
    /// </summary>
    [Theory]
    [InlineData(0, 1024)]
    [InlineData(1999, 768)]
    [InlineData(6000, 896)]
    public void The_memory_budget_suits_the_device(int megabytes, int budget)
    {
        using var host = new TestHost();
        Device.Current.MemoryMegabytes = megabytes;
        new RamBudgetService(BuiltInModel.Instance, new EngineLogger()).Initialize();
        // Single also requires that the service logs exactly one line.
        Assert.Contains($"budget to {budget} MB", Assert.Single(host.Log).Text);
    }

    /// <summary>
    /// Maps the full path of each cache record to its text, so that comparing two results shows
    /// added, missing and rewritten records alike.
    /// </summary>
    private Dictionary<string, string> Records() =>
        Directory.GetFiles(folder, "*.cache", SearchOption.AllDirectories).ToDictionary(path => path, File.ReadAllText);

    private sealed class Departures : IMessageReceiver<Message.Tracking.BundlesDownloaded>
    {
        public int Count { get; private set; }

        public MessageAction OnMessageReceived(Message.Tracking.BundlesDownloaded message, bool consumed)
        {
            Count++;
            return MessageAction.Ignored;
        }
    }
}
