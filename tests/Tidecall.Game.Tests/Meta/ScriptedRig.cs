/*
 * Joins the service rig to a scripted server and gives tests the steps to play through it: log in,
 * wait for answers, move time and push messages. The constructor scripts an answer for what a
 * login asks, and a test overrides one by answering, refusing or holding the same request type.
 * Play builds a session and selects the hero; calling it again acts as a restart against the same
 * server. Answers travel over a real connection while game time is simulated, so waiting happens
 * in real time and Settle is what brings the two together.
 */
using Google.Protobuf;
using Tidecall.Game.Meta;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

/// <summary>The state services against a scripted server that knows one hero, alone in a team.</summary>
public abstract class ScriptedRig : ServicesRig
{
    protected ScriptedRig()
    {
        Stored.QuickBattlesPriceResetTime = TimeUtils.FromUtcTimeMs(Clock.UtcNow.Date);
        Server.Answer<GetPlayerRequest>(new GetPlayerReply { PlayerId = "p1", CharacterSlots = new() });
        Server.Answer<SetActiveCharacterRequest>(new SetActiveCharacterReply());
        // Answers given as callbacks are made anew for each request, so a test can change Stored
        // or Team and see it at the next fetch. The plain replies are built once, with their times
        // fixed here.
        Server.Answer<GetCharacterRequest>(_ => new GetCharacterReply { Data = ToJson(Stored) });
        Server.Answer<GetAllClientValuesRequest>(new GetAllClientValuesReply());
        Server.Answer<PutClientValueRequest>(new PutClientValueReply());
        Server.Answer<GetTeamRequest>(_ => Team);
        Server.Answer<GetTeamUpdateRequest>(new GetTeamUpdateReply());
        // Far enough away that a test skipping a day never runs into a fight.
        Server.Answer<GetCurrentBattleRequest>(Battle("first", startsIn: 86_400 * 5));
        Server.Answer<GetEncounteredEnemiesRequest>(new GetEncounteredEnemiesReply());
        Server.Answer<GetGoalsRequest>(new GetGoalsReply { ExpireTime = In(86_400) });
        Server.Answer<SetIAPStoreRequest>(new SetIAPStoreReply());
        Server.Answer<RedeemRewardRequest>(new RedeemRewardReply());
    }

    protected ScriptedServer Server { get; } = new();

    /// <summary>The hero as the server has it: 100 coins and 50 pearls.</summary>
    protected CharacterState Stored { get; } = CharacterState.CreateNew("ann", "p1", "Ann", Gender.Female, ClassType.Tank1, Model);

    /// <summary>
    /// Tests change this object in place, for example its stage.
    /// </summary>
    protected GetTeamReply Team { get; } = new() { TeamId = "t1", LeaderId = "ann", StageId = StageId(1), Characters = { Mate("ann") } };

    public override void Dispose()
    {
        // The server goes last and goes even if the base throws, which it does when the log holds
        // unexpected problems.
        using (Server)
            base.Dispose();
    }

    protected static string ToJson(object value) => new JsonParserService().SerializeObject(value);

    protected static string StageId(int number) => Model.GetStage(number).Id;

    /// <summary>
    /// The moment is fixed at the call, so a reply built before a skip holds a time that may have
    /// passed. Negative seconds give the past.
    /// </summary>
    protected static long In(double seconds) => TimeUtils.FromUtcTimeMs(Clock.UtcNow.AddSeconds(seconds));

    protected static StackableInventoryItem Stack(string id, long quantity) => new(id, quantity);

    protected static Proto.CharacterSummary Mate(string id) => new() { Id = id, Name = id, ClassType = ClassType.Tank1, Level = 1 };

    /// <summary>
    /// Without costs the list of cost actions is empty, not null.
    /// </summary>
    protected static RewardData Reward(string id, RewardSource source, BaseInventoryItem gives, BaseInventoryItem? costs = null) => new()
    {
        Id = id,
        RewardContext = new RewardData.Context(source),
        RewardActions = [new AddItemsAction([gives])],
        CostActions = costs is null ? [] : [new RemoveItemsAction([costs])],
    };

