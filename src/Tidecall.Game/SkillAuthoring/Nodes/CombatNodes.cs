/*
 * Describes the simulation's combat actions as nodes made of ports alone; the compiling is
 * inherited from RPGEngineActionBaseNode. Its Parse takes the action type from the class name
 * without "Node" and each JSON key from the property name, while the labels in the port attributes
 * play no part in the keys. Renaming a class or property therefore changes the compiled text.
 * Results travel between nodes by generated parameter names, so the damage and flag of a block or
 * critical hit can feed the damage node.
 */
using System.Text.Json.Serialization;
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

/// <summary>
/// Compiles to the type "ApplyBlock". InDamageParam becomes "inDamageParam" although its port reads
/// "Damage", and the output with the same label becomes "outDamageParam", which keeps the two
/// apart.
/// </summary>
public sealed class ApplyBlockNode : RPGEngineActionBaseNode
{
    [Input] public Entity? Defender { get; set; }
    [Input("Block Chance"), Authored] public double BlockChance { get; set; }
    [Input("Block Value"), Authored] public double BlockValue { get; set; }
    [Input("Damage"), Authored] public int InDamageParam { get; set; }
    /// <summary>
    /// Starts at 1, and an unconnected input is compiled from its property, so an untouched node
    /// writes 1 here and not 0.
    /// </summary>
    [Input("Armor Multiplier"), Authored] public double ArmorMultiplier { get; set; } = 1;
    [Output("Was Blocked")] public bool OutBlockedParam { get; set; }
    [Output("Block Value")] public int OutDamageBlockedParam { get; set; }
    [Output("Damage")] public int OutDamageParam { get; set; }
}

public sealed class ApplyCriticalHitNode : RPGEngineActionBaseNode
{
    [Input("Crit Chance"), Authored] public double CritChance { get; set; }
    [Input("Crit Damage Bonus"), Authored] public double CritDmgBonus { get; set; }
    [Input("Damage"), Authored] public int InDamageParam { get; set; }
    [Output("Was Critical Hit")] public bool OutCriticalHitParam { get; set; }
    [Output("Critical Damage")] public int OutCriticalDamageParam { get; set; }
    [Output("Damage")] public int OutDamageParam { get; set; }
}

public sealed class ApplyStatModifierNode : RPGEngineActionBaseNode
{
    [Input] public Entity? Target { get; set; }
    [Input, Authored] public StatType Stat { get; set; }
    [Input("Stat Bonus"), Authored] public int StatBonus { get; set; }
    /// <summary>
    /// An edge from here to RemoveModifierNode resolves both ends to this port's one generated
    /// name, which is how the removal refers to the token.
    /// </summary>
    [Output("Modifier Token")] public ModifierToken? ModifierToken { get; set; }
}

public sealed class AttackTimerOperationNode : RPGEngineActionBaseNode
{
    [Input] public Entity? Target { get; set; }
    [Input, Authored] public AttackTimerOperationType Operation { get; set; }
}

public sealed class CalculateOpposedStatsScoreNode : RPGEngineActionBaseNode
{
    [Input] public Entity? Attacker { get; set; }
    [Input] public Entity? Defender { get; set; }
    [Input("Attacker Stat"), Authored] public StatType AttackerStat { get; set; }
    [Input("Defender Stat"), Authored] public StatType DefenderStat { get; set; }
    /// <summary>
    /// The labels of these coefficients equal the compiled keys: camel-casing turns Mp into "mp"
    /// and A into "a".
    /// </summary>
    [Input("mp"), Authored] public double Mp { get; set; }
    [Input("pwr"), Authored] public double Pwr { get; set; }
    [Input("a"), Authored] public double A { get; set; }
    [Input("b"), Authored] public double B { get; set; }
    [Input("c"), Authored] public double C { get; set; }
    [Input("d"), Authored] public double D { get; set; }
    [Input("baseValue"), Authored] public double BaseValue { get; set; }
    [Output("Result")] public double OutParam { get; set; }
}

public sealed class DealDamageNode : RPGEngineActionBaseNode
{
    [Input] public Entity? Attacker { get; set; }
    [Input] public Entity? Defender { get; set; }
    [Input, Authored] public int Damage { get; set; }
    [Input("Is Hit"), Authored] public bool IsHit { get; set; }
    [Input("Is Critical Hit"), Authored] public bool IsCriticalHit { get; set; }
    [Input("Is Blocked"), Authored] public bool IsBlocked { get; set; }
    [Input("Critical Hit Damage"), Authored] public int CriticalHitDamage { get; set; }
    [Input("Blocked Damage"), Authored] public int BlockedDamage { get; set; }
    /// <summary>
    /// The attribute keeps the key as "DamageType"; without it the naming policy would give
    /// "damageType".
    /// </summary>
    [Input("Damage Type"), Authored, JsonPropertyName(nameof(DamageType))] public DamageType DamageType { get; set; }
}

public sealed class GetStatNode : RPGEngineActionBaseNode
{
    [Input] public Entity? Entity { get; set; }
    [Input, Authored] public StatType Stat { get; set; }
    [Input("Bonus Value"), Authored] public int BonusValue { get; set; }
    [Input, Authored] public double Multiplier { get; set; } = 1;
    /// <summary>
    /// Turning this off still writes a member, since false is a value and only null is left out.
    /// </summary>
    [Input("Apply Modifiers"), Authored] public bool ApplyModifiers { get; set; } = true;
    [Output("Result")] public int OutParam { get; set; }
}

public sealed class HealNode : RPGEngineActionBaseNode
{
    [Input] public Entity? Target { get; set; }
    [Input("Heal Amount"), Authored] public int HealAmount { get; set; }
}

public sealed class RemoveModifierNode : RPGEngineActionBaseNode
{
    [Input("Modifier Token")] public ModifierToken? ModifierToken { get; set; }
}

public sealed class RemoveStatusNode : RPGEngineActionBaseNode
{
    [Input] public Status? Status { get; set; }
}
