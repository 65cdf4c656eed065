/*
 * Checks how a group of asset bundles is downloaded, cached, loaded and released, using a rig with
 * its own server and cache. A test publishes bundles to the server and opens the group so that it
 * reads the manifest, then requests bundles on behalf of holders. The rig steps the game until a
 * request finishes or everything settles. Results are read from the order of downloads, the files
 * in the cache, the logged problems and the group's own state. Holders matter throughout: a
 * bundle's place in memory depends on who has asked for it and not yet let go.
 */
using Tidecall.Game.Bundles;
using static Tidecall.Game.Bundles.PriorityLayer;

namespace Tidecall.Game.Tests.Bundles;

public sealed class BundleGroupTests : IDisposable
{
    private readonly BundleRig rig = new();

    private AsynchAssetBundleManager Group => rig.Group;

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Only_a_bundle_that_changed_is_fetched_again()
    {
        rig.Publish("rod");
        rig.Publish("net");
        Group.SetAutoDownload(true);
        rig.Open("rod", "net");
        Assert.Equal(["items", "net", "net.cache", "rod", "rod.cache"], rig.CacheFiles);

        // Only the content of one bundle changes, so a third download is expected for it and none
        // for the other.
        rig.Publish("net", BundleRig.Bundle("mended net"));
        rig.Open();
        Assert.Equal(["rod", "net", "net"], rig.Downloaded);
        Assert.Equal("mended net", rig.Load("net"));
    }

    /// <summary>
    /// The layer decides first, then the grade within it: a grade of 100 in the low layer still
    /// comes last. Among bundles of equal priority the awaited one leads, and the remaining two go
    /// in the order in which they were asked for.
    /// </summary>
    [Fact]
    public void Downloads_go_by_priority_then_by_who_is_awaited_then_by_who_asked_first()
    {
        // Exactly the reverse of the expected order, so downloading in the order of naming cannot
        // pass.
        string[] names = ["low", "late", "early", "awaited", "graded", "high"];
        Array.ForEach(names, name => rig.Publish(name));
        rig.Open(names);
        // Paused until every wish is known; otherwise the first bundle allowed would start before
        // the priorities are set.
        Group.IsPaused = true;
        Group.SetBundleAsDownloadable("early", true);
        // Lets frames pass so that this request is older than those made for all bundles next.
        rig.Frames();
        Group.SetAllBundlesAsDownloadable(true);
        Group.RequestLoadBundle("awaited", rig);
        Group.SetBundlePriority("low", Low, grade: 100);
        Group.SetBundlePriority("high", High);
        Group.SetBundlePriority("graded", Standard, grade: 5);
        // Moves from the standard to the high layer. That counts as a promotion although the grade
        // falls from 5 to 2.
        Group.SetBundlePriority("graded", High, grade: 2, promoteOnly: true);
        Group.IsPaused = false;
        rig.Settle();

        Assert.Equal(["high", "graded", "awaited", "early", "late", "low"], rig.Downloaded);
    }

    [Fact]
    public void Dependencies_come_first_and_go_last_even_in_a_circle()
    {
        rig.Publish("boat", null, "hull");
        rig.Publish("hull", null, "plank");
        rig.Publish("plank");
        rig.Publish("hen", null, "egg");
        rig.Publish("egg", null, "hen");
        rig.Open("boat", "hen");

        Assert.Equal("boat", rig.Load("boat"));
        // The deepest dependency is fetched first: the hull needs the plank, and the boat needs
        // the hull.
        Assert.Equal(["plank", "hull", "boat"], rig.Downloaded);
        Assert.True(Group.IsBundleInRam("boat"));

        // The assets are let go before the clearing, so nothing holds the boat. Clearing it must
        // also take the hull and plank out of memory and cache, leaving only the manifest.
        rig.Items.FreeAllLoadedAssets(rig);
        Group.RequestClearBundle("boat");
        rig.Settle();
        Assert.Empty(Group.GetInRamBundles());
        Assert.Equal(["items"], rig.CacheFiles);
        // Hen and egg need each other, so a load that waited for all dependencies to be complete
        // first would never end.
        Assert.Equal("hen", rig.Load("hen"));
    }

