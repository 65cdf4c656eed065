/*
 * Turns a stat template into a piece of gear with rolled stats and a gear score. The ways in
 * differ in how they find the template: CreateDrop picks an item and leaves the level to
 * CreateSingle, while Create draws from the options it is given. All of them end in
 * CreateFromTemplate. CreateDrop and CreateSingle go by the active character's level, so they need
 * a character to be active.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.MockServer;

/// <summary>Rolls gear from the templates of the configuration.</summary>
public sealed class MockEquipItemFactory(MockPlayerStateStorage storage, MockModelFactory modelFactory)
{
    private Model Model => modelFactory.GetModel();
    private IReadOnlyList<EquipmentStatEntry> Templates => Model.GetAll<EquipmentStatEntry>();

    /// <summary>
    /// Linear between the bounds, with the fraction held within 0 to 1. Halves round to the even
    /// number: 10 to 20 at 0.25 is 12.5 and gives 12.
    /// </summary>
    public static int ComputeStat(int min, int max, float fraction) => (int)MathF.Round(min + (max - min) * Math.Clamp(fraction, 0, 1));

    public static int ComputeGearScore(StatPowersEntry weights, EquipmentStatEntry template, int primary, int secondary, int tertiary)
    {
        (StatType Stat, int Value)[] stats = [(template.Primary, primary), (template.Secondary, secondary), (template.Tertiary, tertiary)];
        // Stats without a value are dropped before the dictionary is built. ToDictionary throws on
        // a repeated key, so two slots may share a stat type only if at most one of them has a
        // value. The cast cuts off the fraction of the score.
        return (int)CharacterHelper.GetPowerScore(stats.Where(stat => stat.Value > 0).ToDictionary(), weights);
    }

    /// <summary>Something that the active character can wear, if the configuration has any such thing.</summary>
    public EquipmentInventoryItem CreateDrop()
    {
        var character = storage.ActiveCharacter;
        // An item appears once for each template that fits. Distinct gives every item the same
        // chance, however many templates it has.
        var wearable = Templates
            .Where(template => template.EquipmentItem.ClassType == character.ClassTypeRaw && template.Level <= character.Level)
            .Select(template => template.EquipmentItem)
            .Distinct()
            .ToList();
        return CreateSingle(wearable.RandomOrDefault() ?? Model.GetAll<EquipmentItemEntry>()[0]);
    }

    /// <summary>Of any rarity, at the item's last level that the active character has reached, or else at its lowest.</summary>
    public EquipmentInventoryItem CreateSingle(EquipmentItemEntry entry)
    {
        var candidates = Templates.Where(template => template.EquipmentItem == entry).ToList();
        // GroupBy keeps the order of first appearance, so this finds the highest reached level
        // only if the templates are listed by rising level. With levels 1, 5 and 10, a character
        // of level 7 gets 5.
        var reached = candidates.GroupBy(template => template.Level).LastOrDefault(level => level.Key <= storage.ActiveCharacter.Level);
        return CreateFromTemplate(reached?.ToList().Random()
            ?? candidates.MinBy(template => template.Level)
            ?? throw new InvalidOperationException($"{entry} has no template"));
    }

    /// <summary>
    /// Options may be drawn more than once. A count of zero or less gives an empty list.
    /// </summary>
    public List<EquipmentInventoryItem> Create(IReadOnlyList<EquipmentStatEntry> options, int count) =>
        [.. Enumerable.Range(0, Math.Max(0, count)).Select(_ => CreateFromTemplate(options.Random()))];

    public EquipmentInventoryItem CreateFromTemplate(EquipmentStatEntry template)
    {
        // One roll drives all three stats, so 0.5 puts each of them halfway through its own range.
        // The item keeps the roll as well.
        var powerLevel = Rng.Value;
        var primary = ComputeStat(template.PrimaryMin, template.PrimaryMax, powerLevel);
        var secondary = ComputeStat(template.SecondaryMin, template.SecondaryMax, powerLevel);
        var tertiary = ComputeStat(template.TertiaryMin, template.TertiaryMax, powerLevel);
        var gearScore = ComputeGearScore(Model.StatPowers, template, primary, secondary, tertiary);
        return new(MockIds.New(), template.EquipmentItem.Id, template.Id, primary, secondary, tertiary, powerLevel, gearScore);
    }
}
