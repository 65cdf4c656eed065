/*
 * Runs the HTTP clients for growth events, ledger batches, statistics, the advertising id and
 * cross promotion against a ScriptedHttp server. A test gets a host from Started, sets the
 * server's answers, lets the client send and then compares the recorded posts, often as whole
 * bodies. Since the answers come over real HTTP, Complete and RunInRealTimeUntil keep the frames
 * going until a task, a log line or a number of posts is there. Promote and AskForIcon do the same
 * for the promotion icon.
 */
using System.Net;
using Tidecall.Game.Analytics;
using Tidecall.Game.Attic;

namespace Tidecall.Game.Tests.Analytics;

public sealed class BackendClientTests : IDisposable
{
    /// <summary>
    /// Expected as ts and registrationTs in the bodies, which are compared as whole strings.
    /// </summary>
    private const long Now = 1906545600;

    private static readonly byte[] PngHead = [0x89, 0x50, 0x4E, 0x47, 13, 10, 26, 10, 0, 0, 0, 13, 73, 72, 68, 82, 0, 0, 0, 8, 0, 0, 0, 8];

    private readonly ScriptedHttp server = new();

    /// <summary>
    /// Decoded for easy reading. A test that is about the encoding itself has to look at
    /// server.Posts instead.
    /// </summary>
    private List<string> Posts => [.. server.Posts.Select(post => WebUtility.UrlDecode(post))];

    public void Dispose() => server.Dispose();

    [Theory]
    [InlineData(200, "Event [tracking_status_event] successfully sent")]
    [InlineData(500, "Event [tracking_status_event] failed: \"HTTP/1.1 500")]
    public void Growth_events_wait_for_the_service_and_only_valid_ones_are_posted(int status, string outcome)
    {
        using var host = Started();
        server.Answer("/jsonrpc", "", status);
        // Both events are sent before the service exists. The negative status is logged as a
        // problem and dropped, and the valid one waits for Initialize.
        new TrackingStatusEvent(-1).Send();
        new TrackingStatusEvent(1).Send();
        host.Frames(5);

        AnalyticsService.Initialize(new("tidecall", 7, $"{server.Url}/jsonrpc", "", UseProductionEndpoint: true));
        host.RunInRealTimeUntil(() => host.Log.Any(line => line.Text.Contains(outcome)));

        // Single proves that one post was made, even when the answer is 500. With four dollar
        // signs a value needs four braces, so the three that close the JSON stand as plain text.
        Assert.Equal(
            """/jsonrpc {"jsonrpc":"2.0","method":"trackPublicEvent","params":{"app":"growth_tools","""
            + "\"table\"" + """:"tracking_status_event","columns":"""
            + $$$$"""{"game_id":"tidecall","player_id":7,"ts":{{{{Now}}}},"status":1}}}""",
            Assert.Single(server.Posts));
        Assert.Contains(host.Problems, line => line.Text.EndsWith("Status can't be negative"));
    }

    [Fact]
    public void Batches_are_kept_until_a_post_has_succeeded_and_one_committed_meanwhile_stays()
    {
        using var host = Started();
        var transaction = new Ledgerly(server.Url).Transaction();
        var family = transaction.Ensure("s", "family", new Dictionary<string, object?> { ["name"] = "Linux" });
        transaction.Insert("s", "login", new Dictionary<string, object?> { ["family"] = family });
        transaction.Commit();
        // A second Ledgerly, made after the commit, so the batch it sends must come from what the
        // first one stored.
        var ledger = new Ledgerly(server.Url);

        // The server has no answer for /event/track yet, so this post fails and the batch has to
        // stay for the next Send.
        Complete(host, ledger.Send());
        server.Answer("/event/track", "");
        var sending = ledger.Send();
        // Added while the second post is under way. Its success may clear batch 0 but not this
        // one.
        ledger.Add("late");
        Complete(host, sending);

        // Posts[1] is the repeated batch. It is a JSON string inside an array, so its quotes are
        // escaped, and the backslashes are removed before comparing. What Ensure returned goes out
        // as "ref":0, not as a value.
        Assert.Equal(
            $$"""/event/track data=["[{"ts":{{Now}},"sch":"s","tbl":"family","op":"ensure","col":[{"n":"name","v":"Linux"}]},"""
            + $$"""{"ts":{{Now}},"sch":"s","tbl":"login","op":"insert","col":[{"n":"family","ref":0}]}]"]""",
            Posts[1].Replace("\\", ""));
        // The batch took number 0 and "late" took 1, so the next is 2.
        Assert.Equal((2, "late"), (ledger.NextId, Preferences.GetString(Ledgerly.Key(1))));
    }

    [Fact]
    public void A_device_registers_once_and_logs_in_at_every_start()
    {
        using var host = Started();
        var stats = new Stats("tidecall", $"{server.Url}/", "p 1");

        Complete(host, stats.OnInit());
        Complete(host, stats.OnInit());

        // The first OnInit posts the registration and a login, the second a login alone.
        var login = $"/stats/login app=tidecall&registrationTs={Now}&playerId=p 1";
        Assert.Equal(["/stats/registration app=tidecall", login, login], Posts);
    }