    [Fact]
    public void Who_asks_and_lets_go_at_once_takes_nothing_from_a_bundle_that_is_still_in_memory()
    {
        rig.Publish("boat", null, "hull");
        rig.Publish("hull");
        rig.Open("boat");
        // On demand, a bundle nobody holds stays in memory, which is the state this test needs.
        Group.SetRamHandlingCriteria(new RAMHandlingCriteria(UnloadingCriteria.OnDemand, 0));
        rig.Load("boat");
        rig.Items.FreeAllLoadedAssets(rig);
        rig.Settle();

        // Both calls come before the next frame, so the request is withdrawn before it is worked
        // on. The bundle must still load afterwards.
        Group.RequestLoadBundle("boat", rig);
        Group.RequestUnloadBundle("boat", rig);
        rig.Settle();
        Assert.Equal("boat", rig.Load("boat"));
    }

    [Fact]
    public void What_a_broken_bundle_needs_does_not_stay_in_memory_for_its_sake()
    {
        rig.Publish("boat", null, "hull");
        // Three bytes that form no bundle, placed in the middle of the chain: the boat fails
        // because of it, while the plank below is sound.
        rig.Publish("hull", [1, 2, 3], "plank");
        rig.Publish("plank");
        rig.Open("boat", "hull");
        Assert.Null(rig.Load("boat"));
        rig.Items.FreeAllLoadedAssets(rig);
        rig.Settle();

        Assert.Empty(Group.GetInRamBundles());
        // The failed hull must also be struck from the plank's dependents, as a leftover entry
        // would keep the plank in use.
        Assert.Empty(Group.GetBundleState("plank")!.Usage.DependentBundles);
    }

    [Fact]
    public void A_missing_dependency_ends_the_wait_and_a_new_request_tries_again()
    {
        rig.Publish("boat", null, "hull");
        rig.Open("boat");
        Assert.Null(rig.Load("boat"));
        Assert.True(Group.HasCompromisedDownloads);

        rig.Publish("hull");
        // The group is not opened again; the new request alone makes it look for the hull once
        // more.
        Assert.Equal("boat", rig.Load("boat"));
    }

    [Fact]
    public void All_that_need_a_missing_bundle_are_given_up_at_once_and_go_on_without_it_when_they_no_longer_need_it()
    {
        string[] boats = ["boat", "raft"];
        Array.ForEach(boats, boat => rig.Publish(boat, null, "hull"));
        // Needs nothing and could be downloaded at any time. A count of zero when a wait ends thus
        // shows that the boat was given up before other downloads went on.
        rig.Publish("net");
        rig.Open([.. boats, "net"]);
        Group.SetBundlesPriority(boats, High);
        Group.SetBundleAsDownloadable("net", true);
        // The list starts both waits before either is finished; without it the second boat would
        // be asked for only after the first had failed.
        Assert.All(boats.Select(DownloadsWhileAwaiting).ToList(), count => Assert.Equal(0, rig.Finish(count)));

        // Published anew without the dependency, so opening again brings a manifest in which the
        // hull is no longer needed.
        Array.ForEach(boats, boat => rig.Publish(boat));
        rig.Open();
        Assert.Equal(boats, boats.Select(rig.Load));

        async Task<int> DownloadsWhileAwaiting(string boat)
        {
            await Group.WaitForLoadedBundle(boat, rig);
            return rig.Downloaded.Count;
        }
    }

