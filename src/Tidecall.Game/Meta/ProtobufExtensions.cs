/*
 * Maps server messages to game types and back through extension methods. The large conversions are
 * built from the small ones: a team parses its members, and a member parses its gender, class,
 * stats and equipment. Reading is lenient, so that data from a newer server doesn't break the
 * client: enum numbers without a name fall back to a default, unknown stats are dropped and levels
 * are raised to at least 1. Writing back sends the values as the game holds them. Class types are
 * looked up in the model, which therefore has to be passed along.
 */
using System.Collections.Frozen;
using Tidecall.Battle;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>Turns the server's messages into the game's own types and back.</summary>
public static class ProtobufExtensions
{
    /// <summary>
    /// Stats travel by their enum name. The lookup is case-sensitive, so renaming a StatType member
    /// changes what is understood on the wire.
    /// </summary>
    private static readonly FrozenDictionary<string, StatType> StatsByName =
        Enum.GetValues<StatType>().ToFrozenDictionary(stat => stat.ToString());

    // On the wire, rarities and slots are one higher, since 0 stands for none there.
    public static ItemRarity Convert(this EquipmentRarity rarity) => Enum.IsDefined(rarity) ? (ItemRarity)(rarity + 1) : ItemRarity.Common;

    /// <summary>
    /// Undoes the shift, so a defined wire value of 2 becomes 1. A number without a name becomes
    /// Common.
    /// </summary>
    public static EquipmentRarity Convert(this ItemRarity rarity) =>
        Enum.IsDefined(rarity) ? (EquipmentRarity)(rarity - 1) : EquipmentRarity.Common;

    /// <summary>
    /// Shifts like the rarities: slot 0 goes out as 1. An undefined slot becomes Weapon instead of
    /// an unnamed number on the wire.
    /// </summary>
    public static ItemSlot Convert(this EquipmentSlotType slot) => Enum.IsDefined(slot) ? (ItemSlot)(slot + 1) : ItemSlot.Weapon;

    /// <summary>
    /// The shift in reverse, with Weapon for a number that the wire enum doesn't name.
    /// </summary>
    public static EquipmentSlotType Convert(this ItemSlot slot) =>
        Enum.IsDefined(slot) ? (EquipmentSlotType)(slot - 1) : EquipmentSlotType.Weapon;

    /// <summary>The value itself, unless only a newer server knows it.</summary>
    public static Gender OrFirst(this Gender gender)
    {
        // Protobuf keeps an enum number that it doesn't know, so the value may have no name here.
        if (Enum.IsDefined(gender))
            return gender;

        PlatformLog.Warning($"There is no gender {gender}.");
        return default;
    }

    /// <summary>In the order of the message, without the stats that only a newer server knows.</summary>
    public static IEnumerable<StatPair> ReadStats(this IEnumerable<KeyValuePair<string, int>> stats)
    {
        // Runs only while the result is enumerated: the warnings appear then, and again with each
        // further enumeration.
        foreach (var (name, value) in stats)
        {
            if (StatsByName.TryGetValue(name, out var stat))
                yield return new StatPair(stat, value);
            else
                PlatformLog.Warning($"There is no stat '{name}'.");
        }
    }

    public static bool IsBossBattle(this BattleType type) => type is BattleType.Boss or BattleType.BossAuto;

    /// <summary>
    /// Null stays null, which is how an empty equipment slot passes through.
    /// </summary>
    public static EquipmentInventoryItem? Convert(this EquipmentItem? item) => item is null
        ? null
        : new(item.Id, item.ModelId, item.TemplateId, item.PrimaryStat, item.SecondaryStat, item.TertiaryStat,
            item.PowerLevel, item.GearScore);

    public static EquipmentItem? Convert(this EquipmentInventoryItem? item) => item is null ? null : new()
    {
        Id = item.UniqueId,
        ModelId = item.ModelId,
        TemplateId = item.TemplateId,
        PrimaryStat = item.PrimaryStatValue,
        SecondaryStat = item.SecondaryStatValue,
        TertiaryStat = item.TertiaryStatValue,
        PowerLevel = item.PowerLevel,
        GearScore = item.GearScore,
    };

    /// <summary>
    /// A slot without an item is still converted and keeps its slot type, with a null item.
    /// </summary>
    public static EquipmentInventorySlot Convert(this Proto.CharacterSummary.Types.EquippedItem slot) =>
        new(slot.Item.Convert(), slot.Slot.Convert());

    /// <summary>
    /// Protobuf accepts null for a message field and leaves it unset, so an empty slot can be sent
    /// as it is.
    /// </summary>
    public static Proto.CharacterSummary.Types.EquippedItem Convert(this EquipmentInventorySlot slot) =>
        new() { Slot = slot.EquipmentSlot.Convert(), Item = slot.InventoryItem.Convert() };

    /// <summary>
    /// The wire's class type is replaced by the Id of the model's class. A level that was not sent
    /// arrives as 0 and becomes 1.
    /// </summary>
    public static CharacterSummary Parse(this GetPlayerReply.Types.CharacterSummary summary, Model model) =>
        new(summary.Id, PlayerName.Read(summary.Name), summary.Gender.OrFirst(), summary.ClassType.GetClass(model).Id,
            Math.Max(1, summary.Level));

