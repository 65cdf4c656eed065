using System.Diagnostics;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

public sealed class BadDayTests : IMessageReceiver<Message.Battle.BattleEnded>
{
    private const int TroublesBeforeTheSea = 12, TroublesAtSea = 15, LoginsAMinute = 8;

    // An attempt to connect may begin just before the reconnect window ends, and then has the limits of login and content left.
    private const double LongestAttempts = 135, LongestWait = 30;

    // What the game sends without awaiting the reply.
    private static readonly string[] Asides =
        [SendTrackingEventRequest.Descriptor.Name, PutClientValueRequest.Descriptor.Name, RemoveClientValueRequest.Descriptor.Name];

    private int fights;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_server_that_refuses_ignores_delays_cuts_and_garbles_never_leaves_a_player_without_a_way_on(int seed)
    {
        var game = new TestGame();
        using var server = new StormyServer(game, seed) { TroublesLeft = TroublesBeforeTheSea };
        using (game)
        {
            var purser = new Purser(game);
            game.Service<IMessageHub>().Subscribe(this);
            var player = new Diehard(game, seed);
            PlayUntil(() => Purser.HasHeroAtSea, game, server, player);
            server.TroublesLeft += TroublesAtSea;
            PlayUntil(() => fights >= 3 && server.IsCalm && Purser.HasHeroAtSea, game, server, player);
            purser.Audit();
        }

        var warnings = game.Log.Where(line => line.Kind == LogKind.Warning).Select(line => line.Text).ToArray();
        foreach (var aside in Asides)
            Assert.True(warnings.Sum(line => line.Split(aside).Length - 1) >= server.Unanswered.Count(name => name == aside), aside);
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        fights++;
        return MessageAction.Ignored;
    }

    private static void PlayUntil(Func<bool> condition, TestGame game, StormyServer server, Diehard player)
    {
        var (front, freeAt, nextGlance, watch) = ("", Clock.Seconds(TimeBase.Real), 0.0, Stopwatch.StartNew());
        for (var end = freeAt + 3600; !condition();)
        {
            // Worker threads read the configuration, and must not be overtaken by the clock.
            var isLoading = Diehard.Front == Diehard.NoPage && server.HasServedWell;
            game.Run(isLoading ? TestHost.FrameSeconds : 0.1f, step: 0.05f);
            Thread.Sleep(1);
            var now = Clock.Seconds(TimeBase.Real);
            if (now < nextGlance)
                continue;

            nextGlance = now + 1;
            if (Diehard.HasAWayOn || Diehard.Front != front)
            {
                (front, freeAt) = (Diehard.Front, now);
                watch.Restart();
            }

            if (player.Act() is { Length: > 0 } deed)
                server.Trail.Add($"{now:0.0} s, {Diehard.Front}: {deed}");
            var limit = front == Diehard.NoPage ? LongestAttempts : LongestWait;
            Check(now - freeAt < limit || watch.Elapsed.TotalSeconds < 3, "The player is blocked");
            Check(server.Logins.Count(login => login > now - 60) <= LoginsAMinute, "Too many logins");
            Check(now < end, "It never ends");
            Check(game.Problems.All(line => line.Kind != LogKind.Exception), "Something was thrown");
        }

        void Check(bool isFine, string fault) => Assert.True(isFine, $"""
            {fault} on {Diehard.Front} at {Clock.RealTime:0} s.
            {string.Join('\n', server.Trail.TakeLast(30))}
            {string.Join('\n', game.Problems.TakeLast(5))}
            Shown: {string.Join(" | ", game.ShownLabels().Select(label => label.Text))}
            """);
    }
}
