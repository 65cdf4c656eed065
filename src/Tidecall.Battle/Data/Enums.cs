/*
 * Names the kinds that a battle tells apart; StatType also indexes StatManager's arrays, so its
 * values must run from 0 without gaps.
 */
namespace Tidecall.Battle;

public enum StatType { Health, Attack, Armor, AttackSpeed, Hit, Evasion, Critical, Tenacity, Block, Impale }

public enum SlotType { Melee, Ranged, Boss }

public enum ClassArchetype { Dps, Tank, Support, Enemy }

public enum BattleOutcome { PlayerWin, PlayerLoss, Expired }

public enum DamageType { NoType, Poison }

public enum StatusType { Unspecified, Buff, Debuff }