    [Fact]
    public void Who_lets_go_and_asks_again_while_a_bundle_is_loading_holds_it()
    {
        rig.Publish("rod");
        rig.Open("rod");
        var other = new Holder();
        Task[] waits = [Group.WaitForLoadedBundle("rod", rig), Group.WaitForLoadedBundle("rod", other)];
        // Comes while the bundle is still loading. The first wait must nevertheless complete, and
        // the request after it must count as a new hold.
        Group.RequestUnloadBundle("rod", rig);
        rig.Finish(Group.WaitForLoadedBundle("rod", rig));
        Assert.All(waits, wait => Assert.True(wait.IsCompletedSuccessfully));
        Assert.Contains(rig, Group.GetBundleState("rod")!.Usage.Requestors);
    }

    [Fact]
    public void A_bundle_for_which_there_is_no_memory_stays_in_the_cache()
    {
        // Written while memory is not full, because building the object runs the same constructor
        // that later throws.
        rig.Publish("rod", ContentFile.Write(new Dictionary<string, object> { ["item"] = new LargeData() }));
        Group.SetAutoDownload(true);
        rig.Open("rod");
        LargeData.IsMemoryFull = true;
        Assert.Null(rig.Finish(Group.WaitForLoadedBundle("rod", rig)));
        Assert.Contains("no memory", rig.Problems.First().Text);

        LargeData.IsMemoryFull = false;
        Assert.NotNull(rig.Finish(Group.WaitForLoadedBundle("rod", new Holder())));
        // One download for two attempts: the failure was one of memory, so the cached file was
        // kept and used again.
        Assert.Equal(["rod"], rig.Downloaded);
    }

    [Fact]
    public void The_preferred_variant_is_used_and_replaces_the_cached_one_when_asked()
    {
        rig.Publish("sail.sd");
        rig.Publish("sail.hd");
        rig.Open("sail");
        // The first variant has not been published, so the choice falls to the next in the list.
        Group.SetActiveVariants(["xl", "hd", "sd"], autoDownloadChangedBundles: false);
        Assert.Equal("sail.hd", rig.Load("sail"));

        rig.Items.FreeAllLoadedAssets(rig);
        Group.SetActiveVariants(["sd"], autoDownloadChangedBundles: true);
        rig.Settle();
        // Asking for changed bundles to be downloaded swaps the cached file at once, and the
        // former variant leaves the cache.
        Assert.Equal(["items", "sail.sd", "sail.sd.cache"], rig.CacheFiles);
        Assert.Equal("sail.sd", rig.Load("sail"));
    }

    /// <summary>
    /// A budget of 1 is exceeded by the bundle and the largest budget is not, so the same policy
    /// gives both results. The other two policies get a budget of 0.
    /// </summary>
    [Theory]
    [InlineData(UnloadingCriteria.IfExceedMemoryBudget, 1, false)]
    [InlineData(UnloadingCriteria.IfExceedMemoryBudget, int.MaxValue, true)]
    [InlineData(UnloadingCriteria.OnDemand, 0, true)]
    [InlineData(UnloadingCriteria.Always, 0, false)]
    public void What_nobody_holds_leaves_memory_as_the_policy_says_and_at_the_latest_when_memory_is_low(
        UnloadingCriteria criteria, int budget, bool stays)
    {
        rig.Publish("rod");
        rig.Open("rod");
        Group.SetRamHandlingCriteria(new RAMHandlingCriteria(criteria, budget));
        var (other, released) = (new Holder(), false);
        rig.Finish(rig.Items.WaitForLoadedAsset(rig, "rod", "item"))!.Sprite!.Released += _ => released = true;
        Assert.True(rig.Items.WaitForLoadedBundle(other, "rod").IsCompletedSuccessfully);

        rig.Items.FreeAllLoadedAssets(rig);
        // Another holder remains, so even low memory must not take the bundle away.
        Device.Current.ReportLowMemory();
        rig.Settle();
        Assert.False(released);

        rig.Items.FreeAllLoadedAssets(other);
        rig.Settle();
        Assert.Equal(!stays, released);
        Device.Current.ReportLowMemory();
        // Checked without another frame, so the report itself must release what the policy had
        // kept.
        Assert.True(released);
    }

