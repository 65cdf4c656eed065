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
    private Purchase? currentPurchase;

    private Dictionary<string, Purchase> Purchases =>
        field ??= Model.GetAll<PurchaseEntry>().ToDictionary(entry => entry.Id, entry => new Purchase(entry, Model, Json));

    public IMessage? Handle(PurchaseRequest request)
    {
        if (!Purchases.TryGetValue(request.PurchaseId, out var purchase))
            return null;

        var reward = inventory.GenerateReward(RewardSource.InGamePurchase, purchase.PurchaseReward.Items, purchase.PurchaseCost.Items);
        return inventory.HandleRewardResponse(reward);
    }

    public IMessage? Handle(PurchaseWithIAPRequest request) =>
        Purchases.TryGetValue(request.PurchaseId, out currentPurchase) ? new PurchaseWithIAPReply() : null;

    public IMessage? Handle(VerifyIAPPurchaseRequest request)
    {
        if (currentPurchase is null)
            return null;

        var result = new VerifyIAPPurchaseReply.Types.IAPVerificationResult
        {
            StoreId = currentPurchase.PurchaseCost.StoreId ?? "",
            Reward = inventory.ProcessReward(inventory.GenerateReward(RewardSource.InAppPurchase, currentPurchase.PurchaseReward.Items)),
            UsingBuffer = false,
        };
        return new VerifyIAPPurchaseReply { Results = { result } };
    }

    public IMessage Handle(SetIAPStoreRequest request) => new SetIAPStoreReply();
}
