using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed class MockAuthLinkingHandler(MockInventoryHandler inventory) : MockRequestHandler,
    IMockRequestHandler<GetPlayerByAuthInfoRequest>, IMockRequestHandler<LinkSocialAccountRequest>,
    IMockRequestHandler<ClaimAccountLinkingRewardRequest>
{
    /// <summary>The gift for signing in waits until it is claimed, also through restarts.</summary>
    public static AccountLinkingRewardState GetGiftState(PlayerState player) => player switch
    {
        { AccountLinkingRewardState: AccountLinkingRewardState.Claimed } => AccountLinkingRewardState.Claimed,
        { LinkedAuthProviders.Count: > 0 } => AccountLinkingRewardState.Claimable,
        _ => AccountLinkingRewardState.NotClaimable,
    };

    /// <summary>Holding the left Control key makes the account belong to a profile already.</summary>
    public IMessage Handle(GetPlayerByAuthInfoRequest request) =>
        Input.IsHeld(Key.LeftControl) ? MockLoginHandler.GetPlayerReply(Player, Model) : new GetPlayerReply();

    public IMessage Handle(LinkSocialAccountRequest request)
    {
        Player.LinkedAuthProviders.Add(request.SnAuthInfo.Type);
        return new LinkSocialAccountReply { NewAccountLinkingRewardState = GetGiftState(Player) };
    }

    /// <summary>The gift that a link offers, once for each profile. It stays pending until the client redeems it.</summary>
    public IMessage Handle(ClaimAccountLinkingRewardRequest request)
    {
        if (GetGiftState(Player) != AccountLinkingRewardState.Claimable)
            return InvalidArgument("There is no gift to claim");

        var gift = Model.Rewards[Model.Settings.AccountLinkingRewardId];
        var reward = inventory.GenerateReward(RewardSource.AccountLinking, [gift.ModelEntry(Model)!.ToInventoryItem(gift.Quantity)]);
        Player.AccountLinkingRewardState = AccountLinkingRewardState.Claimed;
        return new ClaimAccountLinkingRewardReply { Reward = Json.SerializeObject(reward) };
    }
}
