using Google.Protobuf;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed class MockAuthLinkingHandler : MockRequestHandler,
    IMockRequestHandler<GetPlayerByAuthInfoRequest>, IMockRequestHandler<LinkSocialAccountRequest>
{
    /// <summary>Holding the left Control key makes the account belong to a profile already.</summary>
    public IMessage Handle(GetPlayerByAuthInfoRequest request) =>
        Input.IsHeld(Key.LeftControl) ? MockLoginHandler.GetPlayerReply(Player, Model) : new GetPlayerReply();

    public IMessage Handle(LinkSocialAccountRequest request)
    {
        Player.LinkedAuthProviders.Add(request.SnAuthInfo.Type);
        var state = Player.AccountLinkingRewardState;
        return new LinkSocialAccountReply
        {
            NewAccountLinkingRewardState = state == AccountLinkingRewardState.NotClaimable ? AccountLinkingRewardState.Claimable : state,
        };
    }
}
