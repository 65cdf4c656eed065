/*
 * Checks which attribution events are sent, when and how often, across starts, session restarts
 * and late conversion data. Several tests drive a whole TestGame to its title, while the narrower
 * ones use a bare TestHost or just parse a string. The evidence is the log: Sent picks the
 * attribution lines out of it, so a test compares names, parameters and order at once. Where a
 * test replaces settings or the SDK, it does so before the start or the Initialize that is to meet
 * them.
 */
using Tidecall.Game.Analytics;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Analytics;

public sealed class AcquisitionTests : IDisposable
{
    private const string Registration = """af_complete_registration {"af_registration_method":"fp"}""", Login = "af_login {}";

    /// <summary>
    /// Two or more games can be started on this folder in turn, so that what one has stored is
    /// found by the next.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_registration_that_was_still_waiting_at_exit_is_sent_by_the_next_start_and_never_again()
    {
        // This game is disposed while the consent popup is still in front, so the registration
        // must outlive it in the folder.
        using (var leftAtTheConsent = new TestGame(folder).Start())
        {
            leftAtTheConsent.LoadUntil(() => leftAtTheConsent.IsInFront(SMItem.SMPopup.GdprPopup));
            leftAtTheConsent.Run(3);
            Assert.Empty(Sent(leftAtTheConsent));
        }

        // The first launch sends the login ahead of the older registration. The second sends the
        // login alone, so the folder must also remember that the registration has gone out.
        Assert.Equal([Login, Registration], Launch());
        Assert.Equal([Login], Launch());

        List<string> Launch()
        {
            using var game = new TestGame(folder).Start().ToTitle();
            game.Run(3);
            return Sent(game);
        }
    }

    [Fact]
    public void A_restart_of_the_session_before_the_service_starts_does_not_double_the_registration()
    {
        using var game = new TestGame().Start();
        game.LoadUntil(() => game.IsInFront(SMItem.SMPopup.GdprPopup));

        game.Service<IApplicationConnectedLifecycleManager>().DestroyAndRestartLifeCycleTask();
        // Waits until the old model is gone or no longer ready. Without this, ToTitle could be
        // satisfied by the session that is about to be torn down.
        game.RunUntil(() => Env.Di.TryResolve<Model>() is not { IsReady: true });
        game.ToTitle();

        // Sorting and reversing takes the order of sending out of the comparison:
        // "af_complete_registration" sorts before "af_login", so it ends up last. Two sessions
        // give two logins but a single registration.
        Assert.Equal([Login, Login, Registration], Sent(game).Order().Reverse());
    }

    [Fact]
    public void Conversion_data_that_comes_late_reaches_the_server_whatever_session_it_is()
    {
        using var game = new TestGame();
        var sdk = new LateAttribution();
        // Has to be in place before Start, because the receiver arrives through Initialize during
        // the start.
        AcquisitionSdks.Current.Attribution = sdk;
        game.Start().ToTitle();

        game.Service<IApplicationConnectedLifecycleManager>().DestroyAndRestartLifeCycleTask();
        game.Frames(2);
        // Arrives two frames after the restart was asked for and before the title is reached
        // again; the second call below comes once the new session is up.
        sdk.Receiver!.OnConversionDataSuccess("""{"af_status":"between"}""");
        game.ToTitle();
        sdk.Receiver.OnConversionDataSuccess("""{"af_status":"after"}""");

        // Single also fails on a duplicate, so each piece of data must be logged in exactly one
        // FirstOpenEvent.
        foreach (var time in new[] { "between", "after" })
            Assert.Single(game.Log, line => line.Text.Contains("FirstOpenEvent") && line.Text.Contains(time));
    }