    [Fact]
    public void A_file_damaged_in_the_cache_is_fetched_again()
    {
        rig.Publish("rod");
        Group.SetAutoDownload(true);
        rig.Open("rod");
        // A well-formed bundle with other content, so it can be refused only by comparing it with
        // what the manifest promises, not because it is unreadable.
        DataFolder.Files.WriteBytes("AssetBundles/items/rod", BundleRig.Bundle("rot"));

        Assert.Equal("rod", rig.Load("rod"));
        Assert.Contains("is refused", Assert.Single(rig.Problems).Text);
    }

    [Fact]
    public void A_bundle_that_names_a_foreign_type_is_refused_with_one_line()
    {
        // Maps each byte to one character and back, so everything outside the replaced name
        // survives. Both names have 14 letters after the dot, which keeps lengths in the file
        // correct.
        var text = System.Text.Encoding.Latin1;
        var forged = text.GetString(BundleRig.Bundle("rod")).Replace("Bundles.ItemBundleData", "Bundles.DownloadHelper");
        rig.Publish("rod", text.GetBytes(forged));
        rig.Open("rod");

        Assert.Null(rig.Finish(Group.WaitForLoadedBundle("rod", rig)));
        Assert.Contains("is no type of authored data", Assert.Single(rig.Problems).Text);
        // The file is fetched four times before the group gives up, yet only one problem is logged
        // and nothing stays in the cache.
        Assert.Equal(4, rig.Downloaded.Count);
        Assert.Equal(["items"], rig.CacheFiles);
    }

    [Theory]
    [InlineData("../../precious")]
    [InlineData("/precious")]
    [InlineData("..\\..\\precious")]
    public void No_name_leads_out_of_the_groups_folder(string name)
    {
        // The group's files lie two folders below this one, so the first name would lead exactly
        // here if it were followed.
        DataFolder.Files.WriteText("precious", "mine");
        rig.Publish("rod");
        rig.Open(name);
        Assert.Null(rig.Finish(Group.WaitForLoadedBundle(name, rig)));

        // Tries removal directly as well, since the group itself might stop the name before it
        // reaches the file layer.
        var files = ExecutorRetriever.Retrieve().DeclareGroup(Group.GroupData!);
        Assert.False(files.RemoveBundle(name));
        Assert.Equal("mine", DataFolder.Files.ReadText("precious"));
        Assert.Equal(["items"], rig.CacheFiles);
    }

    [Fact]
    public void A_bundle_that_is_resident_in_another_form_does_not_stall_the_group()
    {
        rig.Publish("rod");
        rig.Open();
        // The same bundle is loaded first in unmanaged form and then asked for as managed, while
        // the earlier form is still in memory.
        Group.DeclareBundle("rod", managed: false);
        Assert.IsType<UnmanagedBundleLoadedData>(rig.Finish(Group.WaitForLoadedBundle("rod", rig)));
        Group.DeclareBundle("rod", managed: true);
        Assert.Equal("rod", rig.Load("rod"));

        // Resetting without unloading leaves the bundle in memory while the group forgets it, so
        // loading again has to cope with one that is already there.
        Group.ResetGroup(unloadAllGroupBundles: false);
        Group.RequestLoadGroup();
        Assert.Equal("rod", rig.Load("rod"));
    }

    [Fact]
    public void A_bundle_without_a_usable_address_is_given_up_until_it_is_asked_for_again()
    {
        rig.Publish("rod");
        rig.Open("rod");
        // Kept so that the second attempt differs from the first only in the address.
        var host = ExecutorRetriever.Retrieve().SourceUrlHost;
        ExecutorRetriever.Retrieve().SourceUrlHost = "file://neighbour/share";
        Assert.Null(rig.Load("rod"));
        Assert.Equal(DownloadError.Other, Group.GetBundleState("rod")!.DownloadTrouble);

        ExecutorRetriever.Retrieve().SourceUrlHost = host;
        Assert.Equal("rod", rig.Load("rod"));
    }

