/*
 * Brings whole games into trouble and checks what the player sees and how play goes on. The tests
 * of the connection set up a ScriptedServer, point the game at it and let both run until a panel,
 * a page or a request turns up. The others use a TestGame alone and damage its save, block its
 * disk or let its clock jump. ToTitle and LeadsToANewSession hold the shared path from a panel
 * through a new login and the consent popup to the title.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;
using Code = Tidecall.Proto.ServerError.Types.Code;

namespace Tidecall.Game.Tests.App;

/// <summary>What can go wrong around the whole game ends in a panel whose button leads on, or does not stop the player at all.</summary>
public sealed class TroubleTests
{
    [Theory]
    [InlineData(true, "No connection")]
    [InlineData(false, "No connection")]
    [InlineData(true, "Back in a moment")]
    public void An_address_where_nobody_listens_ends_in_a_panel_that_tries_again(bool hasNetwork, string title)
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().PointAt(server);
        // Only the game connection goes to a port where nobody listens. The web side of the same
        // server still answers, which lets the game tell maintenance from a missing connection.
        var wrong = server.PointGameHere().With(nameof(ConnectionConfig.Port), (ushort)1);
        wrong.With(nameof(wrong.UseOndrel), false).With(nameof(wrong.Host), ScriptedServer.Host);
        // An empty object means no maintenance and leads to "No connection". A text under "en"
        // leads to the other panel, which shows that text.
        server.Http.Answer(ScriptedServer.MaintenancePath, title == "No connection" ? "{}" : """{"en":"Until noon"}""");
        Device.Current.HasNetwork = () => hasNetwork;

        // Stops at the panel or once the time for reconnecting has run out, whichever comes first.
        // The next line then waits for a panel that still depends on the server's answer.
        game.Start().RunUntil(() => game.Shows(title) || Clock.RealTime > wrong.ReconnectAttemptsMaxTime, seconds: 120, step: 0.25f);
        game.RunWithServerUntil(() => game.Shows(title));
        // With a network the game uses up its whole time for reconnecting before it gives in.
        // Without one the panel comes before that time is over.
        Assert.Equal(hasNetwork, Clock.RealTime > wrong.ReconnectAttemptsMaxTime);
        Assert.Equal(title != "No connection", game.Shows("Until noon"));

        // The address has to be right again before the tap, because the new attempt uses it.
        server.PointGameHere();
        game.Tap("Try again");
        ToTitle(game);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_broken_line_is_mended_unseen_and_where_the_session_is_forgotten_a_new_one_begins_by_itself()
    {
        using var server = new ScriptedServer();
        using var game = ToTitle(new TestGame().StartAgainst(server));

        server.Cut();
        // Two handshakes and one open connection mean that the game has connected again and the
        // old line is gone.
        game.RunInRealTimeUntil(() => server.Handshakes.Count == 2 && server.OpenConnections == 1);
        var ping = game.Service<SessionHandler>().Ping();
        game.RunInRealTimeUntil(() => ping.IsCompleted);
        Assert.False(game.Shows("Connection lost"));

        // Forgetting comes before the cut, so that the game returns to a server that no longer
        // knows it.
        server.ForgetSessions();
        server.Cut();
        // The first login was that of the start. The second comes without a tap, so the game began
        // the new session by itself.
        game.RunInRealTimeUntil(() => server.Received<LoginRequest>().Count == 2);
        ToTitle(game);
    }

    [Fact]
    public void A_server_that_says_goodbye_is_followed_by_a_new_session()
    {
        using var server = new ScriptedServer();
        using var game = ToTitle(new TestGame().StartAgainst(server));

        server.Push(new DisconnectedNotification { Reason = Code.LoggedInOnAnotherDevice });
        game.RunInRealTimeUntil(() => game.Shows("All right"));
        LeadsToANewSession(game, server, "All right");
    }

    [Fact]
    public void A_server_that_refuses_all_but_the_login_and_the_content_lets_the_player_reach_the_title()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().PointAt(server);
        server.Refuse<Ping>(Code.Internal);
        server.Refuse<SendTrackingEventRequest>(Code.Internal);
        server.Refuse<PutClientValueRequest>(Code.Internal);
        server.Refuse<SetIAPStoreRequest>(Code.Internal);

        // Reaching the title is the whole check. The condition also acts: on each pass it taps a
        // button that is free, that of the error panel before that of the consent popup, since it
        // is not fixed which panels come up or when. A panel that is absent or cannot be tapped is
        // passed over.
        game.Start().RunWithServerUntil(() =>
        {
            PressReleaseButton?[] buttons = [Scenes.Find<ErrorPanel>()?.Button, Scenes.Find<GdprPopup>()?.ConfirmButton];
            if (buttons.FirstOrDefault(button => button?.Object.CanBeTapped() ?? false) is { } free)
                game.Tap(free);
            return game.IsInFront(SMItem.SMScreen.InitialPage);
        });
    }

    [Fact]
    public void A_refused_version_leads_to_the_store()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().PointAt(server);
        var opened = new List<Uri>();
        // Takes the place of the browser: it notes the link and reports success, so the test can
        // count what was opened.
        Device.Current.ShowInBrowser = link =>
        {
            opened.Add(link);
            return true;
        };
        server.Refuse<LoginRequest>(Code.UnsupportedClientVersion);

        game.Start().RunInRealTimeUntil(() => game.Shows("New sails are here"));
        game.Tap("Open the store");

        Assert.Single(opened);
    }

    [Fact]
    public void The_panel_of_a_ban_leads_to_a_new_attempt()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().PointAt(server);
        server.Refuse<LoginRequest>(Code.PlayerIsBanned);
        game.Start().RunInRealTimeUntil(() => game.Shows("All right"));
        // LeadsToANewSession ends by demanding a log without problems, so whatever the refusal
        // left there has to go first.
        game.Log.Clear();

        // Replaces the refusal before the tap. The refused login counts as the first of the two
        // that LeadsToANewSession waits for.
        server.Answer<LoginRequest>(new LoginReply { AuthToken = "pardoned" });
        LeadsToANewSession(game, server, "All right");
    }

    [Fact]
    public void A_disk_that_takes_nothing_at_the_first_start_is_named_and_waited_for()
    {
        // Nothing can be written below a file.
        var folder = Path.GetTempFileName();
        using (var game = new TestGame(folder).Start())
        {
            game.LoadUntil(() => game.Shows("Your voyage is not saved"));
            game.Tap("All right");
            game.ToDownloadPage();
            // The first panel is only about the save. The download meets the same disk later and
            // names the cause on its own page.
            game.RunWithServerUntil(() => game.ShownLabels().Any(label => label.Text.Contains("The disk is full")));

            // With the file gone, a folder can be made under the same path. Nothing is tapped
            // after this, so the game has to notice by itself.
            File.Delete(folder);
            game.RunWithServerUntil(() => game.IsInFront(SMItem.SMScreen.InitialPage));
            Assert.DoesNotContain(game.Problems, line => line.Kind == LogKind.Exception);
        }

        // Reaching the title without a tap shows that the earlier game did store its data once the
        // path was free.
        using (var next = new TestGame(folder).Start(signedIn: false))
            next.LoadUntil(() => next.IsInFront(SMItem.SMScreen.InitialPage));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_saved_game_that_cannot_be_written_is_reported_once_and_play_goes_on()
    {
        using var game = new TestGame().Start().ToTitle();
        var saved = DataFolder.Files.FullPath(Preferences.FileName);
        File.Delete(saved);
        // A folder under the name of the file makes writing that file fail until it is removed.
        Directory.CreateDirectory(saved);

        Preferences.SetString("any", "change");
        Preferences.Save();
        Preferences.Flush();
        game.RunUntil(() => game.Shows("Your voyage is not saved"));
        game.Tap("All right");
        game.CreateHero("Marlow");
        // Creating the hero changes the saved data again, yet the log holds a single problem: the
        // failure is reported once and not at each attempt.
        Assert.StartsWith("The preferences could not be saved", Assert.Single(game.Problems).Text);

        Directory.Delete(saved);
        // The test asks for no further save here. The game has to try again on its own, and the
        // file must then hold the hero created in the meantime.
        game.RunUntil(() => File.Exists(saved), seconds: 60);
        Assert.Contains("Marlow", File.ReadAllText(saved));
    }

    [Fact]
    public void Who_sails_on_from_the_save_before_is_told_so_once_and_where_the_damaged_one_is_kept()
    {
        var folder = Directory.CreateTempSubdirectory("tidecall-").FullName;
        using (var game = new TestGame(folder).Start())
            game.CreateHero("Marlow");
        // A lone brace is not valid JSON, so Marlow can only come from the save kept before this
        // one.
        File.WriteAllText(Path.Combine(folder, Preferences.FileName), "{");

        using (var game = new TestGame(folder).Start())
        {
            game.LoadUntil(() => game.Shows("Your saved game was damaged"));
            Assert.Contains(game.ShownLabels(), label => label.Text.EndsWith($"{Preferences.FileName}.damaged\n{folder}"));
            game.Tap("All right");
            game.SelectHero("Marlow");
            Assert.False(game.Shows("Your saved game was damaged"));
        }

        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Whoever_comes_back_to_a_computer_that_slept_is_welcomed_with_the_catch()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        game.Suspend(4 * 3600);
        game.Run(1);
        game.ToSea().AwaitFront(SMItem.SMPopup.AfkRewardsPopup);
        // Four hours are 14,400 seconds or 14,400,000 milliseconds, and divided by 60,000 that
        // makes 240 minutes. The division drops the second or so around the sleep.
        Assert.Equal(240, game.Hero.LastAfkDuration / 60_000);
    }

    [Fact]
    public void Coming_back_to_the_window_restarts_only_after_a_long_silence()
    {
        using var game = new TestGame().Start().ToSea();
        var player = game.Service<PlayerState>();
        // More than ten minutes of play come first, so a restart that went by the age of the
        // session and not by the silence would already show after the five seconds.
        game.Run(610, step: 0.5f);

        LeaveAndReturn(seconds: 5);
        // The player state belongs to the session, so the same object means that no restart took
        // place.
        Assert.Same(player, Env.Di.TryResolve<PlayerState>());

        LeaveAndReturn(seconds: 3600);
        Assert.NotSame(player, Env.Di.TryResolve<PlayerState>());

        void LeaveAndReturn(double seconds)
        {
            game.HasFocus = false;
            game.Suspend(seconds);
            game.HasFocus = true;
            game.Frames(3);
        }
    }

    /// <summary>
    /// Expects a panel with the given button in front and exactly one login received so far, since
    /// it waits for the count to reach two.
    /// </summary>
    private static void LeadsToANewSession(TestGame game, ScriptedServer server, string button)
    {
        game.Tap(button);
        game.Suspend(seconds: 3);
        game.RunInRealTimeUntil(() => server.Received<LoginRequest>().Count == 2, seconds: 10);
        ToTitle(game);
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// Waits for the consent popup before the title, also when a test comes here a second time with
    /// the same game. A session that skipped the popup would never get past the first wait.
    /// </summary>
    private static TestGame ToTitle(TestGame game)
    {
        game.RunWithServerUntil(() => game.IsInFront(SMItem.SMPopup.GdprPopup));
        game.Tap("Agree and continue");
        game.RunWithServerUntil(() => game.IsInFront(SMItem.SMScreen.InitialPage));
        return game;
    }
}
