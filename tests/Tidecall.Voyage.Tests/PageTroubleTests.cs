/*
 * Puts the pages to two tests with a well-supplied hero from WellOff. The first takes each entry
 * of Deeds, taps its button repeatedly while the request is held back, and answers with a refusal,
 * an empty reply or a long delay. The second taps through the buttons of each page and of the
 * popups they open. After the deeds, AssertServerAgrees compares the hero that the game shows with
 * the one the mock server keeps.
 */
using System.Collections.Concurrent;
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;
using static Tidecall.Scripted.Harbour;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;

namespace Tidecall.Voyage.Tests;

/// <summary>What every page must stand: a server that lets it down, and a player who taps twice.</summary>
public sealed class PageTroubleTests
{
    /// <summary>
    /// Reach runs anew for each way of answering, so every entry must find its button again after
    /// an earlier request was refused or came back empty.
    /// </summary>
    private static readonly Deed[] Deeds =
    [
        new(typeof(AutoUpgradeItemSlotsRequest), Page.CharacterDetailsPage, new AutoUpgradeItemSlotsReply(),
            harbour =>
            {
                harbour.Game.Tap(Find<CharacterDetailsPage>().AutoUpgradeButton);
                return Shown(harbour, "Upgrade");
            }),
        new(typeof(AutoEquipItemsRequest), Page.CharacterDetailsPage, new AutoEquipItemsReply(), harbour =>
        {
            // New gear on each call gives the button something to put on, even if an earlier round
            // has already dressed the hero.
            harbour.Game.GiveGear(20);
            return Find<CharacterDetailsPage>().AutoEquipButton;
        }),
        new(typeof(EquipItemRequest), Page.CharacterDetailsPage, Empty: null, harbour =>
        {
            var popup = harbour.Compare(EquipmentSlotType.Weapon);
            harbour.Game.Tap(popup.InventoryView.VisibleItems[0]);
            return popup.EquipButton;
        }),
        new(typeof(UpgradeItemSlotRequest), Page.EquipSlotsUpgradePage, new UpgradeItemSlotReply(),
            harbour => harbour.OpenWorkshop().EnhanceButton),
        new(typeof(SmeltRequest), Page.InventoryPage, new BufferedRewardReply(), harbour =>
        {
            // The popup is opened directly with the first smeltable piece, so no item has to be
            // found and tapped on the page.
            var gear = CharacterHelper.GetSmeltableItems(harbour.Game.Hero, harbour.Model).First();
            harbour.Game.Service<ScreenManager>().EnqueueShowPopup(
                SMItem.SMPopup.AutoSmeltConfirmationPopup, gear, TransitionType.Default);
            harbour.Game.AwaitFront(SMItem.SMPopup.AutoSmeltConfirmationPopup);
            return Find<AutoSmeltConfirmationPopup>().AcceptButton;
        }),
        new(typeof(AutoSmeltRequest), Page.InventoryPage, new BufferedRewardReply(), harbour =>
        {
            harbour.Game.Service<EquipmentService>().SetShouldAutoSmelt(true);
            return Find<InventoryPage>().AutoSmeltButton;
        }),
        new(typeof(PurchaseRequest), Page.ShopPage, new BufferedRewardReply(), harbour => Question(harbour, "60", "Buy")),
        new(typeof(PurchaseWithIAPRequest), Page.ShopPage, Empty: null, harbour => Question(harbour, "$0.99", "Yes, please")),
        new(typeof(FindSuitableTeamsRequest), Page.TeamManagementPage, new FindSuitableTeamsReply(),
            harbour => TeamTab<TeamManagementPageFindTeamSheet>(harbour, "Find crew").RefreshButton),
        new(typeof(FindCharactersRequest), Page.TeamManagementPage, new FindCharactersReply(),
            harbour => TeamTab<TeamManagementPageFindPlayerSheet>(harbour, "Find players").RefreshButton),
        new(typeof(GetTeamByIdRequest), Page.TeamManagementPage, new GetTeamByIdReply(),
            harbour => Search(harbour, TeamTab<TeamManagementPageFindTeamSheet>(harbour, "Find crew"))),
        new(typeof(GetCharacterByIdRequest), Page.TeamManagementPage, new GetCharacterByIdReply(),
            harbour => Search(harbour, TeamTab<TeamManagementPageFindPlayerSheet>(harbour, "Find players"))),
        new(typeof(JoinTeamRequest), Page.TeamManagementPage, Empty: null, harbour => Choice(harbour, "Find crew", "Join")),
        new(typeof(ReplaceTeammateRequest), Page.TeamManagementPage, Empty: null, harbour => Choice(harbour, "Find players", "Invite")),
        new(typeof(LeaveTeamRequest), Page.TeamManagementPage, Empty: null, harbour => Choice(harbour, "My crew", "Leave")),
    ];

    /// <summary>
    /// The cases carry only type names, and the test looks the deed up with Single, so a request
    /// type may stand in the table only once.
    /// </summary>
    public static TheoryData<string> Requests => [.. Deeds.Select(deed => deed.Request.Name)];