    /// <summary>A won fight of ten seconds at the first stage; the next may be asked for at its end.</summary>
    protected static GetCurrentBattleReply Battle(string id, double startsIn = 1, RewardData? reward = null) => new()
    {
        Id = id,
        Won = true,
        StartTime = In(startsIn),
        EndTime = In(startsIn + 10),
        NextBattleRequestTime = In(startsIn + 10),
        StageId = StageId(1),
        NextStageId = StageId(1),
        MobsTemplateId = Model.GetStage(1).MobsTemplate.Id,
        Reward = reward is null ? "" : ToJson(reward),
        TeamEntities = { new GetCurrentBattleReply.Types.EntityData { Id = "ann", Stats = { ["Health"] = 300 } } },
    };

    protected override void RegisterServer(ScopeBuilder builder) => builder.RegisterEntryPoint(_ =>
    {
        var connection = new ConnectionManager<ServerError>();
        connection.Init("test", ScriptedServer.Host, Server.Port, encryptedConnection: false);
        return connection;
    });

    /// <summary>
    /// The selection is returned unfinished so that a test can hold an answer or push a message in
    /// the middle of it. The caller has to await it. The session is new, so services and listeners
    /// taken from the previous one are out of use.
    /// </summary>
    protected Task<CharacterState?> BeginSelection()
    {
        StartSession();
        Assert.True(Await(LoadPlayer()));
        return Get<CharacterService>().SelectCharacter("ann");
    }

    protected void Play()
    {
        Assert.NotNull(Await(BeginSelection()));
        Settle();
    }

    /// <summary>
    /// Runs frames rather than blocking the thread, since answers are handled in frames. The ten
    /// seconds are real, not game time.
    /// </summary>
    protected void Until(Func<bool> condition) => Host.RunInRealTimeUntil(condition, seconds: 10);

    protected void Await(Task task)
    {
        Until(() => task.IsCompleted);
        Host.Finish(task);
    }

    protected T Await<T>(Task<T> task)
    {
        Until(() => task.IsCompleted);
        return Host.Finish(task);
    }

    /// <summary>Waits for the answers to everything that has been sent, and to what those answers set off.</summary>
    protected void Settle()
    {
        // A ping is answered after the requests sent before it. The first round thus covers what
        // was pending, and the second what the frame in between sent out. Requests that the server
        // holds are not waited for.
        for (var round = 0; round < 2; round++)
        {
            var isAnswered = false;
            Get<IConnectionManager>().SendRequest(new Ping(), _ => isAnswered = true);
            Until(() => isAnswered);
            // Each round moves the clock by a millisecond, so time limits in tests need a little
            // room.
            Host.Step(0.001f);
        }
    }

    /// <summary>Lets game time pass in one frame.</summary>
    protected void Skip(double seconds)
    {
        // Only the clock can go back.
        if (seconds < 0)
            Host.Suspend(seconds);
        // A step cannot be negative or zero: after a jump back, the frame still takes a
        // millisecond and lets the services notice the new time.
        Host.Step(Math.Max((float)seconds, 0.001f));
        Settle();
    }

    /// <summary>Lets game time pass frame by frame.</summary>
    protected void PassTime(int seconds)
    {
        for (; seconds > 0; seconds--)
        {
            // Two frames a second and a settle after each second give retries the chance to run,
            // be answered and be planned again. Skip gives them one frame for the whole span.
            Host.Run(1, step: 0.5f);
            Settle();
        }
    }

    protected void Push(IMessage message)
    {
        Server.Push(message);
        Settle();

        // What the client asks in answer to the push may have gone out after the first ping.
        Settle();
    }

    /// <summary>
    /// Clients treat the internal error as passing and try again; a final refusal needs another
    /// code, such as RewardNotFound or InvalidArgument.
    /// </summary>
    protected void Refuse<T>() where T : IMessage => Server.Refuse<T>(ServerError.Types.Code.Internal);

    protected void Give(params BaseInventoryItem[] items)
    {
        Get<InventoryService>().AddItems(items);
        Host.Frames(2);
    }
}
