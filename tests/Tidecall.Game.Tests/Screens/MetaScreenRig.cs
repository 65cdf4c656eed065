/*
 * Runs the whole game against a ScriptedServer for the tests of pages reached from the sea. A
 * derived test may first adjust Team, TeamNews or GoalsLifetimeSeconds, then calls Sail or Embark,
 * which registers the server's answers and starts the game. After that it opens pages, answers
 * questions and pushes messages through the helpers here, which wait until the game has caught up.
 * Dispose fails the test if a problem is still in the log.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Screens;

/// <summary>The whole game against a scripted server: one hero with 100 coins and 50 pearls, on a sea where nothing bites.</summary>
public abstract class MetaScreenRig : IDisposable
{
    private static readonly JsonParserService Json = new();

    /// <summary>
    /// Written after each step of the game and read whenever the server asks for the time, which
    /// may happen on another thread. Both go through Interlocked so that the value is never read
    /// half-written.
    /// </summary>
    private long ticks;

    protected MetaScreenRig()
    {
        // The server's clock follows the game's, which runs faster than the real one.
        ticks = Clock.UtcNow.Ticks;
        Game.Stepped += () => Interlocked.Exchange(ref ticks, Clock.UtcNow.Ticks);
        Server.Now = () => new DateTime(Interlocked.Read(ref ticks), DateTimeKind.Utc);
    }

    protected static Model Model => BuiltInModel.Instance;

    protected ScriptedServer Server { get; } = new();

    protected TestGame Game { get; } = new();

    /// <summary>
    /// Read once, when Embark builds the answer about goals, so a test has to set it before it
    /// sails.
    /// </summary>
    protected double GoalsLifetimeSeconds { get; set; } = 7200;

    /// <summary>
    /// The same object is the server's answer about the team, and Embark fills in its stage. The
    /// leader's id is that of the hero, so the player leads.
    /// </summary>
    protected GetTeamReply Team { get; } = new()
    {
        TeamId = "t1", LeaderId = "ann",
        Characters = { new Proto.CharacterSummary { Id = "ann", Name = "Ann", ClassType = ClassType.Tank1, Level = 1 } },
    };

    /// <summary>What happened to the team before the start.</summary>
    protected GetTeamUpdateReply TeamNews { get; } = new();

    /// <summary>The news of the team is held.</summary>
    protected bool IsTeamNewsLate { get; set; }

    /// <summary>
    /// The check comes first, then the game is disposed and the server last, also when the check
    /// fails.
    /// </summary>
    public void Dispose()
    {
        using (Server)
        using (Game)
            Assert.Empty(Game.Problems);
    }

    /// <summary>
    /// Counts from the game's clock, so times given to the server stay in step with the game
    /// however fast it runs.
    /// </summary>
    protected static long In(double seconds) => TimeUtils.FromUtcTimeMs(Clock.UtcNow.AddSeconds(seconds));

    /// <summary>
    /// The id is just the name of the source, so two rewards from one source share it.
    /// </summary>
    protected static string Reward(RewardSource source, BaseItemEntry item, int quantity) => Json.SerializeObject(new RewardData
    {
        Id = $"{source}", RewardContext = new(source), RewardActions = [new AddItemsAction([item.ToInventoryItem(quantity)])],
    });

    protected long Owned(BaseItemEntry item) => Game.Service<InventoryService>().GetQuantity(item.Id);

    protected void Sail(int stage, params GetGoalsReply.Types.Goal[] goals)
    {
        Embark(stage, goals);
        AwaitFront(SMItem.SMScreen.BoatingScreen);
    }

    /// <summary>Ends when the sea has loaded, before any popup.</summary>
    protected void Embark(int stage, params GetGoalsReply.Types.Goal[] goals)
    {
        var stageId = Model.GetStage(stage).Id;
        var hero = CharacterState.CreateNew("ann", "p1", "Ann", Gender.Female, ClassType.Tank1, Model);
        hero.QuickBattlesPriceResetTime = TimeUtils.FromUtcTimeMs(Clock.UtcNow.Date);
        Server.Answer<SetActiveCharacterRequest>(new SetActiveCharacterReply());
        Server.Answer<GetCharacterRequest>(new GetCharacterReply { Data = Json.SerializeObject(hero) });
        Server.Answer<PutClientValueRequest>(new PutClientValueReply());
        // Set before AnswerBattle, because the battle takes its next stage from the team.
        Team.StageId = stageId;
        Server.Answer<GetTeamRequest>(Team);
        // Decided anew for each request, so a test can hold the news and release it while the game
        // runs.
        Server.Answer<GetTeamUpdateRequest>(_ => IsTeamNewsLate ? null : TeamNews);
        AnswerBattle(stage);
        Server.Answer<GetEncounteredEnemiesRequest>(new GetEncounteredEnemiesReply());
        Server.Answer<GetGoalsRequest>(new GetGoalsReply { ExpireTime = In(GoalsLifetimeSeconds), Goals = { goals } });
        Server.Answer<RedeemRewardRequest>(new RedeemRewardReply());
        // Comes last, because the game begins to ask as soon as it starts.
        Game.StartAgainst(Server, Profile("Ann")).ToSea();
    }

    /// <summary>The server's battle from now on.</summary>
    protected void AnswerBattle(int stage, double startsIn = 86_400) =>
        Server.Answer<GetCurrentBattleRequest>(BattleAt(stage, startsIn));

    /// <summary>
    /// The battle lasts ten seconds, and the next one may be asked for as it ends. With startsIn at
    /// 5, it starts in 5 seconds and both other times are 15 seconds away.
    /// </summary>
    protected GetCurrentBattleReply BattleAt(int stage, double startsIn) => new()
    {
        Id = $"{stage}", Won = true, StartTime = In(startsIn), EndTime = In(startsIn + 10), NextBattleRequestTime = In(startsIn + 10),
        StageId = Model.GetStage(stage).Id, NextStageId = Team.StageId, MobsTemplateId = Model.GetStage(stage).MobsTemplate.Id,
        TeamEntities = { new GetCurrentBattleReply.Types.EntityData { Id = "ann", Stats = { ["Health"] = 300 } } },
    };

    /// <summary>
    /// The lower-case name becomes the id, so Ann is listed as ann, which matches the hero and the
    /// team.
    /// </summary>
    protected static GetPlayerReply Profile(params string[] heroes) => new()
    {
        PlayerId = "p1",
        CharacterSlots = new(),
        CharacterSummaries =
        {
            heroes.Select(name => new GetPlayerReply.Types.CharacterSummary
            {
                Id = name.ToLowerInvariant(), Name = name, Gender = Gender.Female, ClassType = ClassType.Tank1, Level = 1,
            }),
        },
    };

    protected void AwaitFront(string item) => Game.RunWithServerUntil(() => Game.IsInFront(item));

    /// <summary>With a battle ahead, as always here, a card's turn comes after a minute.</summary>
    protected void AwaitTurnOf(string card) => Game.RunWithServerUntil(() => Game.IsInFront(card), step: 0.1f);

    /// <summary>
    /// Opens the page without an argument. A page that needs one has to be opened through
    /// Game.Open.
    /// </summary>
    protected void Open(SMScreenItemName page)
    {
        Game.Service<ScreenManager>().EnqueueGoToState(page.Name);
        AwaitFront(page);
    }

    protected void Answer(string choice)
    {
        string[] questions =
            [SMItem.SMPopup.ChoicePopup, SMItem.SMPopup.DynamicContentChoicePopup, SMItem.SMPopup.ConfirmationPopup];
        Game.RunWithServerUntil(() => questions.Any(Game.IsInFront));
        var answers = Scenes.FindAll<ChoicePopupItem>().Select(item => item.Text)
            .Concat(Scenes.FindAll<ConfirmationPopup>().Select(popup => popup.Confirm));
        // Single insists on exactly one active answer with this text, so a missing or doubled one
        // fails here and not somewhere later.
        Game.Tap(answers.Single(answer => answer.IsActiveAndEnabled && answer.Text == choice));
        Game.Run(0.3f);
        Settle();
    }

    protected void Back(string to)
    {
        Game.PressBack();
        AwaitFront(to);
    }

    /// <summary>Waits for the answers to everything that has been sent.</summary>
    protected void Settle()
    {
        var isAnswered = false;
        // The ping goes out after everything else, so its reply shows that the earlier requests
        // have been dealt with. The two frames after it let the game act on the answers.
        Game.Service<IConnectionManager>().SendRequest(new Ping(), _ => isAnswered = true);
        Game.RunInRealTimeUntil(() => isAnswered);
        Game.Frames(2);
    }

    protected void Push(IMessage message)
    {
        // The ping that follows is sent after the message, so its reply comes when the message has
        // arrived.
        Server.Push(message);
        Settle();
    }

    /// <summary>
    /// Expects one problem and no other, then clears the log, as Dispose would otherwise fail the
    /// test over it.
    /// </summary>
    protected void ExpectProblem(string text)
    {
        Assert.Contains(text, Assert.Single(Game.Problems).Text);
        Game.Log.Clear();
    }
}
