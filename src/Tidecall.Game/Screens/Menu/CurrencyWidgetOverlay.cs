/*
 * Decides which currency widgets are active at the top of the screen. When the screen manager
 * restores an element from waiting, DisplayCurrencyBars looks up that element's list and keeps it
 * in wanted. ContentLoadingTask initializes the widgets, and until it has finished the choice is
 * only remembered; ShowWanted then applies it. Inventory changes refresh the widgets without
 * changing which are active.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The currencies at the top of the screen. Which of them are there depends on what has last come forward.</summary>
public sealed class CurrencyWidgetOverlay : StandardFlowOverlay, IMessageReceiver<Message.State.InventoryChanged>
{
    [Inject] private readonly Model model = null!;
    [Inject] private readonly SettingsLoader settingsLoader = null!;
    private CurrencyWidgetSettings settings = null!;
    private List<CurrencyWidgetType> wanted = [];
    private bool isInitialized;

    public List<CurrencyWidget> CurrencyWidgets { get; init; } = [];

    // It listens from the start: the first page may be there before the icons are.
    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        settings = settingsLoader.GetSettings<CurrencyWidgetSettings>()!;
        ScreenManager.OnElementRestoreFromWaiting += DisplayCurrencyBars;
        CurrencyWidgets.ForEach(widget => widget.Object.Active = false);
    }

    public override async Task ContentLoadingTask()
    {
        // The flag is set only after all widgets have loaded, so a load that failed or was
        // cancelled can be run again.
        if (isInitialized)
            return;

        await Task.WhenAll(CurrencyWidgets.Select(widget => widget.Initialize(ItemOf(widget.Type), GetMainScopeCancellationToken())));
        isInitialized = true;
        ShowWanted();
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        ScreenManager.OnElementRestoreFromWaiting -= DisplayCurrencyBars;
        CurrencyWidgets.ForEach(widget => widget.ReleaseIcon());
    }

    public void DisplayCurrencyBars(SMElement element)
    {
        // Null means that the settings have no entry for this element, and the previous list
        // stays. An entry with an empty list is different: it hides all the widgets.
        wanted = settings.GetWidgetsForSmElement(element) ?? wanted;
        if (isInitialized)
            ShowWanted();
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed)
    {
        foreach (var widget in CurrencyWidgets)
            widget.RefreshCurrency(playAnimation: true);
        return MessageAction.Ignored;
    }

    private void ShowWanted()
    {
        foreach (var widget in CurrencyWidgets)
        {
            // A widget that is off gets its current amount before it may appear, and without the
            // growth animation.
            if (!widget.Object.Active)
                widget.RefreshCurrency(playAnimation: false);
            widget.Object.Active = wanted.Contains(widget.Type);
        }
    }

    private SimpleItemEntry ItemOf(CurrencyWidgetType type) => type switch
    {
        CurrencyWidgetType.SoftCurrency => model.Settings.SoftCurrencyItem,
        CurrencyWidgetType.HardCurrency => model.Settings.HardCurrencyItem,
        CurrencyWidgetType.Dust => model.Settings.DustItem,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Nobody counts it."),
    };
}
