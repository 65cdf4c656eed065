/*
 * Downloads the rod bundle and a few plain files over HTTP and checks the reasons for failure, the
 * number of attempts and what is left on disk. Start loads the manifest from the rig's own folder
 * and then turns SourceUrlHost to the scripted server, where each test decides how a path is
 * answered. AssertRodArrives closes the bundle tests by showing that a good answer still leads to
 * a complete cache.
 */
using Tidecall.Game.Bundles;

namespace Tidecall.Game.Tests.Bundles;

/// <summary>Against a real server on loopback.</summary>
public sealed class DownloadTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;
    private readonly ScriptedHttp server = new();
    /// <summary>
    /// The long sprite name is there for size: answers that stop after 100 bytes must end well
    /// inside the bundle.
    /// </summary>
    private readonly byte[] rod = BundleRig.Bundle(new string('r', 4000));
    private BundleRig rig = null!;

    public DownloadTests() => Start();

    public enum Trouble { Cut, NotFound, Unavailable, ShortBody, Damaged, Silent, Stalled, FullDisk }

    public void Dispose()
    {
        rig.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(Trouble.Cut, ErrorReason.NetworkError, 3)]
    [InlineData(Trouble.NotFound, ErrorReason.InternalError, 3)]
    [InlineData(Trouble.Unavailable, ErrorReason.NetworkError, 3)]
    [InlineData(Trouble.ShortBody, ErrorReason.NetworkError, 1)]
    [InlineData(Trouble.Damaged, ErrorReason.NetworkError, 1)]
    [InlineData(Trouble.Silent, ErrorReason.Timeout, 1)]
    [InlineData(Trouble.Stalled, ErrorReason.Timeout, 1)]
    [InlineData(Trouble.FullDisk, ErrorReason.IOException, 1)]
    public void A_failed_download_has_a_reason_and_leaves_nothing_behind(Trouble trouble, ErrorReason expected, int attempts)
    {
        // Where the system has no /dev/full, this row ends without checking anything.
        if (trouble == Trouble.FullDisk && !File.Exists("/dev/full"))
            return;
        // The link sits where the download writes its temporary file. Every write to /dev/full
        // fails as on a disk without space.
        if (trouble == Trouble.FullDisk)
            File.CreateSymbolicLink(DataFolder.Files.FullPath("AssetBundles/items/rod_md_.tmp"), "/dev/full");
        // Cut and Stalled both stop after 100 bytes, but only Cut closes the connection. ShortBody
        // is a complete answer with too few bytes. Damaged keeps the length and changes the last
        // byte, so the length can't give it away.
        server.Answer("/items/rod", () => trouble switch
        {
            Trouble.Cut => new HttpAnswer(200, rod) { StopsAfter = 100, HangsUp = true },
            Trouble.NotFound => new HttpAnswer(404),
            Trouble.Unavailable => new HttpAnswer(503),
            Trouble.ShortBody => new HttpAnswer(200, rod[..100]),
            Trouble.Damaged => new HttpAnswer(200, [.. rod[..^1], 77]),
            Trouble.Silent => null,
            Trouble.Stalled => new HttpAnswer(200, rod) { StopsAfter = 100 },
            _ => new HttpAnswer(200, rod),
        });

        var (ended, reason) = (false, (ErrorReason?)null);
        var files = ExecutorRetriever.Retrieve().DeclareGroup(rig.Group.GroupData!);
        files.DownloadBundle("rod", error => (ended, reason) = (true, error));
        if (expected == ErrorReason.Timeout)
        {
            // A silent server gives no byte of the bundle, so progress stops around half; a
            // stalled one has sent 100 bytes, so progress must be a little past half.
            var standstill = trouble == Trouble.Silent ? 0.49f : 0.51f;
            rig.RunInRealTimeUntil(() => server.Requests.Contains("/items/rod") && files.GetDownloadProgress("rod") > standstill);
            // The standstill is reached in real time first, and then the rig's clock is moved past
            // the time limit.
            rig.Run(trouble == Trouble.Silent ? 12.1f : 7.1f);
        }

        // The callback alone is not enough: the cache must also be back to just the manifest, with
        // no temporary file left.
        rig.RunInRealTimeUntil(() => ended && rig.CacheFiles is ["items"], seconds: 4);
        Assert.Equal((expected, attempts), (reason, server.Requests.Count(path => path == "/items/rod")));

        server.Answer("/items/rod", () => new HttpAnswer(200, rod));
        AssertRodArrives();
    }

    [Fact]
    public void A_program_that_ends_in_mid_download_fetches_the_bundle_whole_at_its_next_start()
    {
        server.Answer("/items/rod", () => new HttpAnswer(200, rod) { StopsAfter = 100 });
        rig.Group.SetBundleAsDownloadable("rod", true);
        rig.RunInRealTimeUntil(() => rig.Group.GetBundleDownloadProgress("rod") > 0.51f);
        // Names are noted before Dispose, which leads to the temporary file being removed.
        var leftByKill = rig.CacheFiles.Except(["items"]).ToList();
        rig.Dispose();
        Eventually.True(() => !File.Exists($"{folder}/AssetBundles/items/rod_md_.tmp"));
        // Puts back cut-off files under the same names, as a killed process would have left them.
        leftByKill.ForEach(file => File.WriteAllBytes($"{folder}/AssetBundles/items/{file}", rod[..100]));

        server.Answer("/items/rod", () => new HttpAnswer(200, rod));
        Start();
        Assert.False(rig.Group.IsBundleInCache("rod"));
        AssertRodArrives();
    }

    [Fact]
    public void Requestors_share_a_download_and_the_last_other_address_for_its_path_wins()
    {
        var (downloader, told) = (new Downloader(), new List<string>());
        foreach (var (who, path) in new[] { ("one", "/a"), ("two", "/a"), ("three", "/b"), ("four", "/c") })
        {
            // While downloads are paused the four requests meet before any can finish. Three waits
            // with another address until four replaces it, which aborts three at once.
            DownloadHelper.Current.IsTotallyPaused = true;
            server.Answer(path, path);
            downloader.RequestDownload("file", server.Url + path, who, error => told.Add($"{who} {error}".Trim()));
        }

        downloader.AbortDownload("file", "one");
        DownloadHelper.Current.IsTotallyPaused = false;
        rig.RunInRealTimeUntil(() => told.Count == 4);
        // A null error adds nothing to the name, so a bare name means success. One is told without
        // an error despite its abort, and two keeps the shared download.
        Assert.Equal(["three Aborted", "one", "two", "four"], told);
        Assert.Equal("/c", DataFolder.Files.ReadText("file"));
    }

    [Fact]
    public void A_unit_that_has_lost_a_file_fails_and_leaves_its_targets_alone()
    {
        // Holds back the answer for b until the finished file of a has been deleted, so the unit
        // can't complete before the loss.
        using var gate = new ManualResetEventSlim();
        server.Answer("/a", "new");
        server.Answer("/b", () => gate.Wait(TimeSpan.FromSeconds(20)) ? new HttpAnswer(200, "new") : null);
        DataFolder.Files.WriteText("b", "old");
        ErrorReason? reason = null;
        new MultiDownloadRequestor(new Downloader())
            .RequestMultiDownload("unit", error => reason = error, null, ("a", server.Url + "/a"), ("b", server.Url + "/b"));
        rig.RunInRealTimeUntil(() => DataFolder.Files.FileExists("a_md_"));
        DataFolder.Files.Delete("a_md_");
        gate.Set();

        rig.RunInRealTimeUntil(() => reason is not null, seconds: 5);
        Assert.Equal((ErrorReason.IOException, "old"), (reason, DataFolder.Files.ReadText("b")));
    }

    /// <summary>
    /// Hashes in other sections don't count, and neither does the line with a space before its
    /// colon. Only "Hash: ab " under AssetFileHash matches, and its trailing space is dropped.
    /// </summary>
    [Fact]
    public void Only_the_hash_of_the_asset_file_is_taken_from_a_side_file() => Assert.Equal("ab", BundleFormat.HashInSideFile(
        "Hashes:\r\n  Other:\r\n    Hash: 01\r\n  AssetFileHash:\r\n    Hash : 02\r\n    Hash: ab \r\nAssets:\r\n- Hash: 03"));

    [Fact]
    public void A_records_time_can_be_replaced_without_touching_its_hash()
    {
        var longAgo = new DateTime(1969, 7, 20, 20, 17, 40);
        // There is no record for rod yet, and saving a time alone does not produce one that can be
        // read.
        CachingSystem.SaveBundleLastUsageTime("rod", longAgo);
        Assert.Null(CachingSystem.ReadBundleLastUsageTime("rod"));

        // The number is beyond what a DateTime can hold; reading gives null instead of throwing,
        // and the next save replaces it and keeps the hash ab.
        DataFolder.Files.WriteText("rod.cache", $"ab\n{long.MaxValue}");
        Assert.Null(CachingSystem.ReadBundleLastUsageTime("rod"));
        CachingSystem.SaveBundleLastUsageTime("rod", longAgo);
        Assert.Equal(("ab", longAgo), (CachingSystem.ReadBundleHash("rod"), CachingSystem.ReadBundleLastUsageTime("rod")));
    }

    /// <summary>
    /// Also stands for a restart of the program on the same folder. SourceUrlHost is changed last
    /// because Open needs the group manifest, for which the scripted server has no answer.
    /// </summary>
    private void Start()
    {
        rig = new BundleRig(folder);
        rig.Publish("rod", rod);
        rig.Open("rod");
        server.Answer("/items/rod.manifest", rig.Server.ReadText("items/rod.manifest"));
        ExecutorRetriever.Retrieve().SourceUrlHost = server.Url;
    }

    private void AssertRodArrives()
    {
        var wait = rig.Group.WaitForLoadedBundle("rod", rig);
        rig.RunInRealTimeUntil(() => wait.IsCompleted);
        Assert.NotNull(rig.Finish(wait));
        Assert.Equal(["items", "rod", "rod.cache"], rig.CacheFiles);
    }
}
