/*
 * Plays an outside driver against a running game to check the automation endpoint over real
 * sockets. The driver supplies the command line arguments that the game is started with, and
 * Development.IsOn is set before the start where an endpoint is wanted. Requests run on another
 * thread while the test thread keeps the game's frames going. A listener for the runtime's network
 * events backs the case in which the game must open no connection.
 */
using System.Diagnostics.Tracing;
using System.Net;
using System.Net.Sockets;
using System.Text.Json.Nodes;
using Tidecall.Game.DevTools;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.DevTools;

public sealed class AutomationTests
{
    [Fact]
    public void A_driver_reads_the_game_and_no_bad_request_ends_the_endpoint()
    {
        using var driver = new AutomationClient();
        using var game = new TestGame(arguments: driver.Arguments);
        Development.IsOn = true;
        game.Start().ToTitle();
        // Both calls to Add nest: Hidden lies inside Café, as the path "Café/Hidden" in the cases
        // shows.
        game.Add(new SceneObject("Café") { Tag = "marked" }).Add(new SceneObject("Hidden") { Active = false });

        (string Endpoint, string Body, int Status, string Text)[] cases =
        [
            ("GetElementByPath", "{not json", 400, "not a JSON array"),
            ("GetElementByPath", $"[\"{new string('x', 70_000)}\"]", 400, "longer than"),
            ("GetElementByPath", "[5]", 400, "Expected"),
            ("WaitForPopup", """[1, 0, "GdprPopup"]""", 400, "Expected"),
            ("GetActiveSceneName/more", "", 404, "no such endpoint"),
            ("GetActiveSceneName", "", 200, Scenes.Active.Name),
            ("GetElementByPath", """["Café/Hidden"]""", 200, "null"),
            ("GetElementByTag", """["marked"]""", 200, """{"Name":"Caf?","Position":[0,1920],"Children":[{"Name":"Hidden","""),
            ("GetElementByPath", """["Title/Set sail"]""", 200, """{"Tidecall.Engine.Label":[{"Text":"Set sail","Font":"""),
            ("WaitForScreen", """["2.5", 0, "InitialPage", 0]""", 200, "true"),
            ("WaitForScreen", """[0, 0, "InitialPage", 0]""", 200, "false"),
            ("WaitForPopup", """[0.2, 0, "GdprPopup", 0]""", 200, "false"),
        ];
        // The inactive child is not found by its path, yet it is listed among its parent's
        // children. A name beyond ASCII comes back with a question mark, and a number may be sent
        // as a string, as "2.5" is.
        foreach (var (endpoint, body, status, text) in cases)
        {
            var answer = Post(endpoint, body);
            Assert.Contains(text, answer.Text);
            Assert.Equal(status, answer.Status);
        }

        // A good request after the refused ones shows that the endpoint has outlived them.
        game.CreateHero("Marlow");
        Assert.Equal("Marlow", (string?)JsonNode.Parse(Post("GetPlayerData", "").Text)!["CharacterSummaries"]![0]!["Name"]);
        Assert.Empty(game.Problems);

        (int Status, string Text) Post(string endpoint, string body)
        {
            // The request waits on a pool thread, because this thread has to run the game
            // meanwhile; the WaitFor cases need time to pass in it.
            var call = Task.Run(() => driver.Post(endpoint, body));
            game.RunInRealTimeUntil(() => call.IsCompleted);
            return game.Finish(call);
        }
    }

    [Fact]
    public void A_port_that_is_taken_costs_one_log_line()
    {
        // Port 0 lets the system pick a free port, so the number can be read only after Start.
        using var squatter = new TcpListener(IPAddress.Loopback, 0);
        squatter.Start();
        using var game = new TestGame(null, null, AutomationTestHttpServer.PortOption, $"{((IPEndPoint)squatter.LocalEndpoint).Port}");
        Development.IsOn = true;

        game.Start().ToTitle();

        Assert.Single(game.Log, line => line.Text.Contains("automation endpoint"));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_release_configuration_has_no_tool_awake_and_never_connects()
    {
        using var driver = new AutomationClient();
        using var connections = new ConnectionWatch();
        using var game = new TestGame(arguments: driver.Arguments);

        game.Start().ToTitle().CreateHero().Run(5);

        // The count is read before the driver posts, since that attempt is itself counted. The
        // later non-zero count proves that the watch works.
        Assert.Equal(0, connections.Count);
        Assert.Equal(0, driver.Post("GetActiveSceneName", "").Status);
        Assert.NotEqual(0, connections.Count);
        Assert.False(CheatPanelService.Enabled);
        Assert.Null(Scenes.Find<FpsMeter>(includeInactive: true));
        Assert.DoesNotContain(game.ShownLabels(), label => label.Text.Contains("appConfig"));
    }

    private sealed class ConnectionWatch : EventListener
    {
        /// <summary>
        /// Events arrive on the threads that raise them, hence the interlocked increment.
        /// </summary>
        private int count;

        public int Count => count;

        /// <summary>
        /// The runtime also calls this for sources that exist already, possibly from the base
        /// constructor, so it must not rely on state set up in a constructor here.
        /// </summary>
        protected override void OnEventSourceCreated(EventSource source)
        {
            if (source.Name is "System.Net.Sockets" or "System.Net.NameResolution")
                EnableEvents(source, EventLevel.Informational);
        }

        /// <summary>
        /// Counting starts rather than successes includes attempts that fail, even at the name
        /// lookup.
        /// </summary>
        protected override void OnEventWritten(EventWrittenEventArgs written)
        {
            if (written.EventName is "ConnectStart" or "ResolutionStart")
                Interlocked.Increment(ref count);
        }
    }
}
