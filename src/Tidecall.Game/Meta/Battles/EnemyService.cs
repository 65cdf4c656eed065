/*
 * Collects the ids of met enemies in a set that only grows, fed by the server's list and by the
 * mobs of each battle the listener reports. Initialize and Dispose frame the time in which battles
 * are heard. The wording methods and the boss skill lookup don't touch the set.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>Remembers which enemies the player has met, and words what the enemy screens say of them.</summary>
public sealed class EnemyService(
    BattleService battleService,
    Model model,
    IConnectionManager connection,
    GetMainScopeCancellationToken getToken,
    Logger logger,
    ILocalizationService localization)
    : IInitializable, IDisposable
{
    private readonly HashSet<string> encounteredEnemies = [];

    public void Initialize() => battleService.RegisterOnNextMainBattleResponseReceivedListener(UpdateEncounteredEnemies);

    public void Dispose() => battleService.UnregisterOnNextMainBattleResponseReceivedListener(UpdateEncounteredEnemies);

    public async Task FetchServerEncounteredEnemies()
    {
        try
        {
            var request = new GetEncounteredEnemiesRequest();
            // A null reply is logged and leaves the set as it was.
            if (await connection.SendInBackgroundAsync<GetEncounteredEnemiesReply>(request, getToken()) is { } reply)
                UpdateEncounteredEnemies(reply.EncounteredBossesIds.Concat(reply.EncounteredMobsIds));
            else
                logger.LogRelease(LogLevel.Error, "Could not receive encountered enemies information");
        }
        catch (OperationCanceledException)
        {
            // Cancellation ends here, so whoever awaits this method sees a normal return; other
            // exceptions pass through.
            logger.LogRelease(LogLevel.Log, "FetchServerEncounteredEnemies operation cancelled");
        }
    }

    /// <summary>
    /// Takes ids from the mob entries, not the dictionary's keys, because IsEnemyDiscovered asks by
    /// entry id.
    /// </summary>
    public void UpdateEncounteredEnemies(StartBattleInfo battle) =>
        UpdateEncounteredEnemies(battle.MetaData.MobsModels.Values.Select(mob => mob.Id));

    public void UpdateEncounteredEnemies(IEnumerable<string> ids) => encounteredEnemies.UnionWith(ids);

    public bool IsEnemyDiscovered(MobEntry? mob) => mob is not null && encounteredEnemies.Contains(mob.Id);

    /// <summary>
    /// The hidden arm stands first, so it wins over every size. A size without an arm gives an
    /// empty text.
    /// </summary>
    public string ConvertMobSizeToTShirtSize(MobSize size, bool hidden) => size switch
    {
        _ when hidden => localization.GetTranslation("Enemy_Text_SizeHidden"),
        MobSize.Small => localization.GetTranslation("Enemy_Text_SizeSmall"),
        MobSize.Medium => localization.GetTranslation("Enemy_Text_SizeMedium"),
        MobSize.Huge => localization.GetTranslation("Enemy_Text_SizeLarge"),
        _ => "",
    };

    /// <summary>
    /// A null level that isn't hidden becomes an empty text.
    /// </summary>
    public string ConvertMobLevelToText(int? level, bool hidden) =>
        hidden ? localization.GetTranslation("Enemy_Text_LevelHidden") : $"{level}";

    /// <summary>
    /// Keeps the order of the mob's own skill list and leaves out skills that have no row at this
    /// stage.
    /// </summary>
    public List<BossSkillEntry> GetBossSkills(MobEntry? mob, StageEntry? stage) =>
        mob is not null && stage is not null && model.Cache.BossSkillEntries.TryGetValue(stage, out var rows)
            ? [.. mob.Skills.Where(rows.ContainsKey).Select(skill => rows[skill])]
            : [];
}
