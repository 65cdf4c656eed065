using Tidecall.Battle;
using Tidecall.Game.Config;

namespace Tidecall.Game.Screens;

/// <summary>Which views show items in each context, and the pictures and colours that all of them share.</summary>
public sealed class ItemVisualFactorySettings : Asset
{
    public List<ItemViewData> ItemViewData { get; init; } = [];

    /// <summary>The first row stands in for any that is missing.</summary>
    public List<EquipmentRarityData> RarityData { get; init; } = [];

    /// <summary>The first row stands in for any that is missing.</summary>
    public List<EnemyInformationItemData> EnemySizeData { get; init; } = [];

    /// <summary>Where gear that is better than the worn piece gets an arrow.</summary>
    public List<ItemContext> EquipUpgradeArrowContexts { get; init; } = [];

    public List<ItemContext> EquipDowngradeArrowContexts { get; init; } = [];

    /// <summary>Stands for a reward whose item is not known yet.</summary>
    public Sprite? RandomItem { get; init; }

    public Dictionary<StatType, Sprite> StatIcons { get; init; } = [];

    public ItemViewData? GetItemViewDataForContext(ItemContext context) =>
        First(ItemViewData, context, static (row, context) => row.Context == context);

    public List<IItemView> GetTemplatesForContext(ItemContext context) =>
        GetItemViewDataForContext(context) is { } data ? [.. data.ItemViews, .. data.CompositeViews] : [];

    public IItemView? GetTemplateForArgument(object? parameter, ItemContext context)
    {
        if (GetItemViewDataForContext(context) is not { } data)
            return null;

        return First(data.ItemViews, parameter, static (view, parameter) => view.Handles(parameter)) as IItemView
            ?? First(data.CompositeViews, parameter, static (view, parameter) => view.Handles(parameter));
    }

    public EquipmentRarityData GetRarityDataForRarity(EquipmentRarity rarity) =>
        First(RarityData, rarity, static (row, rarity) => row.Key == rarity) ?? RarityData[0];

    public EnemyInformationItemData GetEnemyData(MobSize size, bool hasSkills) =>
        EnemySizeData.Find(row => row.Key == size && row.HasSkills == hasSkills) ?? EnemySizeData[0];

    // Without a closure: a scrolling grid asks for every cell.
    private static T? First<T, TKey>(List<T> rows, TKey key, Func<T, TKey, bool> matches) where T : class
    {
        foreach (var row in rows)
        {
            if (matches(row, key))
                return row;
        }

        return null;
    }
}

/// <summary>The templates of one context. Their objects need different names: those are the keys of their pools.</summary>
public sealed class ItemViewData : IData
{
    public ItemContext Context { get; init; }

    public List<ItemView> ItemViews { get; init; } = [];

    public List<CompositeItemView> CompositeViews { get; init; } = [];
}

public sealed class EquipmentRarityData : IData
{
    public EquipmentRarity Key { get; init; }

    public Sprite? BackgroundSprite { get; init; }

    public Color BackgroundColor { get; init; } = Color.White;

    public Color ForegroundColor { get; init; } = Color.White;

    public Sprite? GoalBgSprite { get; init; }

    public Sprite? RibbonSprite { get; init; }
}

public sealed class EnemyInformationItemData : IData
{
    public MobSize Key { get; init; }

    public bool HasSkills { get; init; }

    public Sprite? FrameSprite { get; init; }

    public Color BackgroundColor { get; init; } = Color.White;
}
