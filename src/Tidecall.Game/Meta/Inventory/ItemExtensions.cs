/*
 * Links items and reward entries to their configuration records, and derives from them whether an
 * item is usable and how its amount is worded. Record lookups go through Find, which uses the
 * caller's Model or else resolves one from Env.Di. IsKnown reads the model's AllItems itself, so
 * that a missing record gives false; UnknownItems relies on that answer to decide what to drop.
 */
using System.Globalization;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Meta;

public static class ItemExtensions
{
    /// <summary>The item's configuration record; null for an item without a model id.</summary>
    public static BaseItemEntry? Model(this BaseInventoryItem? item, Model? model = null) => Find(item?.ModelId, model);

    public static BaseItemEntry? ModelEntry(this RewardEntry reward, Model? model = null) => Find(reward.ItemId, model);

    /// <summary>Whether this version has the item's kind, and the configuration every record that it names.</summary>
    public static bool IsKnown(this BaseInventoryItem item, Model model)
    {
        // A new item class needs a case here, or its items count as unknown and are dropped on
        // loading. Equipment needs two records, one for the model and one for the template.
        return item switch
        {
            EquipmentInventoryItem gear => Has<EquipmentItemEntry>(gear.ModelId) && Has<EquipmentStatEntry>(gear.TemplateId),
            SkillInventoryItem => Has<SkillItemEntry>(item.ModelId),
            StackableInventoryItem => Has<BaseItemEntry>(item.ModelId),
            _ => false,
        };

        // A record of the wrong type fails just like a missing one, because the type test is false
        // for null too.
        bool Has<T>(string? id) => model.AllItems.GetValueOrDefault(id ?? "") is T;
    }

    /// <summary>
    /// Whatever is not a stack counts as 1, even null, while a stack of 0 counts as 0.
    /// </summary>
    public static long Count(this BaseInventoryItem? item) => (item as StackableInventoryItem)?.Quantity ?? 1;

    public static string GetCountText(this BaseInventoryItem? item, ILocalizationService localization)
    {
        // The record's type decides, not the item's class: a stack whose record is no
        // SimpleItemEntry gets the non-stackable text, and an item without a model id gets the
        // stackable one.
        var isGoods = item.Model() is null or SimpleItemEntry;
        var key = isGoods ? "RewardCount_Text_StackableItem_NewFormat" : "RewardCount_Text_NonStackableItem";
        return localization.GetTranslation(key, "count", item.Count());
    }

    /// <summary>How much of what, in words: for questions about what is bought and paid.</summary>
    public static string GetGoodsText(this IEnumerable<BaseInventoryItem> items, ILocalizationService localization, Model model) =>
        string.Join(", ", items.OfType<StackableInventoryItem>().Where(item => item.Quantity > 0).Select(item => string.Create(
            CultureInfo.InvariantCulture, $"{item.Quantity:N0} {localization.GetTranslation(item.Model(model)?.Name ?? "")}")));

    public static StackableInventoryItem ToInventoryItem(this BaseItemEntry entry, long count) => new(entry.Id, count);

    private static BaseItemEntry? Find(string? id, Model? model) =>
        string.IsNullOrEmpty(id) ? null : (model ?? Env.Di.Resolve<Model>()).Get<BaseItemEntry>(id);
}
