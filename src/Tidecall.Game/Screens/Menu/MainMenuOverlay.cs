using Tidecall.Game.Common;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Screens;

/// <summary>The tabs at the bottom. They lead to their pages, and follow the page that is really shown.</summary>
public sealed class MainMenuOverlay : SMUIOverlay,
    IMessageReceiver<Message.Ui.GameReady>, IMessageReceiver<Message.ScreenManager.PageShown>
{
    private static readonly Tab[] Tabs =
    [
        Tab.To(EScreen.CHARACTER, SMItem.SMScreen.CharacterDetailsPage) with { OtherPages = [SMItem.SMScreen.CharacterSkillsPage] },
        Tab.To(EScreen.EXPLORE, SMItem.SMScreen.BoatingScreen) with { IsHome = true },
        Tab.To(EScreen.SHOP, SMItem.SMScreen.ShopPage, new ShopPage.Argument(GoBackAfterPurchase: false)),
    ];

    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly IsGameReady isGameReady = null!;

    /// <summary>A tab, and the screen message that switches to it.</summary>
    public enum EScreen { CHARACTER, EXPLORE, SHOP }

    public SceneObject VisualHolder { get; init; } = null!;

    public List<MainMenuFooterElement> ListFooterElements { get; init; } = [];

    public EScreen? CurrentScreen { get; private set; }

    public MainMenuFooterElement? GetFooterElement(EScreen screen) => ListFooterElements.Find(tab => tab.ScreenType == screen);

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        VisualHolder.Active = isGameReady();
        foreach (var tab in ListFooterElements)
            tab.Button.OnClick += () => OpenScreen(tab.ScreenType);

        // This is what leaves the loading page.
        SwitchScreen(EScreen.EXPLORE);
        MessageHub.Subscribe(this);
    }

    public override void OnMessage(object message, object? sender, float timeWhenSent, string? foregroundStateWhenSent)
    {
        if (message is EScreen screen)
            SwitchScreen(screen);
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        MessageHub.Unsubscribe(this);
    }

    public void SwitchScreen(EScreen screen)
    {
        if (CurrentScreen != screen)
            OpenScreen(screen);
    }

    public MessageAction OnMessageReceived(Message.Ui.GameReady message, bool consumed)
    {
        VisualHolder.Active = true;
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.PageShown message, bool consumed)
    {
        // A page that no tab leads to keeps the tab of the one that it was opened over, also on the way back to it.
        var shown = message.Element.Name;
        var tabs = screenManager.GetItemsUnder(shown).Prepend(shown).Select(page => Array.Find(Tabs, tab => tab.Has(page))).OfType<Tab>();
        if ((tabs.FirstOrDefault()?.Screen ?? CurrentScreen) is { } screen)
            SetSelectedButton(screen, isPageOpen: Array.Exists(Tabs, tab => tab.Has(shown)));
        return MessageAction.Consumed;
    }

    private void OpenScreen(EScreen screen)
    {
        SetSelectedButton(screen, isPageOpen: true);
        GoToScreen(screen);
        if (screen == EScreen.EXPLORE && Env.Di.TryResolve<Player>() is { ShowStatUpgradeVFX: true } fleet)
        {
            fleet.ShowStatUpgradeVFX = false;
            fleet.BoatPlayer.StatUpgradeTimeline.Play();
        }
    }

    private void SetSelectedButton(EScreen screen, bool isPageOpen)
    {
        CurrentScreen = screen;
        foreach (var tab in ListFooterElements)
            tab.SetSelected(tab.ScreenType == screen, isPageOpen);
    }

    private void GoToScreen(EScreen screen)
    {
        var tab = Array.Find(Tabs, tab => tab.Screen == screen)
            ?? throw new InvalidOperationException($"No row of the main menu's tabs says where {screen} leads.");
        screenManager.EnqueueGoToState(tab.Page, tab.Argument, TransitionType.Default, doNotUnwindStack: !tab.IsHome);
    }

    /// <summary>Where a tab leads, and the other pages over which it is the open one.</summary>
    private sealed record Tab(EScreen Screen, string Page, object? Argument)
    {
        public string[] OtherPages { get; init; } = [];

        /// <summary>Under all others: going there closes them.</summary>
        public bool IsHome { get; init; }

        public static Tab To(EScreen screen, SMScreenItemName<NoArgument> page) => new(screen, page, null);

        public static Tab To<T>(EScreen screen, SMScreenItemName<T> page, T argument) => new(screen, page, argument);

        public bool Has(string page) => page == Page || OtherPages.Contains(page);
    }
}

/// <summary>A tab of the main menu. The selected one can be pressed only to come back to its page from one that lies over it.</summary>
public sealed class MainMenuFooterElement : MenuElement<MainMenuOverlay.EScreen>
{
    public void SetSelected(bool selected, bool isPageOpen)
    {
        SetSelected(selected);
        Button.Interactable = !selected || !isPageOpen;
    }
}
