/*
 * Lists the items of a reward in the order the service sorts them: OnCreation prepares the
 * inventory view, RewardPopup calls Fill with the argument, and OnWaiting empties the view again.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>The gift for linking an account.</summary>
public sealed class AuthRewardPopup : RewardPopup<AuthRewardPopup.Argument>
{
    public SimpleInventoryView InventoryView { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        InventoryView.Initialize(ItemContext.ObtainItemReward);
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        InventoryView.Clear();
    }

    protected override void Fill(Argument argument) => InventoryView.Setup(RewardsService.GetRewardItemsSorted(argument.Reward));

    public sealed record Argument(RewardData? Reward) : IRewardPopupData;
}
