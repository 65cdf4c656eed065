/*
 * Starts whole games one after another on the same data folder to see what the next start finds
 * there: consent, sign-in, or files cut in half. Two further tests use games without that folder
 * and check that restarted sessions and ended games can be collected. Where a folder is shared,
 * the first game must be disposed before the next one starts. Steps reads the startup steps back
 * out of the game's log.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Tidecall.Game.App;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.App;

public sealed class StartupTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so no two cases share a folder.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void The_first_start_takes_two_taps_and_the_second_none()
    {
        using (var first = new TestGame(folder).Start(signedIn: false))
        {
            first.Tap("Play as guest");
            first.LoadUntil(() => first.IsInFront(SMItem.SMPopup.GdprPopup));
            // The in-app step must not have begun while the consent popup is still open.
            Assert.DoesNotContain(nameof(InappsStartupLogic), Steps(first));
            first.Tap("Agree and continue");
            first.AwaitFront(SMItem.SMScreen.InitialPage);
            first.Run(1);
            Assert.Empty(first.Problems);
        }

        using var second = new TestGame(folder).Start(signedIn: false);
        second.LoadUntil(() => second.IsInFront(SMItem.SMScreen.InitialPage));
        Assert.True(second.Shows("You sail as a guest. You can sign in at any time."));
        // Except works on sets: it drops the two named steps and any repeats, and keeps the rest
        // in the order in which they first ran.
        Assert.Equal(
            ["InappsStartupLogic", "TrackingFlowStartupLogic", "AssetBundlesStartupLogic"],
            Steps(second).Except(["LaunchEventsStartupLogic", "PluginsStartupLogic"]));
        Assert.Empty(second.Problems);
    }

    [Fact]
    public void Who_signed_in_with_the_games_service_is_known_at_the_next_start()
    {
        using (var first = new TestGame(folder).Start(signedIn: false))
        {
            first.Tap("Sign in");
            first.ToTitle().Run(1);
        }

        using var second = new TestGame(folder).Start(signedIn: false).ToTitle();

        // Nothing is tapped in the second game, so the provider can only come from what the first
        // one stored.
        Assert.Equal(AuthProviderType.GooglePlayServices, second.Service<IAuthTokenProvider>().AuthCredentials?.Type);
        Assert.Empty(second.Problems);
    }

    [Theory]
    [InlineData("preferences.json")]
    [InlineData("secrets.key")]
    [InlineData("manifest")]
    [InlineData("AssetBundles")]
    public void Files_cut_in_half_do_not_keep_the_player_from_the_title(string damaged)
    {
        using (var first = new TestGame(folder).Start())
            first.ToTitle().Run(1);
        var files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
        // The comparison is by the beginning of the path, so a folder name catches all files below
        // it. A file of 101 bytes keeps its first 50.
        foreach (var file in files.Where(file => file.StartsWith(Path.Combine(folder, damaged))))
            File.WriteAllBytes(file, File.ReadAllBytes(file)[..(int)(new FileInfo(file).Length / 2)]);

        using var game = new TestGame(folder).Start();
        // Only damaged preferences are told to the player, and that panel has to be tapped away
        // before the title can be reached.
        if (damaged == Preferences.FileName)
        {
            game.LoadUntil(() => game.Shows("Your saved game was damaged"));
            game.Tap("All right");
        }

        game.ToTitle();
        // Other problem lines are allowed here, as the game may well report the damage. Only
        // exceptions are ruled out.
        Assert.DoesNotContain(game.Problems, line => line.Kind == LogKind.Exception);
    }

    [Fact]
    public void Twenty_restarts_of_the_session_leave_nothing_behind_not_even_its_fights()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        game.Run(60, step: 1 / 30f);
        // Weak references, so that this list does not itself keep the old sessions alive.
        var sessions = new List<WeakReference>();
        var counts = new List<(int Objects, int Threads, long Bytes)>();
        for (var restart = 0; restart < 20; restart++)
        {
            Restart(game, sessions);
            // Ordinary log lines would otherwise grow with each round and be counted as memory
            // that was not given back.
            game.Log.RemoveAll(line => !line.IsProblem);
            counts.Add((Scenes.Objects().Count(), Process.GetCurrentProcess().Threads.Count, GC.GetTotalMemory(forceFullCollection: true)));
        }

        Assert.Empty(game.Problems);
        // The forced collection in the last round has already run. The session now playing is not
        // in the list, because Restart notes a session just before ending it.
        Assert.Equal(0, sessions.Count(session => session.IsAlive));
        // The third round is the base, which leaves two rounds for caches and pools to fill.
        Assert.Equal(counts[2].Objects, counts[^1].Objects);
        Assert.InRange(counts[^1].Threads - counts[2].Threads, int.MinValue, 8);

        // What is lost is lost each time. One of the smaller ones, since a thread may keep a buffer of a megabyte for the next time.
        var growth = counts.Skip(3).Zip(counts.Skip(2), (after, before) => after.Bytes - before.Bytes).Order().ToList();
        // Twenty counts give 17 differences, and index 17 / 4 = 4 picks the fifth smallest. A
        // steady loss raises all of them and so this one too, while a few large jumps do not
        // matter.
        Assert.InRange(growth[growth.Count / 4], long.MinValue, 10_000);
    }

    [Fact]
    public void A_game_that_has_ended_is_held_by_nothing()
    {
        var ended = Play();
        GC.Collect();

        Assert.False(ended.IsAlive);

        // Without inlining, the local variable lives in a frame that is gone before the
        // collection, so it cannot hold the game.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Play()
        {
            using var game = new TestGame().Start().ToSea();
            return new WeakReference(game);
        }
    }

    private static void Restart(TestGame game, List<WeakReference> sessions)
    {
        // Must come before the restart, after which the same calls would give the objects of the
        // new session.
        sessions.AddRange([new(game.Service<Model>()), new(game.Service<ScreenManager>())]);
        game.Service<IApplicationConnectedLifecycleManager>().DestroyAndRestartLifeCycleTask();
        // From the second round on the old session already stands at the title. These frames let
        // the restart happen first, so that ToTitle does not take the old title for the new one.
        game.Frames(3);

        // Long enough for the time-outs of the old session to run out, which hold on to it.
        game.ToTitle().Run(70, step: 0.5f);
    }

    /// <summary>
    /// Gives the step names in the order of the log: "Starting startup step 'PluginsStartupLogic'
    /// at 10:00:00.000" yields PluginsStartupLogic. The query is lazy and reads the log as it
    /// stands when it is enumerated.
    /// </summary>
    private static IEnumerable<string> Steps(TestGame game) => game.Log
        .Select(line => Regex.Match(line.Text, @"^Starting (awaitable )?startup step '(\w+)' at \d\d:\d\d:\d\d\.\d{3}$"))
        .Where(match => match.Success)
        .Select(match => match.Groups[2].Value);
}
