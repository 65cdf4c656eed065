/*
 * Lets the server start trouble of its own between requests. Once nextWhim has passed, CallForWhim
 * sends a Ping through the client's connection; Handle passes that ping to FollowWhim, which draws
 * an entry of Whims, runs it and answers with the Pong. A login schedules the first whim through
 * AwaitWhim. An outage outlasts the whim that began it: Handle and AwaitCalm go on comparing its
 * end with the current time.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;

namespace Tidecall.Voyage.Tests;

// What it says, forgets and fails at by itself, in any frame after a login.
public sealed partial class StormyServer
{
    /// <summary>
    /// In seconds. AwaitWhim multiplies it by a squared draw, so a draw of 0.5 gives 7 * 0.25 =
    /// 1.75 s, and about half of the waits are shorter than that.
    /// </summary>
    private const double LongestPeace = 7;

    /// <summary>
    /// A null Service stands for the clock. There is one outage at a time; a new one replaces it.
    /// </summary>
    private (MockRequestHandler? Service, double End, bool IsSilent) outage;
    private double nextWhim = double.MaxValue;
    private bool isWhimDue;
    private string loggedIn = "";

    private static IResolver Mock => Env.MockServerDi!;

    private static MockServerState Memory => Mock.Resolve<MockPlayerStateStorage>().ServerState;

    private static Model Model => Mock.Resolve<MockModelFactory>().GetModel();

    /// <summary>
    /// Repeated entries are weights: BreakService has 2 chances in 7 without a voyage and 2 in 15
    /// with one. The list is built anew for each draw, because the crew and reward whims need a
    /// voyage in the mock's memory.
    /// </summary>
    private Func<string>[] Whims =>
    [
        Complain, HangUp, ForgetLogin, BreakService, BreakService, BreakClock, Gossip,
        .. Memory.Voyages.Count > 0 ? Enumerable.Repeat<Func<string>>(ReplaceTeammate, 4) : [],
        .. Memory.Voyages.Count > 0 ? (Func<string>[])[MoveToAnotherTeam, MoveToAnotherTeam, GiveReward, GiveReward] : [],
    ];

    public string HangUp()
    {
        var reason = OneOf(Code.LoggedInOnAnotherDevice, Code.Internal, Code.ReconnectionRequired);
        Server.Push(new DisconnectedNotification { Reason = reason });
        loggedIn = "";
        Server.ForgetSessions();
        Server.Cut();
        AwaitCut();
        return $"says good-bye for {reason}";
    }

    /// <summary>News goes out ahead of the answer to a ping, so that it has arrived when the line is at rest.</summary>
    private void CallForWhim()
    {
        if (TroublesLeft == 0 || time < nextWhim || !IsConnected)
            return;

        (nextWhim, isWhimDue) = (time + LongestPeace, true);
        // If this ping is refused or lost, isWhimDue stays set and another goes out after
        // LongestPeace.
        Connection!.SendRequest(new Ping());
    }

    // Several often come close together.
    private void AwaitWhim() => (nextWhim, isWhimDue) = (time + LongestPeace * Math.Pow(random.NextDouble(), 2), false);

    private void FollowWhim(IMessage ping)
    {
        AwaitWhim();
        TroublesLeft--;
        Trail.Add($"{time:0.0} s: the server {OneOf(Whims)()}");
        Server.ReplyTo(ping, new Pong());
    }

    private string Complain()
    {
        var code = OneOf(Refusals);
        Server.Push(new ServerError { ErrorCode = code });
        return $"complains of {code}";
    }

    private string ForgetLogin()
    {
        // The line stays open, but Handle refuses each request as unauthenticated until the next
        // login.
        loggedIn = "";
        return "forgets the login";
    }

    private string BreakService() => Break(OneOf([.. Mock.Resolve<IReadOnlyList<MockRequestHandler>>()]));

    /// <summary>The time comes over HTTP.</summary>
    private string BreakClock()
    {
        // Break comes first because it clears Http.Outage. The answer is drawn once, so it stays
        // the same for the whole outage.
        var (trouble, answer) = (Break(null), OneOf(new HttpAnswer(500), new HttpAnswer(200), new HttpAnswer(200, "1700000")));
        Server.Http.Outage = () => outage.IsSilent ? null : answer;
        return trouble;
    }

    private string Break(MockRequestHandler? service)
    {
        Server.Http.Outage = null;
        // Lasts 30 to 179 s: one begun at 12 s ends between 42 and 191 s.
        outage = (service, time + random.Next(30, 180), random.Next(2) == 0);
        return $"{(outage.IsSilent ? "silences" : "breaks")} {service?.GetType().Name ?? "the clock"} until {outage.End:0} s";
    }

    /// <summary>
    /// Takes nothing from TroublesLeft, since the whim that began the outage has paid, and the
    /// request is not carried out.
    /// </summary>
    private void Fail(IMessage request)
    {
        if (outage.IsSilent)
            Unanswered.Add(request.Descriptor.Name);
        else
            Refuse(request, Code.Internal);
    }

    private string Gossip()
    {
        var goals = Env.Di.TryResolve<DailyGoalsService>()?.CurrentGoals ?? [];
        IMessage[] news =
        [
            new PotentialDesyncNotification(), new PlaytimeCheckpointReachedNotification { Playtime = "1h" },
            new ChangedGearNotification(), new ChangedOnlineStatusNotification { Online = true },
            new GoalsUpdatedNotification
            {
                Updates = { goals.Select(goal => new GoalsUpdatedNotification.Types.GoalUpdate { GoalId = goal.ID, Progress = 1 }) },
            },
        ];
        news.ForEach(Tell);
        return "gossips";
    }

    private string GiveReward()
    {
        var (inventory, coins) = (Mock.Resolve<MockInventoryHandler>(), Model.Settings.SoftCurrencyItem);
        var reward = inventory.GenerateReward(RewardSource.QorvGift, [new StackableInventoryItem(coins.Id, 100)]);
        Tell(inventory.HandleRewardResponse(reward, usingBuffer: true));
        return "gives a reward";
    }

    /// <summary>
    /// Draws from kind 2 upwards; kinds 0 and 1 are left to MoveToAnotherTeam.
    /// </summary>
    private string ReplaceTeammate() => $"sends {ChangeCrew(random.Next(2, KindsOfChange))} aboard";

    private string MoveToAnotherTeam()
    {
        (Memory.Voyage.TeamState.StageId, Memory.Voyage.LastBattle) = (OneOf([.. Model.StagesSorted]).Id, null);
        ChangeCrew(random.Next(2));
        return $"moves the player to a crew at {Memory.Voyage.TeamState.StageId}";
    }

    /// <summary>
    /// Matches the request's runtime type, so one handler can serve several kinds of request.
    /// </summary>
    private static bool Serves(MockRequestHandler service, IMessage request) =>
        typeof(IMockRequestHandler<>).MakeGenericType(request.GetType()).IsInstanceOfType(service);

    /// <summary>
    /// Needs at least one choice. It draws from the seeded random, so an added or moved call
    /// changes what a seed leads to.
    /// </summary>
    private T OneOf<T>(params T[] choices) => choices[random.Next(choices.Length)];
}
