/*
 * Extends Script with the moves that skills and regular attacks are written in. Each appends
 * action texts and hands a script back, so moves chain in the order in which they are to happen.
 * Show and On start the visual action and wait for the impact; the moves after them do the damage,
 * healing or statuses. Boon, Lower, Guard, Dizzy and Rain all rest on AddStatus, which builds the
 * phases as containers of their own.
 */
using System.Text.Json;
using Tidecall.Battle;
using static Tidecall.Content.Combat.Script;

namespace Tidecall.Content.Combat;

/// <summary>What skills are made of. Each move acts on the focus, which a skill may point elsewhere for its own length.</summary>
public static class Moves
{
    /// <summary>
    /// Holds the picked group, apart from the focus, which the loop sets to one member after
    /// another.
    /// </summary>
    private const string Chosen = "chosen";

    /// <summary>Starts the skill's visual action and waits for the moment at which it lands.</summary>
    public static Script Show(this Script script, double impact, string target = Focus, bool isExclusive = true) => script
        .Do("StartBASAction", new { attacker = Self, defender = target, isExclusive, visualActionID = script.Visual(script.VisualAction) })
        .Delay(impact);

    /// <summary>Picks targets, shows the skill on them, then does something with each as the focus.</summary>
    public static Script On(this Script script, Targets targets, double impact, Action<Script> each)
    {
        // A single target goes straight into the focus, so neither a group nor a loop is needed.
        if (targets.IsSingle)
        {
            each(script.Run(targets.Selector(Focus)).Show(impact));
            return script;
        }

        var visualActionID = script.Visual(script.VisualAction);
        return script.Run(targets.Selector(Chosen))
            .Do("StartBASMultiAction", new { attacker = Self, targets = Chosen, isExclusive = true, visualActionID })
            .Delay(impact)
            .ForEach(Chosen, Focus, each);
    }

    /// <summary>
    /// Adds only the sequence's name; the damage then depends on the Multiplier, Self and Focus in
    /// force where it runs.
    /// </summary>
    public static Script Blow(this Script script) => script.Run(SharedSequences.BlowId);

    public static Script Heal(this Script script, string target = Focus) => script
        .GetStat(Self, StatType.Attack, Multiplier, "care")
        .Do("Heal", new { target, healAmount = "care" });

    /// <summary>
    /// The roll is for bad luck, because SkipIf leaves on true: a chance of 0.25 rolls "unlucky" at
    /// 0.75. The loop of one pass gives the skip something to leave, so that whatever follows this
    /// move still runs.
    /// </summary>
    public static Script Chance(this Script script, decimal chance, Action<Script> lucky) => script.For(1, pass =>
        lucky(pass.Do("GetRandomBool", new { trueProb = 1 - chance, outParam = "unlucky" }).SkipIf("unlucky")));

    public static Script IfAlive(this Script script, string entity, Action<Script> alive) => script.For(1, pass =>
        alive(pass.Do("IsEntityDead", new { entity, condition = "gone" }).SkipIf("gone")));

    /// <summary>Raises a stat by a share of its base value for a while.</summary>
    public static Script Boon(this Script script, StatusSpec status, StatType stat, object share, double seconds) =>
        script.AddStatus(status, Focus, seconds,
            start => start
                .GetStat(Owner, stat, share, "part", applyModifiers: false)
                .Do("ApplyStatModifier", new { target = Owner, stat = stat.ToString(), statBonus = "part", modifierToken = "token" }),
            execute => execute.Delay(seconds),
            RemoveModifier);

    /// <summary>Lowers a stat by the skill's multiplier for a while.</summary>
    public static Script Lower(this Script script, StatusSpec status, StatType stat, double seconds) =>
        script.Calculate(Multiplier, "Multiply", -1, "less").Boon(status, stat, "less", seconds);

    /// <summary>
    /// Turns the multiplier into what gets through: 0.45 becomes 0.55. The handler's token bears
    /// the same name as a stat modifier's, so RemoveModifier serves both.
    /// </summary>
    public static Script Guard(this Script script, StatusSpec status, double seconds, string target = Focus) =>
        script.AddStatus(status, target, seconds,
            start => start.Calculate(1, "Subtract", Multiplier, "through").Do("AddEntityHandler", new
            {
                target = Owner,
                handler = Object("DamageHandler", new { multiplier = "through" }),
                handlerToken = "token",
            }),
            execute => execute.Delay(seconds),
            RemoveModifier);

    /// <summary>Stops the focus's attacks for as many seconds as the skill's bonus says.</summary>
    public static Script Dizzy(this Script script) =>
        script.AddStatus(Statuses.Dizzy, Focus, Bonus,
            start => start.Do("AttackTimerOperation", new { target = Owner, operation = "LockTimer" }),
            execute => execute.Delay(Bonus),
            end => end.Do("AttackTimerOperation", new { target = Owner, operation = "UnlockTimer" }));

    /// <summary>
    /// The drop is worked out once, before the status starts, from the caster's attack at that
    /// moment. Each pass waits first, so 4 seconds give drops after 1, 2, 3 and 4. They skip the
    /// shared blow and with it the rolls for hit, critical and block.
    /// </summary>
    public static Script Rain(this Script script, int seconds) => script
        .GetStat(Self, StatType.Attack, Multiplier, "drop")
        .AddStatus(Statuses.Rain, Focus, seconds,
            _ => { },
            execute => execute.For(seconds, second => second.Delay(1).Do("DealDamage",
                new { attacker = Self, defender = Owner, damage = "drop", isHit = true, DamageType = nameof(DamageType.Poison) })),
            _ => { });

    /// <summary>
    /// Relies on the start phase having stored its token under this very name.
    /// </summary>
    private static void RemoveModifier(Script script) => script.Do("RemoveModifier", new { modifierToken = "token" });

    private static string Visual(this Script script, string id) => script.Use("battleActions", id);

    /// <summary>
    /// The seconds given here only tell the visual action how long to last. The execute phase has
    /// to wait equally long by itself, as each caller sees to with its delays. Seconds may be a
    /// number or, as in Dizzy, the name of a parameter.
    /// </summary>
    private static Script AddStatus(
        this Script script, StatusSpec status, string target, object seconds,
        Action<Script> start, Action<Script> execute, Action<Script> end)
    {
        var show = new
        {
            attacker = Self,
            defender = Owner,
            isExclusive = false,
            visualActionID = script.Visual(status.VisualAction),
            parameters = new[] { new { paramType = "float", value = JsonSerializer.Serialize(seconds), paramName = StatusSpec.Duration } },
        };
        // The start phase shows the status before it takes effect. Containers share the outer
        // script's resource list, so assets noted inside them are loaded too.
        var members = new
        {
            ID = status.Id,
            iconID = script.Use("icons", status.Id),
            statusType = status.Type.ToString(),
            mergeStrategy = Object("NoMerge"),
            onStart = script.Container(phase => start(phase.Do("StartBASAction", show))),
            onExecute = script.Container(execute),
            onEnd = script.Container(end),
        };
        // A blow just before may have felled the target, in which case no status is added.
        return script.IfAlive(target, alive => alive.Do("AddStatus", new { target, status = Object("GenericStatus", members) }));
    }
}