    [Fact]
    public void A_playtime_checkpoint_is_reported_when_it_is_reached_and_once_per_player()
    {
        using var game = new TestGame().Start().ToTitle();
        var checkpoints = game.Service<Model>().Settings.AppsFlyerPlaytimeNotificationCheckpoints;
        checkpoints.Clear();
        // The checkpoints are in seconds and the event names in minutes: 0 gives
        // qorv_0MinutesPlaytime and 60 gives qorv_1MinutesPlaytime.
        checkpoints.AddRange([0, 60]);

        game.CreateHero();
        // Skips the login and the registration of the new player. The checkpoint at 0 is due as
        // soon as the hero exists.
        Assert.Equal(["qorv_0MinutesPlaytime {}"], Sent(game).Skip(2));
        game.Run(61, step: 0.25f);
        // Asks for the second event again after 61 seconds of play have already brought it; the
        // list below must not grow.
        game.Service<IMessageHub>().PublishMessage(new Message.AppsFlyer.CustomEvent("qorv_1MinutesPlaytime"));

        Assert.Equal(["qorv_0MinutesPlaytime {}", "qorv_1MinutesPlaytime {}"], Sent(game).Skip(2));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_title_is_reached_without_the_social_service_or_any_settings(bool hasSettings)
    {
        using var game = new TestGame();
        // A TextAsset under the settings' name is an asset of the wrong type, which counts as no
        // settings at all. Empty settings are found, but the service then fails to start in time.
        Resources.Override(nameof(UserAcquisitionSettings), hasSettings ? new UserAcquisitionSettings() : new TextAsset());

        game.Start().ToTitle();

        Assert.Contains(game.Log, line => line.Text.Contains(hasSettings ? "did not start within 5" : "No UserAcquisitionSettings found"));
    }

    [Fact]
    public void Waiting_events_go_out_newest_first_each_when_its_own_service_starts()
    {
        using var host = new TestHost();
        Resources.Override(nameof(UserAcquisitionSettings), new UserAcquisitionSettings());
        // Both events are reported before Initialize, so they have to wait. Initialize then
        // releases the later one first, and the login follows because it is reported afterwards.
        UserAcquisitionEvents.ReportRegionUnlocked("bay");
        UserAcquisitionEvents.ReportTutorialCompletion("1", success: false, "ftue");

        UserAcquisitionService.Initialize("player");
        UserAcquisitionEvents.ReportLogin();

        Assert.Equal(
            [
                """af_tutorial_completion {"af_success":"false","af_tutorial_id":"1","af_content":"ftue"}""",
                """qorv_region_unlocked {"region_id":"bay"}""",
                Login,
            ],
            Sent(host));
        Assert.DoesNotContain(host.Log, line => line.Text.StartsWith("[App analytics]"));
    }

    [Fact]
    public void An_event_beyond_the_limits_of_its_service_is_refused()
    {
        // A null complaint means that the event is accepted. The accepted cases sit exactly on the
        // limits, such as a name of 40 letters with 30 parameters of 1000, and the refused ones
        // lie one step beyond. The playtime of 90 seconds fails because 90 / 60 puts a point into
        // the name.
        using var host = new TestHost();
        (ICachedEvent Event, string? Complaint)[] cases =
        [
            (new AppsFlyerCachedEvent(new string('a', 40), Parameters(30, 1000)), null),
            (new AppsFlyerCachedEvent(new string('a', 41)), "name exceeds length limit: 40"),
            (new AppsFlyerCachedEvent("a"), "name is below minimum length limit: 2"),
            (new AppsFlyerCachedEvent(PlaytimeTrackingService.CreateEventName(90)), "1.5MinutesPlaytime] name can only contain digits"),
            (new AppsFlyerCachedEvent("ab", Parameters(1, 1001)), "exceeds length limit: 1000"),
            (new FirebaseCachedEvent("ab", Parameters(25, 100)), null),
            (new FirebaseCachedEvent("ab", Parameters(26, 1)), "parameters count exceeds limit: 25"),
            (new FacebookCachedPurchaseEvent(1, "EUR", Parameters(1, 101)), "exceeds length limit: 100"),
        ];

        foreach (var (cachedEvent, complaint) in cases)
        {
            // Leaves the log empty for the next case, since Single below expects one line.
            host.Log.Clear();
            var isSettled = false;
            UserAcquisitionEvents.TrySendEvent(cachedEvent).WhenSettled(() => isSettled = true);
            Assert.Contains(complaint ?? "has been cached", host.Log.Single().Text);
            // No service runs here, so an accepted event stays cached and unsettled, while a
            // refused one settles at once.
            Assert.Equal(complaint is not null, isSettled);
        }

        static Dictionary<string, string> Parameters(int count, int length) =>
            Enumerable.Range(0, count).ToDictionary(number => $"p{number}", _ => new string('v', length));
    }

    [Fact]
    public void Conversion_data_is_read_however_its_values_are_quoted()
    {
        // Flag and cost come as strings and the ad set as a number, yet they are read as true, 0.5
        // and "7".
        var data = AppsFlyerStartupData.Parse("""
            {"af_status":"Non-organic","install_time":"2030-06-01 12:00:01.5","is_first_launch":"true","orig_cost":"0.5","adset_id":7,"iscache":"","cost_cents_USD":"0.0"}
            """);

        Assert.Equal(
            (AppsFlyerStartupData.AfStatus.NonOrganic, true, 0.5f, "7"), (data.InstallType, data.IsFirstLaunch, data.Cost, data.AdSetId));
        Assert.Contains("\"install_time\": \"2030-06-01T12:00:01.5\"", data.ToPrettyJson());
    }

    /// <summary>
    /// The prefix "[Attribution]" has 13 characters and a space follows, so the text from index 14
    /// is the event's name and its JSON. Lines that don't end in a brace are other messages and are
    /// left out.
    /// </summary>
    private static List<string> Sent(TestHost host) =>
        [.. host.Log.Where(line => line.Text.StartsWith("[Attribution]") && line.Text.EndsWith('}')).Select(line => line.Text[14..])];

    private sealed class LateAttribution : IAttributionSdk
    {
        /// <summary>
        /// Null until Initialize has run. A test calls it directly to deliver conversion data at a
        /// moment of its choice.
        /// </summary>
        public AppsFlyerBehaviour? Receiver { get; private set; }

        public void Initialize(string devKey, string appId, AppsFlyerBehaviour receiver) => Receiver = receiver;

        public void SetCustomerUserId(string id)
        {
        }

        public void SetInviteLinkTemplate(string templateId)
        {
        }

        public void Start()
        {
        }

        public void SendEvent(string name, IReadOnlyDictionary<string, string> parameters)
        {
        }

        public void GenerateUserInviteLink(IReadOnlyDictionary<string, string> parameters, AppsFlyerBehaviour receiver)
        {
        }
    }
}
