namespace Tidecall.Game.World;

/// <summary>Shows one of its views, drawn by weight each time it is enabled.</summary>
public sealed class QuickBattleRewardVfx : Component
{
    public List<QuickBattleRewardVfxItem> Items { get; init; } = [];

    protected override void OnEnabled()
    {
        var chosen = Items.RandomOrDefault(item => item.Weight, () => Rng.Value)
            ?? throw new InvalidOperationException($"{this} has no view to show.");
        foreach (var item in Items)
            item.View.Active = item == chosen;
    }

    public sealed class QuickBattleRewardVfxItem : IData
    {
        public SceneObject View { get; init; } = null!;

        public float Weight { get; init; } = 1;
    }
}