    /// <summary>
    /// The first is no manifest at all. The second is well formed, but each of its 9000 entries
    /// needs the next, so following it by plain recursion would go 9000 calls deep.
    /// </summary>
    public static TheoryData<string, byte[]> BadManifests => new()
    {
        { "a page", "<html>Please pay for your Wi-Fi</html>"u8.ToArray() },
        { "a chain", new GroupManifest([.. Enumerable.Range(0, 9000).Select(i => new GroupManifest.Entry($"{i}", "", [$"{i + 1}"]))]).ToBytes() },
    };

    [Theory]
    [MemberData(nameof(BadManifests), DisableDiscoveryEnumeration = true)]
    public void A_bad_manifest_does_not_replace_the_good_one(string _, byte[] manifest)
    {
        rig.Publish("rod");
        rig.Open("rod");
        rig.Server.WriteBytes("items/items", manifest);
        // Names the head of the chain, so its dependencies would be followed if that manifest were
        // accepted.
        rig.Open("0");

        // The group stays ready on the old manifest and reports the trouble separately, so the
        // known bundle still loads.
        Assert.Equal((true, DownloadError.ServerError), (Group.IsReady, Group.ManifestTrouble));
        Assert.Equal("rod", rig.Load("rod"));
    }

    [Fact]
    public void Waits_end_with_none_when_there_is_no_manifest()
    {
        Group.DeclareBundle("rod", managed: true);
        // Begun before the group is opened, so it tests a wait that is already pending when the
        // manifest fails; the load below tests one begun afterwards.
        var early = Group.WaitForLoadedBundle("rod", new Holder());
        rig.Open();
        Assert.Null(rig.Finish(early));
        Assert.Null(rig.Load("rod"));
    }

    [Fact]
    public void A_cancelled_waiter_lets_go_and_leaves_the_others_waiting()
    {
        rig.Publish("rod");
        rig.Open("rod");
        using var cancellation = new CancellationTokenSource();
        var quitter = new Holder();
        // Only the first wait has the token, but both belong to the same holder. Cancelling gives
        // up the holder's claim, so the second wait ends with it.
        Task[] cancelled = [Group.WaitForLoadedBundle("rod", quitter, cancellation.Token), Group.WaitForLoadedBundle("rod", quitter)];
        var patient = Group.WaitForLoadedBundle("rod", rig);
        cancellation.Cancel();

        Assert.All(cancelled, wait => Assert.True(wait.IsCanceled));
        Assert.NotNull(rig.Finish(patient));
        Assert.Same(rig, Assert.Single(Group.GetBundleState("rod")!.Usage.Requestors));
    }

    [Fact]
    public void A_scene_can_be_added_while_its_bundle_is_held()
    {
        var scene = new SceneObject { new SceneObject("Rock") };
        // The content is a scene object, which makes the loaded data a scene bundle. The scene is
        // later added by the last part of this key.
        rig.Publish("reef", ContentFile.Write(new Dictionary<string, object> { ["Scenes/Reef"] = scene }));
        rig.Open("reef");
        Assert.IsType<SceneBundleLoadedData>(rig.Finish(Group.WaitForLoadedBundle("reef", rig)));
        rig.Finish(Scenes.Add("Reef"));
        Assert.Equal("Rock", Assert.Single(Scenes.Get("Reef")!.Roots).Name);
    }

    /// <summary>
    /// Fails while being built when the flag is set, which imitates a lack of memory at the moment
    /// a bundle's content is read.
    /// </summary>
    private sealed class LargeData : Asset
    {
        public LargeData()
        {
            if (IsMemoryFull)
                throw new OutOfMemoryException();
        }

        /// <summary>
        /// Static because the reader creates the object itself and the test has no instance to set
        /// it on.
        /// </summary>
        public static bool IsMemoryFull { get; set; }
    }
}
