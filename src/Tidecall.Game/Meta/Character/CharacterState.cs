/*
 * Holds the state of one character, whether read from the server's JSON or built by CreateNew, and
 * answers questions about its slots and backpack. Both ways have to end in OnParsed, which ties
 * slots to the items in the backpack and settles class and level; until then ClassTypeId is empty.
 * Equipment slots come into being when first asked for, so even a read can add one to
 * EquipmentSlots.
 */
using System.Text.Json.Serialization;
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>The active character as the server stores it. Every service reads and changes the same instance.</summary>
public sealed class CharacterState() : ITeamMemberBrief
{
    /// <summary>Takes over who the other is, its backpack and its equipment slots; nothing of its progress.</summary>
    public CharacterState(CharacterState other) : this()
    {
        (Id, PlayerId, Name) = (other.Id, other.PlayerId, other.Name);
        (Gender, ClassTypeRaw, Level) = (other.Gender, other.ClassTypeRaw, other.Level);
        Backpack = new Inventory(other.Backpack);
        // A new dictionary around the same slot objects: a changed level shows on both characters,
        // an added slot only on one.
        EquipmentSlots = new(other.EquipmentSlots);
    }

    public string Id { get; set; } = "";
    public string PlayerId { get; set; } = "";
    public string Name { get; set; } = "";
    public Gender Gender { get; set; }

    [JsonPropertyName("classType")]
    public ClassType ClassTypeRaw { get; set; }

    /// <summary>
    /// Derived from the class in OnParsed and kept out of the JSON.
    /// </summary>
    [JsonIgnore]
    public string ClassTypeId { get; private set; } = "";

    public int Level { get; set; }
    public bool IsBot => false;
    public Dictionary<EquipmentSlotType, EquipmentSlot> EquipmentSlots { get; } = [];

    /// <summary>In the order in which the skills are used.</summary>
    public List<SkillSlot> SkillSlots { get; } = [];

    public Inventory Backpack { get; set; } = new();
    public HashSet<string> CompletedTutorialCheckpoints { get; set; } = [];
    public DateTime LastQuickBattleTime { get; set; } = DateTime.UnixEpoch;
    public int QuickBattlesCount { get; set; }
    public int AutoBossChallengesCount { get; set; }
    public long LastAfkDuration { get; set; }
    public bool ConversionTestFreeQuickBattleUsed { get; set; }
    public long TeamJoinTime { get; set; }

    /// <summary>In Unix milliseconds.</summary>
    public long QuickBattlesPriceResetTime { get; set; }

    public long Playtime { get; set; }

    public static CharacterState CreateNew(string id, string playerId, string name, Gender gender, ClassType classType, Model model)
    {
        var settings = model.Settings;
        var character = new CharacterState
        {
            Id = id, PlayerId = playerId, Name = name, Gender = gender, ClassTypeRaw = classType, Level = 1,
        };
        character.Backpack.Items.Add(new StackableInventoryItem(settings.SoftCurrencyItem.Id, settings.NewCharSoftCurrency));
        character.Backpack.Items.Add(new StackableInventoryItem(settings.HardCurrencyItem.Id, settings.NewCharHardCurrency));
        // Sets ClassTypeId and fills in the equipment slots, just as for a loaded character.
        character.OnParsed(model);
        return character;
    }

    /// <summary>Links what the JSON only names: equipped items, slotted skills and the class.</summary>
    public void OnParsed(Model model)
    {
        // Levels count from 1, and 0 is what a missing value leaves.
        Level = Math.Max(1, Level);
        UpdateEquipmentsState(Backpack);
        UpdateSkillSlots(Backpack);
        (Name, Gender) = (PlayerName.Read(Name), Gender.OrFirst());
        // An unknown class is replaced by the one GetClass falls back to, in both fields, so type
        // and id agree.
        var heroClass = ClassType(model);
        (ClassTypeRaw, ClassTypeId) = (heroClass.Type, heroClass.Id);
    }

    public CharacterClassEntry ClassType(Model model) => ClassTypeRaw.GetClass(model);

    public long Power(Model model) => CharacterHelper.GetPowerScore(this, model);

    /// <summary>
    /// Writes to the dictionary when the slot is missing, so don't ask for a missing type while
    /// going through EquipmentSlots.
    /// </summary>
    public EquipmentSlot GetSlotState(EquipmentSlotType type) =>
        EquipmentSlots.GetValueOrDefault(type) ?? (EquipmentSlots[type] = new EquipmentSlot());

    public EquipmentInventoryItem? GetEquipment(EquipmentSlotType type) => GetSlotState(type).Item;

    public IEnumerable<EquipmentInventoryItem> GetEquipments() => SlotHelper.Types.Select(GetEquipment).OfType<EquipmentInventoryItem>();

    public IEnumerable<EquipmentInventorySlot> GetInventorySlots() =>
        SlotHelper.Types.Select(type => new EquipmentInventorySlot(GetEquipment(type), type));

    /// <summary>
    /// The first stack with the id gives the answer, and further ones are not added; 0 without any.
    /// </summary>
    public long GetItemQuantity(string modelId)
    {
        foreach (var item in Backpack.Items)
        {
            if (item is StackableInventoryItem goods && goods.ModelId == modelId)
                return goods.Quantity;
        }

        return 0;
    }

    public IEnumerable<SkillInventoryItem> GetAllSkillItems() => Backpack.Items.OfType<SkillInventoryItem>();

    public void UpdateEquipmentsState(Inventory inventory)
    {
        // Swaps the item in each filled slot for the inventory's instance with the same id, so
        // both places share one object; a slot whose id isn't found keeps what it has.
        foreach (var slot in SlotHelper.Types.Select(GetSlotState).Where(slot => !slot.IsEmpty))
            slot.Item = Find<EquipmentInventoryItem>(inventory, slot.ItemId) ?? slot.Item;
    }

    public void UpdateSkillSlots(Inventory inventory)
    {
        foreach (var slot in SkillSlots)
            slot.Skill = Find<SkillInventoryItem>(inventory, slot.ItemId) ?? slot.Skill;
    }

    private static T? Find<T>(Inventory inventory, string? uniqueId) where T : UniqueInventoryItem =>
        inventory.Items.OfType<T>().FirstOrDefault(item => item.UniqueId == uniqueId);
}
