/*
 * Decides a battle in advance and makes it the mock server's last battle. Plan fills a reply for
 * the chosen stage and team, then runs it through the battle simulation at once to learn winner,
 * telemetry hash and duration. Times, next stage and reward derive from that result, so they can
 * only be set afterwards. Hero and SkillsOf supply the fighters. Each call also moves the server's
 * team to the next stage, so successive plans build on one another.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Fighter = Tidecall.Proto.GetCurrentBattleReply.Types.EntityData;

namespace Tidecall.Scripted;

/// <summary>The next battle, as a test wants it.</summary>
public sealed record PlannedBattle(BattleType Type = BattleType.Mobs)
{
    /// <summary>The seconds from the client's request to the start; negative for a fight that is under way by then.</summary>
    public double Lead { get; init; } = 7;

    public bool HasIntro { get; init; }

    /// <summary>The stage that the team is moved to for it.</summary>
    public int? Stage { get; init; }

    /// <summary>
    /// Given to each hero alike. The winner is simulated rather than set, so a test steers the
    /// outcome through these two numbers.
    /// </summary>
    public int CrewHealth { get; init; } = 900;
    public int CrewAttack { get; init; } = 24;

    /// <summary>Changes the finished reply.</summary>
    public Action<GetCurrentBattleReply>? Tamper { get; init; }
}

/// <summary>Makes the mock server answer as a real one does: with skilled heroes, and outcome, end and hash from the simulation.</summary>
public sealed class BattleScript(TestGame game)
{
    public const int Coins = 1000;

    /// <summary>
    /// Seconds between a battle's end and the time named for the next request.
    /// </summary>
    private const double Breather = 7;

    /// <summary>
    /// Numbers the battles, so that the listener in Plan can tell them apart by id.
    /// </summary>
    private int planned;

    private static IResolver Mock => Env.MockServerDi!;

    /// <summary>Takes the place of the battle that the server would decide at the client's next request.</summary>
    public GetCurrentBattleReply Plan(PlannedBattle plan)
    {
        var (model, battles) = (game.Service<Model>(), game.Service<BattleService>());
        var server = Mock.Resolve<MockPlayerStateStorage>().ServerState.Voyage;
        // Stage counts from one: 3 reads index 2. Without it the battle takes place where the
        // server has the team.
        var stage = plan.Stage is { } number ? model.StagesSorted[number - 1] : model.Get<StageEntry>(server.TeamState.StageId);
        var isBoss = plan.Type.IsBossBattle();
        var reply = new GetCurrentBattleReply
        {
            Id = $"battle-{++planned}",
            Type = plan.Type,
            WithBoss = isBoss,
            HasBossIntroDelay = plan.HasIntro,
            MobsTemplateId = (isBoss ? stage.BossTemplate : stage.MobsTemplate).Id,
            StageId = stage.Id,
            RngSeed = Rng.Range(1, 10_000),
            ExperiencePerMinute = 2 * stage.ExpWin,
            SoftCurrencyPerMinute = 2 * stage.SoftCurrencyWin,
            TeamEntities = { game.Service<TeamService>().TeamCharacters.Select(member => Hero(member, plan, model)) },
        };

        // The simulation sees the reply as it stands here; nothing set further down can influence
        // outcome or hash.
        var simulation = new BattleManagerCore(game.Service<Logger>(), TelemetryType.Hash);
        simulation.StartBattle(battles.CreateBattleData(reply, model).Data, unpause: true);
        simulation.FastForwardBattle(-1, autoUnpause: true);
        (reply.Won, reply.TelemetryHash) = (simulation.Outcome == BattleOutcome.PlayerWin, simulation.GetTelemetryHash());

        var now = TimeUtils.FromUtcTimeMs(game.Service<ITimeProvider>().GetTime());
        // A battle planned while another is scheduled counts from that one's request time, so the
        // two don't overlap. With Lead 7 and a simulated 12.5 s, the start is 7000 ms after the
        // request, the end 19500 and the next request 26500.
        var request = Math.Max(now, server.LastBattle?.NextBattleRequestTime ?? 0);
        reply.StartTime = request + (long)(plan.Lead * 1000);
        reply.EndTime = reply.StartTime + (long)Math.Ceiling(simulation.Duration * 1000);
        reply.NextBattleRequestTime = reply.EndTime + (long)(Breather * 1000);
        // StageNumber counts from one, so as an index it names the following stage: 3 reads the
        // fourth entry. Only a won boss battle advances, and after the last stage the team stays.
        var next = isBoss && reply.Won ? model.StagesSorted.ElementAtOrDefault(stage.StageNumber) ?? stage : stage;
        reply.NextStageId = server.TeamState.StageId = next.Id;
        if (reply.Won)
        {
            reply.Reward = Mock.Resolve<JsonParserService>().SerializeObject(Mock.Resolve<MockInventoryHandler>().GenerateReward(
                isBoss ? RewardSource.BossBattle : RewardSource.MobsBattle,
                [new StackableInventoryItem(model.Settings.SoftCurrencyItem.Id, Coins)]));
        }

        // The id check keeps the listener from moving the team for a different battle.
        battles.RegisterOnNextMainBattleResponseReceivedListener(battle =>
        {
            if (plan.Stage is not null && battle.MetaData.BattleId == reply.Id)
                game.Service<MainStageService>().MoveToStage(stage.StageNumber, NumberingType.Positive);
        });
        // Comes last, so it overrides computed values, but nothing is recomputed: a changed
        // NextStageId leaves the server's team where it was put above.
        plan.Tamper?.Invoke(reply);
        return server.LastBattle = reply;
    }

    private static Fighter Hero(TeamMemberSummary member, PlannedBattle plan, Model model) => new()
    {
        Id = member.Id,
        Stats =
        {
            Enum.GetValues<StatType>().ToDictionary(stat => $"{stat}", stat => stat switch
            {
                StatType.Health => plan.CrewHealth,
                StatType.Attack => plan.CrewAttack,
                StatType.AttackSpeed => 1200,
                StatType.Hit or StatType.Critical or StatType.Block => 25,
                _ => 5,
            }),
        },
        EquippedSkills =
        {
            SkillsOf(member, model).Take(3)
                .Select(skill => new Fighter.Types.EquippedSkill { ModelId = skill.Id, Level = 1 }),
        },
    };

    // The skills stand in the configuration class by class.
    private static IEnumerable<SkillItemEntry> SkillsOf(TeamMemberSummary member, Model model)
    {
        var (skills, classes) = (model.GetAll<SkillItemEntry>().ToList(), model.GetAll<CharacterClassEntry>().ToList());
        // Needs equally many skills per class, in the order of the classes: with 12 skills and 4
        // classes, the class at index 2 skips 6. The sequence runs on into later classes, so the
        // caller must cut it off.
        return skills.Skip(skills.Count / classes.Count * classes.IndexOf(member.ClassType(model)));
    }
}
