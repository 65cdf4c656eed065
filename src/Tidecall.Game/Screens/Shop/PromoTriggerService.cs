using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Screens;

/// <summary>Offers a promotion when the crew reaches one of its stages, unless a part of it was ever bought.</summary>
public sealed class PromoTriggerService(ShopService shopService, IMessageHub messageHub, MainStageService stageService, Model model)
    : IInitializable, IDisposable, IMessageReceiver<Message.State.StorePricesChanged>, IMessageReceiver<Message.State.MainPlotStageChanged>
{
    /// <summary>Empty until the store has reported its prices.</summary>
    private List<PromoTriggerEntry> promotions = [];

    private int triggerCounter;

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    /// <summary>The promotion's two offers; fewer if the shop doesn't know them.</summary>
    public List<Purchase> PurchasesOf(PromoTriggerEntry promo) => promo.Purchases.Take(2)
        .Select(entry => shopService.RetrieveAll().FirstOrDefault(sold => sold.PurchaseEntry.Id == entry.Id))
        .OfType<Purchase>()
        .ToList();

    public MessageAction OnMessageReceived(Message.State.StorePricesChanged message, bool consumed)
    {
        promotions = [.. model.GetAll<PromoTriggerEntry>()];
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.State.MainPlotStageChanged message, bool consumed)
    {
        if (triggerCounter < model.Settings.MaxPromoTriggersPerSession
            && promotions.Find(promo => promo.Stages.Contains(stageService.CurrentStage.StageNumber)) is { } due
            && PurchasesOf(due) is [_, _] offers
            && offers.TrueForAll(offer => shopService.GetPurchaseHistoryCount(offer) == 0))
        {
            triggerCounter++;
            var argument = new PromoTriggerPopup.Argument(due, stageService.CurrentStage);
            messageHub.PublishMessage(new Message.Ui.RequestShowPopup(ShowPopupRequest.For(SMItem.SMPopup.PromoTriggerPopup, argument)));
        }

        return MessageAction.Ignored;
    }
}
