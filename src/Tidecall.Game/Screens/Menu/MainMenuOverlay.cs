using Tidecall.Game.Common;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Screens;

/// <summary>The three tabs at the bottom. They lead to their pages, and follow the page that is really shown.</summary>
public sealed class MainMenuOverlay : SMUIOverlay,
    IMessageReceiver<Message.Ui.GameReady>, IMessageReceiver<Message.ScreenManager.PageShown>
{
    private static readonly Dictionary<string, EScreen> TabOfPage = new()
    {
        [SMItem.SMScreen.CharacterDetailsPage] = EScreen.CHARACTER,
        [SMItem.SMScreen.CharacterSkillsPage] = EScreen.CHARACTER,
        [SMItem.SMScreen.BoatingScreen] = EScreen.EXPLORE,
        [SMItem.SMScreen.ShopPage] = EScreen.SHOP,
    };

    [Inject] private readonly ScreenManager screenManager = null!;
    [Inject] private readonly IMessageHub messageHub = null!;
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
            tab.Button.OnClick += () => SwitchScreen(tab.ScreenType);

        // This is what leaves the loading page.
        SwitchScreen(EScreen.EXPLORE);
        messageHub.Subscribe(this);
    }

    public override void OnMessage(object message, object? sender, float timeWhenSent, string? foregroundStateWhenSent)
    {
        if (message is EScreen screen)
            SwitchScreen(screen);
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        messageHub.Unsubscribe(this);
    }

    public void SwitchScreen(EScreen screen)
    {
        if (CurrentScreen == screen)
            return;

        SetSelectedButton(screen);
        GoToScreen(screen);
        if (screen == EScreen.EXPLORE && Env.Di.TryResolve<Player>() is { ShowStatUpgradeVFX: true } fleet)
        {
            fleet.ShowStatUpgradeVFX = false;
            fleet.BoatPlayer.StatUpgradeTimeline.Play();
        }
    }

    public MessageAction OnMessageReceived(Message.Ui.GameReady message, bool consumed)
    {
        VisualHolder.Active = true;
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.PageShown message, bool consumed)
    {
        if (TabOfPage.TryGetValue(message.Element.Name, out var tab))
            SetSelectedButton(tab);
        return MessageAction.Consumed;
    }

    private void SetSelectedButton(EScreen screen)
    {
        CurrentScreen = screen;
        foreach (var tab in ListFooterElements)
            tab.SetSelected(tab.ScreenType == screen);
    }

    private void GoToScreen(EScreen screen) => _ = screen switch
    {
        EScreen.CHARACTER =>
            screenManager.EnqueueGoToState(SMItem.SMScreen.CharacterDetailsPage, TransitionType.Default, doNotUnwindStack: true),
        EScreen.SHOP => screenManager.EnqueueGoToState(
            SMItem.SMScreen.ShopPage, new ShopPage.Argument(GoBackAfterPurchase: false), TransitionType.Default, doNotUnwindStack: true),
        _ => screenManager.EnqueueGoToState(SMItem.SMScreen.BoatingScreen, TransitionType.Default),
    };
}

/// <summary>A tab of the main menu; the open one can't be pressed.</summary>
public sealed class MainMenuFooterElement : MenuElement<MainMenuOverlay.EScreen>
{
    public override void SetSelected(bool selected)
    {
        base.SetSelected(selected);
        Button.Interactable = !selected;
    }
}