    public static TheoryData<string> Pages => [.. TestGame.MetaPages.Select(page => (string)page)];

    /// <summary>
    /// Resolved on each use, so it reads the server's present state and not a copy from the start
    /// of the test.
    /// </summary>
    private static CharacterState OnServer => Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ActiveCharacter;

    [Theory]
    [MemberData(nameof(Requests))]
    public void ADoubleTapAsksOnceAndARefusedEmptyOrLateReplyLeavesThePageAliveAndTheAmountsRight(string request)
    {
        var deed = Deeds.Single(deed => deed.Request.Name == request);
        using var harbour = WellOff(overSocket: true);
        // The server's handler and the test share held and isHolding and may run on different
        // threads, hence the concurrent queue and the volatile access.
        var (game, server, held) = (harbour.Game, harbour.Server, new ConcurrentQueue<IMessage>());
        var (mock, isHolding) = (server.Otherwise, false);
        // While isHolding is set, requests of the deed's type are kept and null is returned, which
        // leaves them unanswered. Everything else goes on to the handler that was there before, so
        // the rest of the game carries on as usual.
        server.Otherwise = message =>
        {
            if (!Volatile.Read(ref isHolding) || message.GetType() != deed.Request)
                return mock(message);
            held.Enqueue(message);
            return null;
        };

        Ask(message =>
        {
            // The refusal has to reach the player as a message to be confirmed, so the round waits
            // for its button.
            server.ReplyTo(message, new ServerError { ErrorCode = ServerError.Types.Code.InvalidArgument });
            game.RunWithServerUntil(() => game.Shows("All right"));
        });
        if (deed.Empty is not null)
            Ask(message => server.ReplyTo(message, deed.Empty));
        // A refusal or an empty reply may leave problems in the log, but no exception. The log is
        // then cleared, so the stricter check at the end concerns only the late round.
        Assert.DoesNotContain(game.Problems, line => line.Kind == LogKind.Exception);
        game.Log.Clear();
        Ask(message =>
        {
            // The request reaches the mock handler only after 30 seconds of play, and the amounts
            // must agree even then.
            game.Run(30, step: 0.2f);
            mock(message);
        });
        Assert.Empty(game.Problems);

        void Ask(Action<IMessage> answer)
        {
            // One round: reach the button, tap it three times while the request is held, let the
            // caller answer, and compare both sides before leaving the page.
            game.Visit(deed.Page);
            var button = deed.Reach(harbour);
            game.Frames(2);
            // The place is fixed before the first tap, so the later ones land there even if the
            // button has moved or gone.
            var pixel = button.UiRect.WorldRect.Center;
            // Holding starts only now, so requests of the same type that were sent on the way to
            // the button got their ordinary answer.
            Volatile.Write(ref isHolding, true);
            game.Tap(pixel);
            game.Tap(pixel);
            game.RunWithServerUntil(() => !held.IsEmpty);
            game.Run(1);
            // This third tap comes a second later, with the request still open, and must not send
            // another either.
            game.Tap(pixel);
            game.Run(0.5f);
            // Holding ends before the answer, so whatever the game asks for in response is served
            // normally.
            Volatile.Write(ref isHolding, false);

            // Three taps must have made exactly one request; none or two would fail here.
            answer(Assert.Single(held));
            held.Clear();
            harbour.Settle(deed.Page);
            AssertServerAgrees(harbour);
            game.PressBack();
            harbour.Settle(Page.BoatingScreen);
        }
    }

    [Theory]
    [MemberData(nameof(Pages))]
    public void EveryButtonOfAPageAndOfItsPopupsStandsADoubleTap(string name)
    {
        using var harbour = WellOff(overSocket: false);
        var (game, page) = (harbour.Game, TestGame.MetaPages.Single(page => page == name));
        harbour.Game.GiveSkills(3);
        // Links count as opened without a browser being started.
        Device.Current.ShowInBrowser = _ => true;
        game.Visit(page);
        // The places are gathered once and used again after each Return, which opens the page
        // afresh.
        var buttons = Buttons();
        // Without this a page with no buttons found would pass untested.
        Assert.NotEmpty(buttons);

        foreach (var button in buttons)
        {
            // Each button has two turns. The first is a double tap; the second is a single tap,
            // and if that leaves a popup open, the last button found is tapped twice. The pattern
            // fails on an empty list, so a popup without buttons is passed over.
            TapTwice(button);
            Return();
            game.Tap(button);
            game.Run(0.6f);
            if (game.Service<ScreenManager>().IsAnyPopupVisible() && Buttons() is [.., var last])
                TapTwice(last);
            Return();
        }

        AssertServerAgrees(harbour);
        Assert.Empty(game.Problems);

        // One of each kind, since a list's cells are all alike; and none that ends the session.
        List<Vector2> Buttons() =>
        [
            .. Scenes.FindAll<PressReleaseButton>().Select(button => button.Object).OfType<UiRect>()
                .Where(rect => rect.CanBeTapped() && rect.GetAbove<MainMenuOverlay>() is null)
                .Where(rect => !rect.GetAllBelow<Label>().Any(label => label.Text is "Switch hero" or "Sign in"))
                .DistinctBy(rect => (rect.Name, rect.Parent?.Name)).Select(rect => rect.WorldRect.Center),
        ];

        void TapTwice(Vector2 pixel)
        {
            game.Tap(pixel);
            // A tenth of a second lets the first tap begin its work, so the second meets a page
            // that may be half changed.
            game.Run(0.1f);
            game.Tap(pixel);
        }

        void Return()
        {
            // No page is named because the taps may have led anywhere. Going by way of the boating
            // screen makes the visit a new entry, not a return to what was left open.
            harbour.Settle(page: null);
            game.Open(Page.BoatingScreen);
            game.Visit(page);
        }
    }

