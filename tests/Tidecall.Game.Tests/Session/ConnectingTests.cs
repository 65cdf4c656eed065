/*
 * Follows a session from discovery through login, client values and server time to the loaded
 * game, and then through slow replies, cut lines and long silences. A test scripts the server
 * first and then either calls Connect or goes step by step with LoadModel, SignIn and Until. Time
 * is driven by the tests through Host.Run, Host.Suspend and Timers.Elapse, so the order of script,
 * start and elapsed time decides which case is met. Two tests at the end check how versions are
 * parsed and ordered.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Net;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;
using Reason = Tidecall.Game.Session.FailConnectionAttemptReason;

namespace Tidecall.Game.Tests.Session;

public sealed class ConnectingTests : SessionRig
{
    /// <summary>
    /// Discovery is asked per application version, so a scripted answer has to sit under the
    /// current one.
    /// </summary>
    private static string DiscoveryPath => $"{ScriptedServer.DiscoveryPath}/{ApplicationVersion.GetCurrent()}";

    private int Logins => Server.Received<LoginRequest>().Count;

    [Fact]
    public void AGuestDiscoversTheServerLogsInAndGetsItsClockAndValues()
    {
        var serverTime = new DateTime(2031, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        Server.Now = () => serverTime;
        var seen = new GetAllClientValuesReply.Types.ClientValue { Key = "seen", Value = "true" };
        // The same key comes twice on purpose; the duplicate must neither fail the login nor be
        // logged as a problem.
        Server.Answer<GetAllClientValuesRequest>(new GetAllClientValuesReply { Values = { seen, seen } });
        // From this text 3.3 is read as the OpenGL version; the driver number 551.61 is left out,
        // and the Vulkan version stays 0.
        Device.Current.GraphicsVersion = "OpenGL 3.3.0 NVIDIA 551.61";
        Host.Run(1);
        // A second of running without signing in must not cause a single request.
        Assert.Empty(Server.Http.Requests);

        Connect();

        var login = Assert.Single(Server.Received<LoginRequest>());
        Assert.Equal(new AuthInfo { Type = AuthProviderType.Guest }, login.AuthInfo);
        Assert.Equal((3.3, 0), (login.TrackingData.DeviceInfo.OpenGLVersion, login.TrackingData.DeviceInfo.VulkanVersion));
        Assert.Equal(serverTime, Get<ITimeProvider>().GetTime(), TimeSpan.FromSeconds(5));
        Assert.True(Get<ServerSyncPlayerClientDataStorage>().GetBool("seen"));
        Assert.False(Panel<ConnectionPanel>().Visible);
        Assert.Empty(Host.Problems);

        // SignIn is not called after the restart: the game logs in by itself with the token of the
        // guest it already has.
        Restart();
        LoadModel();
        Until(() => IsLoaded);
        Assert.Equal(GuestToken, Server.Received<LoginRequest>()[1].AuthInfo.Token);
    }

    [Fact]
    public void ClientValuesAreMirroredAndUnreadableOnesYieldTheDefault()
    {
        Server.Answer<PutClientValueRequest>(new PutClientValueReply());
        Server.Answer<RemoveClientValueRequest>(new RemoveClientValueReply());
        Connect();
        var values = Get<ServerSyncPlayerClientDataStorage>();

        values.SetBool("flag", true);
        values.SetFloat("volume", 0.5f);
        values.SetObject("list", new[] { 1, 2 });
        values.Delete("absent");

        // The removal is sent last, so its arrival is taken as the sign that the three earlier
        // values are in. It is sent even though the key was not set here.
        Until(() => Server.Received<RemoveClientValueRequest>().Any());
        Assert.Equal(
            ["Player True", "Player 0.5", "Player [1,2]"],
            Server.Received<PutClientValueRequest>().Select(p => $"{p.Scope} {p.Value}"));
        // "flag" holds the text True, which is no integer, so the given default 7 comes back; read
        // as an array it yields null.
        Assert.Equal((0.5f, 7, 2), (values.GetFloat("volume"), values.GetInt("flag", 7), values.GetObject<int[]>("list")![1]));
        Assert.Null(values.GetObject<int[]>("flag"));
    }

    [Theory]
    [InlineData(500, "down")]
    [InlineData(200, "<html>")]
    [InlineData(200, "null")]
    [InlineData(200, "{}")]
    [InlineData(200, """{"Server":"localhost"}""")]
    public void ABadDiscoveryAnswerEndsTheSeriesUntilThePlayerRetries(int status, string body)
    {
        // Besides a failing status, the cases cover text that is no JSON, a JSON null, an empty
        // object and an object that has Server but no HttpServer.
        Server.Http.Answer(DiscoveryPath, body, status);
        LoadModel();
        SignIn();
        Until(() => Failures.Count > 0);
        var panel = Panel<NoConnectionPanel>();
        Assert.Equal("ServerError / 003 Server Error", panel.ErrorMessageContent.Text);
        Assert.False(Panel<ConnectionPanel>().Visible);

        Server.PointGameHere();
        Host.Run(1);
        // Discovery works again by now, yet the panel stays fully visible: after such an answer
        // the player has to tap retry.
        Assert.Equal(1, panel.Object.Require<UiGroup>().Alpha);
        Host.Tap(panel.RetryConnectionButton);

        Until(() => IsLoaded);
        Assert.Equal("loader_connecting", Panel<ConnectionPanel>().ConnectionText.Text);
        Assert.False(panel.Visible);
    }

    [Theory]
    [InlineData(true, Reason.Abort, "connection_abort_title")]
    [InlineData(false, Reason.Unknown, "no_connection_title")]
    public void SilentDiscoveryIsAnAbortUnlessTheDeviceIsOffline(bool online, Reason reason, string title)
    {
        Device.Current.HasNetwork = () => online;
        // A null answer leaves the request hanging. Nothing has failed after 11 seconds and one
        // failure is there after 13, so the limit lies between.
        Server.Http.Answer(DiscoveryPath, () => null);
        SignIn();
        Host.Run(11);
        Assert.Empty(Failures);
        Host.Run(2);

        Assert.Equal((reason, online), (Assert.Single(Failures).LastFailReason, Failures[0].NetworkReachable));
        Assert.Equal(title, Panel<NoConnectionPanel>().ErrorMessageTitle.Text);
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("{}", null)]
    [InlineData("<html>Welcome to our hotel</html>", null)]
    [InlineData("{ }", "We are patching the hull. Your boats are safe in the harbour.")]
    [InlineData("""{"en":"Back at noon"}""", "Back at noon")]
    public void RefusedLoginsAreRepeatedForAMinuteAndThenMaintenanceIsChecked(string status, string? notice)
    {
        Server.Refuse<LoginRequest>(Code.Internal);
        Server.Http.Answer(ScriptedServer.MaintenancePath, status);
        SignIn();
        // The text already announces attempt 2 while one login has arrived, so this catches the
        // pause between the two.
        Until(() => Logins == 1 && Panel<ConnectionPanel>().ConnectionText.Text == "attempt 2");
        // The one request so far is discovery; the maintenance address is not asked while the
        // series of attempts still runs.
        Assert.Single(Server.Http.Requests);

        // Carries the series past its minute, after which one more login is refused and the
        // maintenance status decides between notice and failure.
        Host.Suspend(60);
        var panel = Panel<MaintenancePanel>();
        Until(() => Failures.Count > 0 || panel.Content.Active);

        Assert.Equal(notice, panel.Content.Active ? panel.Text.Text : null);
        // Exactly one outcome is allowed. "{}" counts as no maintenance and gives a failure,
        // whereas "{ }" brings up the general notice and leaves Failures empty.
        Assert.Equal(notice is null ? [new(Reason.ServerError, "Internal", MaxConnectionTimeExpired: true)] : [], Failures);
        Assert.Equal(2, Logins);
        Until(() => Server.OpenConnections <= 1);
    }

    [Fact]
    public void LoginsThatLeadNowhereThinOutUntilASessionHasLasted()
    {
        var (pacing, logins) = (Get<LoginPacing>(), 0);
        // The continuation runs synchronously, so a turn granted at once shows as a completed task
        // without a frame in between.
        Task LogIn() => pacing.AwaitTurn(default).ContinueWith(_ => logins++, TaskContinuationOptions.ExecuteSynchronously);
        for (var end = Clock.RealTime + 60; Clock.RealTime < end;)
            Host.Finish(LogIn());
        // Logins asked for back to back get through only 6 to 8 times in 60 seconds.
        Assert.InRange(logins, 6, 8);

        // Shortly after that series a requested redirection alone opens no turn; with a session
        // start noted it does, but once, as the next request waits again.
        Get<ICharacterSelectionRedirectionService>().RedirectionRequested = true;
        Assert.False(LogIn().IsCompleted);
        Host.Run(20);
        pacing.NoteSessionStart();
        Assert.True(LogIn().IsCompleted);
        pacing.NoteSessionStart();
        Assert.False(LogIn().IsCompleted);
        Host.Run(20);

        for (var wish = 0; wish < 5; wish++)
        {
            pacing.NoteSessionStart();
            // Setting the flag to false and back to true makes a new wish, and each new wish is
            // worth one immediate login.
            Get<ICharacterSelectionRedirectionService>().RedirectionRequested = false;
            Get<ICharacterSelectionRedirectionService>().RedirectionRequested = true;
            Assert.True(LogIn().IsCompleted);
        }

        Get<ICharacterSelectionRedirectionService>().RedirectionRequested = false;
        pacing.NoteSessionStart();
        // Without a wish, a session that has lasted 61 seconds also frees the next login.
        Host.Suspend(61);
        Assert.True(LogIn().IsCompleted);
    }

    [Theory]
    [InlineData("refused handshake")]
    [InlineData("silent login")]
    [InlineData("refused content")]
    [InlineData("silent content")]
    public void TheNextAttemptRecoversAndLeavesNothingOnTheScreen(string trouble)
    {
        var feedback = Panel<SlowConnectionFeedback>();
        var attempts = 0;
        // Scripts the server anew at the start of each attempt, so the first meets the chosen
        // trouble and later ones a healthy server. It has to be subscribed before SignIn to catch
        // attempt 1.
        Get<SessionHandler>().OnConnectionAttempt += attempt =>
        {
            attempts = attempt.AttemptNumber;
            var isFirst = attempts == 1;
            Server.HandshakeAnswer = isFirst && trouble == "refused handshake" ? "HTTP/1.1 400 Bad Request\r\n\r\n" : null;
            Server.Answer<LoginRequest>(_ => isFirst && trouble == "silent login" ? null : new LoginReply());
            // The refused case answers with a Pong, a reply of the wrong type, while null stays
            // silent.
            Server.Answer<GetAllClientValuesRequest>(_ =>
                !isFirst ? new GetAllClientValuesReply() : trouble == "refused content" ? new Pong() : null);
        };
        LoadModel();
        SignIn();
        Until(() => trouble switch
        {
            "refused handshake" => Server.Handshakes.Any(),
            "silent login" => Logins > 0,
            _ => Server.Received<GetAllClientValuesRequest>().Any(),
        });
        // Refused content fails without waiting; the other cases need 41 seconds to pass before
        // the next attempt.
        if (trouble != "refused content")
            Host.Suspend(41);
        Until(() => attempts == 2);
        Host.Suspend(3);

        Until(() => IsLoaded);
        Assert.Equal(2, attempts);
        // The overlay for a slow connection may have come up during the first attempt and must not
        // go on blocking input.
        Assert.False(feedback.Object.Require<UiGroup>().BlocksInput);
    }

    [Fact]
    public void ASlowServerAndALostConnectionAreShown()
    {
        Connect();
        var feedback = Panel<SlowConnectionFeedback>();
        Server.Hold<Ping>();
        var ping = Get<SessionHandler>().Ping();
        // The held ping has to be open for a little over 3 seconds before the slow notice offers
        // its retry button.
        Host.Run(3.1f);
        Host.Tap(feedback.RetryConnectionButtons[0]);
        Assert.Equal(1, Restarts);

        Until(() => Server.Received<Ping>().Any());
        Server.Reply<Ping>(new Pong());
        Until(() => ping.IsCompleted);
        Assert.True(Host.Finish(ping));
        Assert.False(feedback.SlowConnectionContent.Active);

        Server.HandshakeAnswer = "?\r\n\r\n";
        Server.Cut();
        // The handshake of Connect counts as the first, so pass 1 expects a count of 1 and pass 2
        // a count of 2. Waiting for the closed connection first makes sure the retry timer is due
        // to be elapsed.
        for (var pause = 1; pause <= PylonClient.MaxRetries; pause++)
        {
            Eventually.True(() => Server.Handshakes.Count == pause && Server.OpenConnections == 0);
            Timers.Elapse(pause);
        }

        Until(() => feedback.NoConnectionContent.Active);
        // A further request that turns slow must not replace the notice of the lost connection,
        // whose own button, index 1, is tapped.
        Get<IConnectionManager>().SendRequest(new Ping());
        Host.Run(3.1f);
        Host.Tap(feedback.RetryConnectionButtons[1]);
        Assert.Equal(2, Restarts);
    }

    [Fact]
    public void ASlowReplyIsStillSlowWhenTheLineBreaks()
    {
        Connect();
        var (session, feedback, recoveries) = (Get<SessionHandler>(), Panel<SlowConnectionFeedback>(), 0);
        session.OnConnectionSpeedReestablished += () => recoveries++;
        Server.Hold<Ping>();
        session.Ping().Forget();
        Host.Run(3.1f);
        Server.Cut();
        Until(() => Get<ConnectionManager<ServerError>>().ClientState == PylonClient.State.Connecting);
        Host.Run(1);
        // The ping is still unanswered, so a broken line must not pass for recovered speed; that
        // is reported once, after the reconnection.
        Assert.Equal((true, 0), (feedback.SlowConnectionContent.Active, recoveries));

        Timers.Elapse(1);
        Until(() => recoveries == 1);
        Assert.False(feedback.SlowConnectionContent.Active);
    }

    /// <summary>
    /// The limit lies between 599 and 601 seconds and holds both for a sleeping device and for one
    /// that keeps running.
    /// </summary>
    [Theory]
    [InlineData(599, true, 0)]
    [InlineData(601, true, 1)]
    [InlineData(601, false, 1)]
    public void ComingBackAfterLongSilenceRestarts(int seconds, bool isAsleep, int restarts)
    {
        Connect();
        if (isAsleep)
            Host.Suspend(seconds);
        else
            Host.Run(seconds, step: 1);
        Host.Frames();
        // Regained focus is a second chance to notice the silence, and at 599 seconds it must not
        // restart either.
        if (Restarts == 0)
            Get<IMessageHub>().PublishMessage(new Message.UserInput.ApplicationFocus(true));

        Assert.Equal(restarts, Restarts);
    }

    [Fact]
    public void ATimeAddressThatStaysSilentLocksNobodyOut()
    {
        Server.Http.Answer(ScriptedServer.TimePath, () => null);
        LoadModel();
        SignIn();
        // Five time requests may each stay silent for some 3 seconds; after the fifth the game
        // loads without server time, still within one login.
        for (var request = 1; request <= 5; request++)
        {
            Until(() => Server.Http.Requests.Count(path => path == ScriptedServer.TimePath) == request);
            Host.Run(3.1f);
        }

        Until(() => IsLoaded);
        Assert.Single(Server.Received<LoginRequest>());
    }

    [Theory]
    [InlineData("")]
    [InlineData("{}")]
    [InlineData("<html>")]
    [InlineData("17000000000000000000")]
    [InlineData("1700000000")]
    [InlineData("17000000000000")]
    public void AnUnusableTimeCountsLikeNone(string time)
    {
        // 17000000000000000000 exceeds the largest Int64, 9223372036854775807. The last two cases
        // are readable numbers and are turned down too, so the device clock stays in use.
        Server.Http.Answer(ScriptedServer.TimePath, time);
        Connect();
        Assert.Equal(Clock.UtcNow, Get<ITimeProvider>().GetTime(), TimeSpan.FromSeconds(1));
        Assert.Empty(Host.Problems);
    }

    [Fact]
    public void AnAddressThatLedNowhereIsAskedForAnew()
    {
        Server.Http.Answer(DiscoveryPath, """{"Server":"127.0.0.9","HttpServer":"http://127.0.0.9"}""");
        LoadModel();
        SignIn();
        Until(() => Server.Http.Requests.Contains(DiscoveryPath));
        Until(() => Get<ConnectionManager<ServerError>>().ClientState == PylonClient.State.Connecting);
        Server.PointGameHere();
        // Outlasts the attempt at the dead address. The next one can succeed only if discovery is
        // asked again, because the right address is known there alone.
        Host.Suspend(41);
        Until(() => IsLoaded);
    }

    [Fact]
    public void ADesyncPushMovesTheClockAtOnce()
    {
        Connect();
        var (clock, syncs) = (Get<TimeSyncService>(), 0);
        var before = clock.GetTime();
        clock.OnSyncHappened += () => syncs++;
        Server.Now = () => DateTime.UtcNow.AddSeconds(1000);
        Server.Push(new PotentialDesyncNotification());

        Until(() => syncs > 0);
        // The server runs 1000 seconds ahead, so the clock must jump by that much; the range
        // leaves room for the time the test itself takes.
        Assert.InRange((clock.GetTime() - before).TotalSeconds, 999, 1004);
    }

    [Theory]
    [InlineData("1.2", "1.2.0")]
    [InlineData("1.2.3.9", "1.2.3")]
    [InlineData("1.2.3f7", "1.2.3f7")]
    [InlineData("1.2.3F4", "Patch part of the version is not in the correct format for 1.2.3F4")]
    [InlineData("1.2.3fx", "F part of the version is not in the correct format for 1.2.3fx")]
    [InlineData("", "Major part of the version is not in the correct format for ")]
    public void VersionsAreReadOrRefused(string text, string expected) =>
        Assert.Equal(expected, Record.Exception(() => ApplicationVersion.Parse(text))?.Message ?? $"{ApplicationVersion.Parse(text)}");

    [Fact]
    public void VersionsAreOrderedByTheirNumbers()
    {
        string[] ascending = ["1.2.3", "1.2.3f1", "1.2.4", "1.9.0", "1.10.0"];
        // Reversed first, so the sorting has work to do. Parts compare as numbers, which puts
        // 1.9.0 before 1.10.0, and f1 comes after the plain version.
        Assert.Equal(ascending, ascending.Reverse().OrderBy(ApplicationVersion.Parse));
        Assert.True(null < ApplicationVersion.Parse("0"));
    }
}
