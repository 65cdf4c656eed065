/*
 * Compares the tracking events that the game sends to its server, as type and exact JSON. One test
 * plays a session against a ScriptedServer: it first checks the four events of the start-up, then
 * publishes each message from Cases and expects the matching events in the same order. The other
 * reads the log of a game without that server, to see that a reconnection suppresses the start-up
 * times.
 */
using System.Text.Json.Nodes;
using Tidecall.Game.Analytics;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;
using Purchase = Tidecall.Game.Meta.Purchase;
using StackableInventoryItem = Tidecall.Game.Meta.StackableInventoryItem;

namespace Tidecall.Game.Tests.Analytics;

public sealed class ServerEventsTests
{
    [Fact]
    public void A_session_delivers_its_events_with_their_exact_json()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame();
        // A change from StartupPage to InitialPage gives the UiActionEvent expected below. The
        // override must precede the start for the first screen change to be covered.
        var transition = new TrackingScreenSettings.TrackingScreenData
        {
            FromScreen = new() { Name = "StartupPage" }, Screen = new() { Name = "InitialPage" }, Location = "start", UiType = "title",
        };
        Resources.Override(
            "ResourcesAssets/GameSettings/TrackingScreenSettings", new TrackingScreenSettings { TrackingScreens = [transition] });
        server.Answer<PutClientValueRequest>(new PutClientValueReply());
        game.StartAgainst(server);
        game.RunInRealTimeUntil(() => game.IsInFront(SMItem.SMPopup.GdprPopup));
        game.Tap("Agree and continue");
        // The start-up brings four events, and index 4 is where those of the cases begin.
        game.RunInRealTimeUntil(() => Events().Count == 4);

        // The order of arrival is left open. After sorting, ApplicationLoadedEvent comes first,
        // and Skip(1) leaves it out because its times differ from run to run.
        Assert.Equal(
            [
                """FirstOpenEvent {"appsFlyerData":"{\"af_status\":\"Organic\",\"is_first_launch\":true}"}""",
                """SoundStateChangedEvent {"soundState":true}""",
                """UiActionEvent {"uiAction":{"location":"start","uiType":"title","actionType":"opened"}}""",
            ],
            Events().Order().Skip(1));
        var times = JsonNode.Parse(
            server.Received<SendTrackingEventRequest>().Single(sent => sent.Type == "ApplicationLoadedEvent").Data)!.AsObject();
        // The order of the keys counts here, as the phases must be written in this order.
        Assert.Equal(
            ["preloaderPhaseLoaded", "loaderPhaseLoaded", "gdprCompleted", "assetBundlesDownloaded"], times.Select(time => time.Key));
        // The phases may not overlap or be counted twice, or their sum could exceed the time since
        // the start.
        Assert.InRange(times.Sum(time => (float)time.Value!), 0.1f, Clock.RealTime);

        var cases = Cases(game.Service<Model>(), game.Service<JsonParserService>());
        foreach (var (message, _) in cases)
            game.Service<IMessageHub>().PublishMessage(message);
        // Serves as an end mark. Its event is sent after those of the cases, so once it is last,
        // the others have arrived and an unexpected one would show up among them.
        game.Service<IGameSettings>().MuteAll.Value = true;
        game.RunInRealTimeUntil(() => Events()[^1] == """SoundStateChangedEvent {"soundState":false}""");

        // Leaves out the four events of the start-up and the end mark. OfType drops the nulls, so
        // a message without an event must add nothing to the list.
        Assert.Equal(cases.Select(each => each.Event).OfType<string>(), Events()[4..^1]);

        // Reads the server anew at each call, so a wait that uses it sees what has arrived since.
        List<string> Events() => [.. server.Received<SendTrackingEventRequest>().Select(sent => $"{sent.Type} {sent.Data}")];
    }

    [Fact]
    public void A_reconnection_silences_the_start_up_times_for_good()
    {
        using var game = new TestGame().Start();
        // Published before the title is reached, while the start-up is still being timed.
        game.Service<IMessageHub>().PublishMessage(new Message.Network.Reconnection("cut"));

        game.ToTitle();

        // Shows that other events still go out, so the absence checked next is not just silence.
        Assert.Contains(game.Log, line => line.Text.Contains("SoundStateChangedEvent"));
        Assert.DoesNotContain(game.Log, line => line.Text.Contains("ApplicationLoadedEvent"));
    }

    /// <summary>
    /// Pairs each message with the event it must cause, or with null if it must cause none. The
    /// nulls are near misses: another tab, a choice of another kind, an item that is no currency, a
    /// shortage without a place.
    /// </summary>
    private static (object Message, string? Event)[] Cases(Model model, JsonParserService json)
    {
        var offer = new PromoTriggerPopup.Argument(model.GetAll<PromoTriggerEntry>().First(), model.GetStage(3));
        var purchase = new Purchase(model.GetAll<PurchaseEntry>().First(), model, json);
        var weapon = new EnhanceArea.Metadata(new(Config.EquipmentSlotType.Weapon, "", "", null, 1, 1, 0, 0));
        // Soft currency is reported as not_enough_sc and hard currency as not_enough_hc; "rope"
        // below is neither.
        StackableInventoryItem coins = new(model.Settings.SoftCurrencyItem.Id, 1), pearls = new(model.Settings.HardCurrencyItem.Id, 1);
        return
        [
            (new Message.Tracking.KickTeammateClick(), "TeamKickedPlayerEvent {}"),
            (new Message.Ui.MenuBarSwitched<TeamManagementPage.TabType>(TeamManagementPage.TabType.FindTeam), "TeamSearchedEvent {}"),
            (new Message.Ui.MenuBarSwitched<TeamManagementPage.TabType>(TeamManagementPage.TabType.FindPlayer), null),
            (new Message.Ui.RequestShowPopup(ShowPopupRequest.For(SMItem.SMPopup.PromoTriggerPopup, offer)),
                $$"""OfferShownEvent {"offer":{"name":"{{offer.Promo.Id}}","triggerLocation":"trigger_{{offer.TriggerStage.Id}}"},"""
                + "\"uiAction\":" + """{"location":"main_screen","uiType":"flash_promo_offer","actionType":"shown"}}"""),
            (new Message.Tracking.ChoiceTaken(new("", new PromoTriggerPopup.DiscardChoice(offer))),
                """UiActionEvent {"uiAction":{"location":"flash_promo","uiType":"dismiss_confirmation_screen","actionType":"dismiss"}}"""),
            (new Message.Tracking.ChoiceTaken(new("", 5)), null),
            (new Message.Tracking.NotEnoughItems(coins, null, weapon),
                """NotEnoughCurrencyEvent {"uiAction":{"location":"enhance_screen","uiType":"not_enough_sc","actionType":"shown"},"""
                + "\"desiredItem\":" + """{"name":"enhance_item_weapon"}}"""),
            (new Message.Tracking.NotEnoughItems(pearls, purchase, new QuickBattleInitializationPopup.Metadata()),
                $$"""NotEnoughCurrencyEvent {"offer":{"name":"{{purchase.PurchaseEntry.Id}}","triggerLocation":"quick_battle"},"""
                + "\"uiAction\":"
                + """{"location":"quick_battle","uiType":"not_enough_hc","actionType":"shown"},"desiredItem":{"name":"quick_battle"}}"""),
            (new Message.Tracking.NotEnoughItems(new("rope", 1), null, weapon), null),
            (new Message.Tracking.NotEnoughItems(coins, null, null), null),
            (new Message.Network.Reconnection("time-out"), """ReconnectEvent {"errorType":"time-out"}"""),
        ];
    }
}