    /// <summary>Null when the reply names no player.</summary>
    public static PlayerState? Parse(this GetPlayerReply reply, Model model) => reply.PlayerId.Length == 0 ? null : new()
    {
        Id = reply.PlayerId,
        FreeUnlockedCharacterSlotsCount =
            reply.CharacterSlots?.FreeUnlockedSlotsCount ?? throw new InvalidDataException("The profile has no character slots"),
        CharacterSummaries = [.. reply.CharacterSummaries.Select(summary => summary.Parse(model))],
        AppsFlyerTracked = reply.AppsFlyerTracked,
        LinkedAuthProviders = [.. reply.LinkedAuthProviders],
        AccountLinkingRewardState = reply.AccountLinkingRewardState,
    };

    /// <summary>
    /// Applies the same rules as the character summary above, then adds the bot flag and the power
    /// as sent.
    /// </summary>
    public static TeamMemberBrief Parse(this CharacterBrief brief, Model model) =>
        new(brief.Id, PlayerName.Read(brief.Name), brief.Gender.OrFirst(), brief.ClassType.GetClass(model).Id, Math.Max(1, brief.Level),
            brief.Fake, brief.Power);

    /// <summary>
    /// The member holds no wire class type and perhaps no ready power, so both are asked of it with
    /// the model.
    /// </summary>
    public static CharacterBrief ConvertToBrief(this ITeamMemberBrief member, Model model) => new()
    {
        Id = member.Id,
        Name = member.Name,
        Gender = member.Gender,
        ClassType = member.ClassType(model).Type,
        Level = member.Level,
        Fake = member.IsBot,
        Power = member.Power(model),
    };

    /// <summary>
    /// Stats and EquippedItems have no setter in Protobuf; the braces add to the collections that
    /// the message already owns. Stats are keyed by enum name, the form that ReadStats looks up.
    /// </summary>
    public static Proto.CharacterSummary Convert(this TeamMemberSummary member, Model model) => new()
    {
        Id = member.Id,
        Name = member.Name,
        Gender = member.Gender,
        ClassType = member.ClassType(model).Type,
        Level = member.Level,
        Fake = member.IsBot,
        Online = member.IsOnline,
        LastOnlineTime = TimeUtils.FromUtcTimeMs(member.LastOnlineTime),
        StageId = member.StageId,
        Stats = { member.Stats.ToDictionary(stat => stat.Key.ToString(), stat => stat.Value) },
        EquippedItems = { member.Equipments.Select(Convert) },
    };

    /// <summary>
    /// IsPlayerCharacter is worked out once, against the character selected at the time of parsing.
    /// The filter on equipment drops only items that the model doesn't know: for an empty slot the
    /// test yields null, which is not false, so the slot stays.
    /// </summary>
    public static TeamMemberSummary Parse(this Proto.CharacterSummary member, GetSelectedCharacterId selectedId, Model model) => new()
    {
        Id = member.Id,
        Name = PlayerName.Read(member.Name),
        Gender = member.Gender.OrFirst(),
        ClassTypeId = member.ClassType.GetClass(model).Id,
        Level = Math.Max(1, member.Level),
        IsPlayerCharacter = member.Id == selectedId(),
        IsBot = member.Fake,
        IsOnline = member.Online,
        LastOnlineTime = TimeUtils.UtcTimeMs(member.LastOnlineTime),
        StageId = member.StageId,
        Stats = member.Stats.ReadStats().ToDictionary(stat => stat.StatType, stat => stat.Value),
        Equipments = [.. member.EquippedItems.Select(Convert).Where(slot => slot.InventoryItem?.IsKnown(model) != false)],
    };

    /// <summary>
    /// Members keep the message's order and the stage is taken as sent. The parser for GetTeamReply
    /// instead drops repeated ids, sorts the player's character first and resolves the stage
    /// through the model.
    /// </summary>
    public static TeamSummary Parse(this Proto.TeamSummary team, GetSelectedCharacterId selectedId, Model model) => new()
    {
        Id = team.Id,
        LeaderId = team.LeaderId,
        StageId = team.StageId,
        Characters = [.. team.Teammates.Select(member => member.Parse(selectedId, model))],
    };

    /// <summary>The player's own character comes first.</summary>
    public static TeamState Parse(this GetTeamReply reply, GetSelectedCharacterId selectedId, Model model) => new()
    {
        Id = reply.TeamId,
        LeaderId = reply.LeaderId,
        StageId = model.GetNearestStage(reply.StageId).Id,
        CreationDate = TimeUtils.UtcTimeMs(reply.CreationTime),
        FixedBattleOutcome = reply.FixedBattleOutcome,
        Characters =
        [
            .. reply.Characters.DistinctBy(member => member.Id)
                .Select(member => member.Parse(selectedId, model))
                .OrderBy(member => !member.IsPlayerCharacter),
        ],
    };
}
