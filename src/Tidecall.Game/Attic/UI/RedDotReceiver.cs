using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>Shows a red dot while any of its categories has something waiting.</summary>
public sealed class RedDotReceiver : Component, IRedDotReceiver
{
    private readonly Dictionary<RedDotCategory, int> counts = [];

    [Inject] private RedDotService redDotService = null!;

    private RedDotCategory[] uniqueCategories = [];

    public List<RedDotCategory> Categories { get; init; } = [];

    public RedDotView RedDotView { get; init; } = null!;

    public bool IsDisplayed => RedDotView.Content.Active;

    public void RedDotNotificationUpdated(RedDotCategory category, int count)
    {
        counts[category] = count;
        RedDotView.Content.Active = counts.Values.Sum() > 0;
    }

    // The first enabling may come before the injection, so it finds no categories yet.
    protected override void OnStarted()
    {
        uniqueCategories = [.. Categories.Distinct()];
        OnEnabled();
    }

    protected override void OnEnabled() => uniqueCategories.ForEach(category => redDotService.RegisterReceiver(category, this));

    protected override void OnDisabled() => uniqueCategories.ForEach(category => redDotService.UnregisterReceiver(category, this));
}
