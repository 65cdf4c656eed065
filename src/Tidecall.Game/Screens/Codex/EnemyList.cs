using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A card for each of some enemies. Showing ends when all their pictures are there.</summary>
public sealed class EnemyList : PoolBasedItemsContainer<EnemyInformationItem>
{
    [Inject] private readonly Model model = null!;

    /// <summary>Pictures alone, whether the player has met them or not.</summary>
    public Task ShowKinds(IEnumerable<MobEntry> mobs) => Show(mobs, (card, mob) => card.Setup(mob));

    /// <summary>The boss first, then the mobs, with size and level. Those not met yet are silhouettes.</summary>
    public Task ShowStage(StageEntry stage, MobEntry? boss, IEnumerable<MobEntry> mobs, bool showTooltips)
    {
        var enemies = mobs.Select(mob => (Mob: mob, IsBoss: false));
        return Show(boss is null ? enemies : enemies.Prepend((Mob: boss, IsBoss: true)), (card, enemy) =>
        {
            var stats = DataConstructorHelper.GetEnemyStatsEntry(model, enemy.Mob, withBoss: true, stage.StageNumber);
            return card.Setup(enemy.Mob, stats, stage, enemy.IsBoss, showTooltips);
        });
    }

    private Task Show<T>(IEnumerable<T> entries, Func<EnemyInformationItem, T, Task> setup)
    {
        foreach (var card in Items)
            card.ResetData();

        var loads = new List<Task>();
        SetData(entries, (card, entry) =>
        {
            card.Object.SetAsLastSibling();
            loads.Add(setup(card, entry));
        });
        return Task.WhenAll(loads);
    }
}