    [Fact]
    public void The_advertising_id_is_sent_only_after_the_set_up_and_with_the_users_leave()
    {
        using var host = Started();
        var tracking = host.Add(new SceneObject()).Add(new AdvertisingIdTracking());
        // Comes before Init, so there is no address to send to. Of the two calls after it, the one
        // without leave sends nothing either, which leaves one post.
        Track(isAllowed: true);
        tracking.Init("tide&call", $"{server.Url}/ad");
        Track(isAllowed: false);
        Track(isAllowed: true);

        // Read undecoded, so that the & within the app's name shows as %26.
        Assert.Equal(["/ad?app=tide%26call&playerId=p&advertisingId=42 ensurePost="], server.Posts);

        void Track(bool isAllowed)
        {
            tracking.AskPlatform = () => Task.FromResult(new AdvertisingId("42", isAllowed));
            Complete(host, tracking.TrackUserId("p"));
        }
    }

    [Theory]
    [InlineData(500, "", "definition request error")]
    [InlineData(200, "", "empty response")]
    [InlineData(200, """{"error":{"code":3}}""", "code --> 3")]
    [InlineData(200, """{"result":{"imageUrl":"x"}}""", "parse exception")]
    [InlineData(
        200, """{"result":{"imageUrl":"file:///etc/hosts","hrefUrl":"a","campaignId":1,"bannerId":2,"duration":5}}""", "no web address")]
    [InlineData(200, """{"result":{"enabled":"false"}}""", "Crosspromo response")]
    public void After_a_download_that_brought_no_icon_the_next_one_starts(int status, string answer, string logged)
    {
        using var host = Started();
        // The bad answer must also end the download: if IsDownloading stayed true, AskForIcon
        // would not return and the second attempt could not start.
        server.Answer("/promo", answer, status);
        AskForIcon(host);
        Assert.Contains(host.Log, line => line.Text.Contains(logged));
        Assert.Null(Scenes.Find<CrosspromoIconDragger>());

        Promote("example.test");
        AskForIcon(host);
        Assert.NotNull(Scenes.Find<CrosspromoIconDragger>());

        // The promotion lasts 2.5 seconds, given as a string, so after 2.6 the icon must be gone.
        host.Run(2.6f);
        Assert.Null(Scenes.Find<CrosspromoIconDragger>());
        host.RunInRealTimeUntil(() => server.Posts.Count == 3);
    }

    [Theory]
    [InlineData("example.test/game", "http://example.test/game")]
    [InlineData("https://example.test/", "https://example.test/")]
    [InlineData("file:///etc/hosts?http://", null)]
    public void A_tap_on_the_icon_is_reported_and_opens_only_a_web_address(string link, string? expected)
    {
        using var host = Started();
        Uri? opened = null;
        // Keeps the address in place of opening a browser; opened stays null if the link is
        // refused.
        Device.Current.ShowInBrowser = address => (opened = address) is not null;
        Promote(link);
        AskForIcon(host);

        host.Tap(Scenes.Find<CrosspromoIconDragger>()!);
        host.RunInRealTimeUntil(() => server.Posts.Count == 3);

        Assert.Contains(
            """/promo {"method":"click","id":"foo","params":{"app":"tidecall","platform":"android","playerId":"p"}}""", server.Posts);
        Assert.Equal(expected, opened?.ToString());
    }

    /// <summary>
    /// The caller owns the host and disposes it.
    /// </summary>
    private static TestHost Started()
    {
        var host = new TestHost();
        host.Frames();
        return host;
    }

    private static void Complete(TestHost host, Task task)
    {
        host.RunInRealTimeUntil(() => task.IsCompleted);
        host.Finish(task);
    }

    /// <summary>
    /// The link is put into the JSON as it is, so it must not contain quotes or backslashes.
    /// </summary>
    private void Promote(string link)
    {
        server.Answer("/icon", () => new HttpAnswer(200, PngHead));
        server.Answer("/promo", $$$"""
            {"result":{"enabled":false,"imageUrl":"{{{server.Url}}}/icon","hrefUrl":"{{{link}}}",
            "campaignId":1,"bannerId":2,"duration":"2.5"}}
            """);
    }

    /// <summary>
    /// The answer for /promo must be set before. The two frames after the download give the icon
    /// time to appear in the scene.
    /// </summary>
    private void AskForIcon(TestHost host)
    {
        var promotion = CrosspromoController.Instance!;
        (promotion.Gamename, promotion.PlayerId, promotion.ProdCrosspromoUrl) = ("tidecall", "p", $"{server.Url}/promo");
        promotion.TryToShowIcon(host.Add(new UiRect("Canvas") { new Canvas() }), "Try this");
        host.RunInRealTimeUntil(() => !promotion.IsDownloading);
        host.Frames(2);
    }
}
