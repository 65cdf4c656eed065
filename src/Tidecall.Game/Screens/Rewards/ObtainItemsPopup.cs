/*
 * Shows a reward's items in one of two views and fits the panel to them. Fill picks the view by
 * the number of items, OnShow measures the active one, and OnForeground starts the countdown to
 * closing. OnWaiting clears both views, whichever was used.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>The items of a reward: one alone is large, several stand in a list. It closes by itself.</summary>
public sealed class ObtainItemsPopup : RewardPopup<ObtainItemsPopup.Argument>
{
    private const float Rim = 200, HighestList = 1500;

    /// <summary>The panel. It gets the height of what it shows.</summary>
    public UiRect ScrollViewRect { get; init; } = null!;

    public ScrollView ScrollView { get; init; } = null!;

    public UiRect BigContainer { get; init; } = null!;

    public SimpleInventoryView SmallInventoryView { get; init; } = null!;

    public SimpleInventoryView BigInventoryView { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        SmallInventoryView.Initialize(ItemContext.ObtainItemReward);
        BigInventoryView.Initialize(ItemContext.ObtainItemReward);
    }

    public override void OnShow()
    {
        base.OnShow();
        // The sizes read below are right only after the layout has taken in the new items.
        Layout.Rebuild(ScrollView.Content);
        // Content 600 high gives a panel of 800 that doesn't scroll. Content of 1400 would need
        // 1600, so the panel stops at 1500 and scrolling is switched on.
        var height = Rim + (BigContainer.Active ? BigContainer : SmallInventoryView.ScrollerContent).Size.Y;
        ScrollViewRect.SetSize(Axis.Vertical, Math.Min(height, HighestList));
        ScrollView.Enabled = height > HighestList;
        ScrollView.Content.AnchoredPosition = Vector2.Zero;
    }

    public override void OnForeground(bool goingForward)
    {
        base.OnForeground(goingForward);
        ScheduleAutoClose(Model.Settings.ExploreRewardAutoCloseThreshold);
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        SmallInventoryView.Clear();
        BigInventoryView.Clear();
    }

    protected override void Fill(Argument argument)
    {
        var items = RewardsService.GetRewardItemsSorted(argument.Reward);
        // An empty reward counts as a list, not as a single item.
        BigContainer.Active = items.Count == 1;
        ScrollView.Object.Active = items.Count != 1;
        (items.Count == 1 ? BigInventoryView : SmallInventoryView).Setup(items);
    }

    public sealed record Argument(RewardData? Reward) : IRewardPopupData;
}