    private static Harbour WellOff(bool overSocket)
    {
        var harbour = new Harbour(overSocket);
        // The hero gets a level, gear, dust and hard currency, so that the deeds have something to
        // work on and to pay with.
        harbour.Game.Service<MechanicsAvailabilityService>().DailyGoals.SetValue(true, priority: 100);
        harbour.ReachLevel(12);
        harbour.Dress();
        harbour.Game.Give(harbour.Settings.DustItem, 100);
        harbour.Game.Give(harbour.Settings.HardCurrencyItem, 500);
        harbour.Game.Open(Page.BoatingScreen);

        // The mock server pays for goals whenever it lists them, and doesn't say so.
        harbour.Game.Service<DailyGoalsService>().RequestNewGoalsLock.ToggleLock(harbour, true);
        var coins = harbour.Settings.SoftCurrencyItem.Id;
        // Takes from the server the coins that the game wasn't told of. With 1,250 there and 1,000
        // in harbour.Coins it charges 250, so both sides start equal and any later difference
        // comes from the test's own deeds.
        Env.MockServerDi!.Resolve<MockInventoryHandler>().Charge(coins, OnServer.GetItemQuantity(coins) - harbour.Coins);
        return harbour;
    }

    private static void AssertServerAgrees(Harbour harbour)
    {
        // Both heroes are written out as one line, so a failure shows all amounts at once. Gear is
        // only counted, and slots are compared by level and rank, so a difference in which piece
        // is worn goes unnoticed.
        Assert.Equal(Holdings(OnServer), Holdings(harbour.Game.Hero));

        string Holdings(CharacterState hero) => string.Join(
            ' ',
            [
                .. new[] { harbour.Settings.SoftCurrencyItem, harbour.Settings.HardCurrencyItem, harbour.Settings.DustItem }
                    .Select(item => $"{hero.GetItemQuantity(item.Id)} {item.Id},"),
                $"{hero.Backpack.Items.OfType<EquipmentInventoryItem>().Count()} gear, slots",
                .. SlotHelper.Types.Select(hero.GetSlotState).Select(slot => $"{slot.Level}/{slot.Rank}"),
            ]);
    }

    private static Label Shown(Harbour harbour, string text)
    {
        harbour.Game.RunWithServerUntil(() => harbour.Game.Shows(text));
        // The half second lets the label come to rest before its place is used. Several labels may
        // bear the same text, and the last one is taken.
        harbour.Game.Run(0.5f);
        return harbour.Game.ShownLabels().Last(label => label.Text == text);
    }

    private static Label Question(Harbour harbour, string price, string yes)
    {
        harbour.Game.Tap(Shown(harbour, price));
        // The confirming label is returned untapped, since tapping it is what sends the request
        // and the test wants to do that itself.
        return Shown(harbour, yes);
    }

    private static T TeamTab<T>(Harbour harbour, string tab) where T : Component
    {
        harbour.Game.Tap(tab);
        harbour.Game.Run(0.5f);
        return Find<T>();
    }

    private static Component Search<TRow>(Harbour harbour, TeamSearchSheet<TRow> sheet) where TRow : TeamRow
    {
        // The field is tapped first so that the typing goes into it, and the search is left for
        // the caller to send.
        harbour.Game.Tap(sheet.SearchField);
        harbour.Game.Type("48213");
        return sheet.SearchButton;
    }

    private static Component Choice(Harbour harbour, string tab, string button)
    {
        harbour.Game.Tap(tab);
        harbour.Game.Tap(button);
        harbour.Game.Run(1);
        // The button in the list only opens a choice; the last active item in it is the one that
        // sends the request.
        return Scenes.FindAll<ChoicePopupItem>().Last(item => item.IsActiveAndEnabled);
    }

    /// <param name="Empty">Null where a reply without content is the ordinary yes.</param>
    /// <param name="Reach">Goes from the open page to the button that sends the request.</param>
    private sealed record Deed(Type Request, SMScreenItemName Page, IMessage? Empty, Func<Harbour, Component> Reach);
}
