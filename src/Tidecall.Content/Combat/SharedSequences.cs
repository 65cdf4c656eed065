/*
 * Holds the sequences that other scripts or the simulation start by name instead of carrying a
 * copy. All compiles them into a dictionary under those names. Blow is the common strike behind
 * the move of that name, and Frenzy warns, waits and then doubles a figure's attack.
 */
using Tidecall.Battle;
using static Tidecall.Content.Combat.Script;

namespace Tidecall.Content.Combat;

public static class SharedSequences
{
    public const string BlowId = "Blow";

    /// <summary>
    /// Builds a new dictionary and compiles both sequences at each access.
    /// </summary>
    public static Dictionary<string, ActionSequenceData> All => new() { [BlowId] = Blow(), ["Frenzy_Self"] = Frenzy() };

    /// <summary>
    /// The damage passes from step to step: "blow" goes into the critical roll, "blow2" into the
    /// block and "blow3" to the target, so the steps can't change places without renaming. A miss
    /// doesn't end the sequence; "landed" only reaches DealDamage at the end. For the block the
    /// roles turn round: the struck figure's Block stands against the striker's Impale.
    /// </summary>
    private static ActionSequenceData Blow() => new Script().IfAlive(Focus, blow => blow
        .Odds(Self, StatType.Hit, Focus, StatType.Evasion, 0.85, 0.05, "hitChance")
        .Do("GetRandomBool", new { trueProb = "hitChance", outParam = "landed" })
        .GetStat(Self, StatType.Attack, Multiplier, "blow")
        .Odds(Self, StatType.Critical, Focus, StatType.Tenacity, 0.05, 0.05, "critOdds")
        .Do("ApplyCriticalHit", new
        {
            critChance = "critOdds", critDmgBonus = 0.6, inDamageParam = "blow",
            outCriticalHitParam = "wasCrit", outCriticalDamageParam = "critPart", outDamageParam = "blow2",
        })
        .Odds(Focus, StatType.Block, Self, StatType.Impale, 0.03, 0.03, "blockOdds")
        .Do("ApplyBlock", new
        {
            blockChance = "blockOdds", blockValue = 0.5, defender = Focus, inDamageParam = "blow2", armorMultiplier = 0.15,
            outBlockedParam = "wasBlocked", outDamageBlockedParam = "blockedPart", outDamageParam = "blow3",
        })
        .Do("DealDamage", new
        {
            attacker = Self, defender = Focus, damage = "blow3", isHit = "landed", isCriticalHit = "wasCrit", isBlocked = "wasBlocked",
            criticalHitDamage = "critPart", blockedDamage = "blockedPart",
        })).Compile();

    // A boss starts this while it is being built, before anybody listens: hence the first delay.
    private static ActionSequenceData Frenzy() => new Script()
        .Delay(3)
        .Do("SendEvent", new { eventInstance = Object("FrenzyNotificationEvent", new { attacker = Self, timer = 4 }) })
        .Delay(4)
        .Do("SendEvent", new { eventInstance = Object("FrenzyStartedEvent", new { attacker = Self }) })
        .GetStat(Self, StatType.Attack, 1, "rage")
        .Do("ApplyStatModifier", new { target = Self, stat = nameof(StatType.Attack), statBonus = "rage", modifierToken = "token" })
        .Compile();

    /// <summary>
    /// Stores in the named parameter the result of one figure's stat set against another's, for a
    /// later roll to use. Here "attacker" only means the side whose stat comes first.
    /// </summary>
    private static Script Odds(
        this Script script, string attacker, StatType stat, string defender, StatType against, double baseValue, double c, string into) =>
        script.Do("CalculateOpposedStatsScore", new
        {
            attacker, defender, attackerStat = stat.ToString(), defenderStat = against.ToString(),
            mp = 1, pwr = 1, c, baseValue, outParam = into,
        });
}
