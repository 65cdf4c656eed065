using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>Sells the purchases of the configuration. No money is involved, so neither balances nor receipts are looked at.</summary>
public sealed class MockPurchaseHandler(MockInventoryHandler inventory) : MockRequestHandler,
    IMockRequestHandler<PurchaseRequest>, IMockRequestHandler<PurchaseWithIAPRequest>,
    IMockRequestHandler<VerifyIAPPurchaseRequest>, IMockRequestHandler<SetIAPStoreRequest>
{
    private Dictionary<string, Purchase> Purchases =>
        field ??= Model.GetAll<PurchaseEntry>().ToDictionary(entry => entry.Id, entry => new Purchase(entry, Model, Json));

    public IMessage? Handle(PurchaseRequest request)
    {
        if (!Purchases.TryGetValue(request.PurchaseId, out var purchase))
            return null;

        var reward = inventory.GenerateReward(RewardSource.InGamePurchase, purchase.PurchaseReward.Items, purchase.PurchaseCost.Items);
        return inventory.HandleRewardResponse(reward);
    }

    public IMessage? Handle(PurchaseWithIAPRequest request)
    {
        if (!Purchases.ContainsKey(request.PurchaseId))
            return null;

        (Server.StorePurchaseId, Server.StorePurchaseHeroId, Server.IsStorePurchaseDelivered) = (request.PurchaseId, Character.Id, false);
        return new PurchaseWithIAPReply();
    }

    /// <summary>
    /// A receipt comes again if the game was killed before it told the store. Then it is confirmed without another reward. If another
    /// hero has set sail since, the buyer finds the goods when it is back.
    /// </summary>
    public IMessage? Handle(VerifyIAPPurchaseRequest request)
    {
        if (!Purchases.TryGetValue(Server.StorePurchaseId, out var purchase))
            return null;

        var result = new VerifyIAPPurchaseReply.Types.IAPVerificationResult { StoreId = purchase.PurchaseCost.StoreId ?? "" };
        if (!Server.IsStorePurchaseDelivered)
        {
            var buyer = Server.Characters.Find(hero => hero.Id == Server.StorePurchaseHeroId) ?? Character;
            var reward = inventory.GenerateReward(RewardSource.InAppPurchase, purchase.PurchaseReward.Items, hero: buyer);
            if (buyer == Character)
                result.Reward = inventory.ProcessReward(reward);
        }

        Server.IsStorePurchaseDelivered = true;
        return new VerifyIAPPurchaseReply { Results = { result } };
    }

    public IMessage Handle(SetIAPStoreRequest request) => new SetIAPStoreReply();
}
