/*
 * Turns the server's battle reply into the data that the client's simulation and screens work
 * with. CreateBattleData picks the enemy team, builds the enemies and then the crew, and adds the
 * reward and the schedule. One skills dictionary runs through these steps: the enemies' data
 * starts it, CreateHero adds to it, and the result is split into names and containers. Receive
 * calls this for each accepted reply, and RequestSpawnQuickBattleWave for a copy of the quick
 * battle's reply with a new start time.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

// The server runs the same simulation, so every id, order and value here must equal its input.
public sealed partial class BattleService
{
    /// <summary>
    /// Looks up each fighter in the team by id, so the crew must be known by then.
    /// RequestNextBattle sees to that by awaiting MeetCrew, which replaces or removes strangers in
    /// the reply.
    /// </summary>
    public StartBattleInfo CreateBattleData(GetCurrentBattleReply reply, Model model)
    {
        var stage = model.GetNearestStage(reply.StageId);
        var template = GetEnemyTeam(reply, stage, model);
        var (enemies, mobsModels, skills) = DataConstructorHelper.CreateEnemyData(model, template.Id, stage.StageNumber);
        // ToList makes CreateHero run now. Left lazy, it would add the crew's skills only after
        // SkillNames and SkillsData had been copied from the dictionary.
        var crew = reply.TeamEntities.Select(entity => CreateHero(entity, model, skills)).ToList();
        return new StartBattleInfo
        {
            MetaData = new BattleMetaData
            {
                BattleId = reply.Id,
                MobsTemplateId = template.Id,
                MobsModels = mobsModels,
                StartDateTime = TimeUtils.UtcTimeMs(reply.StartTime),
                EndDateTime = TimeUtils.UtcTimeMs(reply.EndTime),
                IsWon = reply.Won,
                IsWithBoss = reply.WithBoss,
                HasBossIntro = reply.HasBossIntroDelay,
                BattleType = reply.Type,
                StageId = stage.Id,
                SkillNames = skills.ToDictionary(skill => skill.Key, skill => skill.Value.Name),
                FullTelemetry = reply.TelemetryFullData.Length == 0 ? null : reply.TelemetryFullData.Split('\n'),
                TelemetryHash = reply.TelemetryHash,
            },
            Data = new BattleData
            {
                SkillsData = skills.ToDictionary(skill => skill.Key, skill => skill.Value.Container),
                SharedActionsData = model.SharedSkillData,
                EnemyTeamData = enemies,
                PlayerTeamData = new TeamData { Entities = crew, TeamLayouterJSON = model.RpgEnginePlayerLayouters.PlayerFormation },
                RngSeed = reply.RngSeed,
            },
            StateUpdate = new StateUpdateByBattle(reply.OvertakenRate, reply.ExperiencePerMinute, reply.SoftCurrencyPerMinute),
            StateUpdateAfterBattle = new StateUpdateAfterBattle(ReadReward(reply.Reward), reply.NextStageId),
            NextBattleRequestTime = TimeUtils.UtcTimeMs(reply.NextBattleRequestTime),
        };
    }

    /// <summary>
    /// Callers must use the Id of the returned team, not the one in the reply: after a fallback
    /// they differ, and the enemies and MobsTemplateId have to agree.
    /// </summary>
    private EnemyTeamTemplateEntry GetEnemyTeam(GetCurrentBattleReply reply, StageEntry stage, Model model)
    {
        if (model.MobsFormationsByTemplateId.TryGetValue(reply.MobsTemplateId, out var team))
            return team;

        Logger.LogRelease(LogLevel.Warning, $"There is no enemy team '{reply.MobsTemplateId}'. The stage's own takes its place.");
        return reply.WithBoss ? stage.BossTemplate : stage.MobsTemplate;
    }

    private EntityData CreateHero(GetCurrentBattleReply.Types.EntityData entity, Model model, Dictionary<string, SkillData> skills)
    {
        var heroClass = teamService.MemberById[entity.Id].ClassType(model);
        var stats = new StatData { Stats = [.. entity.Stats.ReadStats()] };
        var skillIds = new List<string>();
        foreach (var equipped in entity.EquippedSkills)
        {
            if (model.GetOrDefault<SkillItemEntry>(equipped.ModelId) is not { } item)
            {
                Logger.LogRelease(LogLevel.Warning, $"There is no skill '{equipped.ModelId}'.");
                // The hero still fights, only without this skill.
                continue;
            }

            // Definition "x" at level 3 becomes "x__L3". Heroes with the same skill at the same
            // level thus share one entry, while another level gets its own.
            skillIds.Add($"{item.SkillDefinition.Id}__L{equipped.Level}");
            // The indexer overwrites an entry that a previous hero made, where Add would throw.
            skills[skillIds[^1]] = new SkillData(DataConstructorHelper.GetSkillContainerForPlayer(model, item, equipped.Level), item.Name);
        }

        return DataConstructorHelper.CreateEntity(entity.Id, heroClass.Archetype, heroClass.RpgEngineData, stats, skillIds, skills);
    }

    // A reward that is known already is kept as the same object, which remembers that its cost was taken.
    private RewardData? ReadReward(string json)
    {
        // Only a list of exactly one reward counts. Empty JSON, an empty list or several rewards
        // give null, and the battle then has no reward.
        if (json.Length == 0 || rewardsService.ReadOrSkip(json) is not [{ } reward])
            return null;
        // Receive builds the new battle before it ends the current one, so when the server sends
        // the same battle again, its reward is still found here. The appended reward may be null,
        // hence the null check in the search.
        var known = rewardsService.Rewards.Append(CurrentBattle?.StateUpdateAfterBattle.Reward);
        return known.FirstOrDefault(other => other?.Id == reward.Id) ?? reward;
    }
}
