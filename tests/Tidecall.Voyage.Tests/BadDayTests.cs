/*
 * Lets a simulated player sail against a server that makes trouble, and checks that the player is
 * never stuck and ends up seeing what the server holds. The test plays in two phases, first until
 * a hero is at sea, then through three fights, and afterwards waits for the game's view to match
 * the server's state. PlayUntil steps the game, lets the player act and checks the rules about
 * once a second. ListenIn feeds it the messages that the player was shown without asking, and the
 * battle handler counts the fights.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

public sealed class BadDayTests : IMessageReceiver<Message.Battle.BattleEnded>
{
    private const int TroublesBeforeTheSea = 12, TroublesAtSea = 25, LoginsAMinute = 8;

    // An attempt to connect may begin just before the reconnect window ends, and then has the limits of login and content left.
    private const double LongestAttempts = 135, LongestWait = 30;

    // What the game sends without awaiting the reply.
    private static readonly string[] Asides =
        [SendTrackingEventRequest.Descriptor.Name, PutClientValueRequest.Descriptor.Name, RemoveClientValueRequest.Descriptor.Name];

    // What the game asks by itself at sea.
    private static readonly string[] Chores =
    [
        GetCurrentBattleRequest.Descriptor.Name, GetGoalsRequest.Descriptor.Name, GetTeamRequest.Descriptor.Name,
        RedeemRewardRequest.Descriptor.Name, ResetTeamUpdateRequest.Descriptor.Name, CompleteTutorialCheckpointRequest.Descriptor.Name,
        .. Asides,
    ];

    // What the player was told in this session without having asked for anything.
    private readonly List<string> unasked = [];
    /// <summary>
    /// The handler that ListenIn last subscribed to. Another instance means a new session, which is
    /// how the list above gets cleared.
    /// </summary>
    private NetworkErrorsHandler? errors;
    private int fights;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void Whatever_the_server_does_the_player_has_a_way_on_and_is_shown_what_it_holds(int seed)
    {
        // The seed goes to both the server and the player, so a failing case can be played again
        // by its number.
        var game = new TestGame();
        using var server = new StormyServer(game, seed) { TroublesLeft = TroublesBeforeTheSea };
        using (game)
        {
            var purser = new Purser(game);
            game.Service<IMessageHub>().Subscribe(this);
            var player = new Diehard(game, seed);
            PlayUntil(() => Purser.HasHeroAtSea, game, server, player);
            var held = Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState;
            // Attempts to create a hero may have been repeated during the troubles, yet the server
            // must hold exactly one.
            Assert.Single(held.Characters);

            // The new troubles are added to those that the first phase left over, not put in their
            // place.
            server.TroublesLeft += TroublesAtSea;
            PlayUntil(() => fights >= 3 && IsAtPeace(), game, server, player);
            if (purser.HasUntoldRewards || server.HasLied)
            {
                server.HangUp();
                PlayUntil(IsAtPeace, game, server, player);
            }

            purser.Audit();

            // What was refused for minutes is asked for again after a pause.
            game.RunUntil(() => server.Mates.Order().SequenceEqual(Mates.Order()), seconds: 120);
            // The stage is read through held at every step, so the wait follows the server if it
            // moves on meanwhile.
            game.RunUntil(() => held.Voyage.TeamState.StageId == game.Service<MainStageService>().CurrentStage.Id, seconds: 60);
            if (game.Service<MechanicsAvailabilityService>().DailyGoals.Value)
                game.RunUntil(() => OpenGoals(game).SequenceEqual(server.OpenGoals), seconds: 120);
            game.RunUntil(
                () => Env.Di.TryResolve<MainBattleManager>() is { IsFightShown: true, CurrentFishingSpot.Enemies.Count: > 0 } || CloseCard(),
                seconds: 60);

            // A boss who was called waits for a player who has a card open.
            bool CloseCard()
            {
                if (game.Service<ScreenManager>().IsAnyPopupVisible())
                    game.PressBack();
                // Always false, so closing a card never satisfies the wait; the battle itself is
                // looked for again after the next frame.
                return false;
            }

            // On another page the player may just have asked for another hero.
            bool IsAtPeace() => server.IsCalm && Purser.HasHeroAtSea && game.IsInFront(SMItem.SMScreen.BoatingScreen);
        }

        var warnings = game.Log.Where(line => line.Kind == LogKind.Warning).Select(line => line.Text).ToArray();
        // Splitting a text by a name gives one piece more than the name occurs: two mentions make
        // three pieces, hence the minus one. Each unanswered aside needs at least one mention in a
        // warning, and the log is read after the game has ended to include late ones.
        foreach (var aside in Asides)
            Assert.True(warnings.Sum(line => line.Split(aside).Length - 1) >= server.Unanswered.Count(name => name == aside), aside);
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        fights++;
        return MessageAction.Ignored;
    }

    private static IEnumerable<string?> Mates =>
        Scenes.Find<Player>()?.ListBoatFriends.Select(boat => boat.TeamMemberSummary?.Id) ?? [];

    private static IEnumerable<string> OpenGoals(TestGame game) =>
        game.Service<DailyGoalsService>().CurrentGoals.Where(goal => !goal.Claimed).Select(goal => goal.ID);

    private void PlayUntil(Func<bool> condition, TestGame game, StormyServer server, Diehard player)
    {
        // freeAt is when the player last had a way on or saw the page change. The limits below are
        // measured from it, on the real time base.
        var (front, lastDeed, freeAt, nextGlance) = ("", "", Clock.Seconds(TimeBase.Real), 0.0);
        for (var end = freeAt + 1800; !condition();)
        {
            game.Run(0.1f, step: 0.05f);
            ListenIn();
            var now = Clock.Seconds(TimeBase.Real);
            // The game advances 0.1 s a turn, but the player acts and the rules are checked only
            // once a second. The condition and ListenIn get their chance on every turn.
            if (now < nextGlance)
                continue;

            nextGlance = now + 1;
            if (Diehard.HasAWayOn || Diehard.Front != front)
                (front, freeAt) = (Diehard.Front, now);

            // A deed repeated without another in between goes into the trail once. lastDeed is set
            // inside the interpolated text.
            if (player.Act() is { Length: > 0 } deed && deed != lastDeed)
                server.Trail.Add($"{now:0.0} s, {Diehard.Front}: {lastDeed = deed}");
            var isSlow = Purser.HasHeroAtSea && Scenes.Find<SlowConnectionFeedback>() is { SlowConnectionContent.Active: true };
            // If the player last had a way on at 40 s and stays on one page, the check fails at 70
            // s. With no page in front it would fail at 175 s.
            Check(now - freeAt < (front == Diehard.NoPage ? LongestAttempts : LongestWait), "The player is blocked");
            Check(server.Logins.Count(login => login > now - 60) <= LoginsAMinute, "Too many logins");
            Check(now < end, "It never ends");
            // One such message in a session is tolerated; the second fails the test.
            Check(unasked.Count < 2, $"The player was told of {string.Join(" and ", unasked)}");
            // While connected, the sign of a slow connection is justified only if the server holds
            // back at least one request that isn't a chore.
            Check(!isSlow || !server.IsConnected || server.Held.Except(Chores).Any(), "The player is kept waiting for nothing");
            Check(game.Problems.All(line => line.Kind != LogKind.Exception), "Something was thrown");
        }

        void Check(bool isFine, string fault) => Assert.True(isFine, $"""
            {fault} on {Diehard.Front} at {Clock.RealTime:0} s.
            {string.Join('\n', server.Trail.TakeLast(30))}
            {string.Join('\n', game.Problems.TakeLast(5))}
            Shown: {string.Join(" | ", game.ShownLabels().Select(label => label.Text))}
            """);
    }

    private void ListenIn()
    {
        // There is no handler to resolve at times, and PlayUntil calls this on every turn, so a
        // known handler must not be subscribed to twice.
        if (Env.Di.TryResolve<NetworkErrorsHandler>() is not { } current || current == errors)
            return;

        errors = current;
        unasked.Clear();
        errors.RequestShowPopup += panel =>
        {
            // So the player hears of an answer that can't be used.
            if (panel is { MessageKey: "error_content", DebugText: "" })
                return;

            // The last line begins with the name of the request that was refused. A panel that leads to a new session comes only once.
            var request = panel.DebugText.Split('\n')[^1].Split(':')[0];
            // For a last line "GetGoalsRequest: refused" the name is "GetGoalsRequest", a chore,
            // and counts once a hero is at sea. An empty debug text names no request and counts
            // anywhere.
            var isUnasked = request.Length == 0 || (Purser.HasHeroAtSea && Chores.Contains(request));
            if (isUnasked && panel.Rule is { NeedRestart: false, NeedLogout: false })
                unasked.Add($"\"{panel.MessageKey} {panel.DebugText}\"");
        };
    }
}
