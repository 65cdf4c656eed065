namespace Tidecall.Game.UI;

/// <summary>Tabs that switch sheets within one screen. Which is selected first is up to that screen.</summary>
public class MenuBar<TEnum> : ComponentSubscriber, IMessageReceiver<Message.Ui.RequestMenuBarSwitch<TEnum>> where TEnum : struct, Enum
{
    private SheetFactory? sheetFactory;
    private Component? currentSheet;

    public delegate Component? SheetFactory(TEnum key);

    /// <summary>After every selection, also of the key that was selected already.</summary>
    public event Action<TEnum?>? OnChanged;

    public List<MenuElement<TEnum>> Buttons { get; init; } = [];

    public Dictionary<TEnum, Component> SheetByType { get; init; } = [];

    public SceneObject? ContentCanvas { get; init; }

    public TEnum? SelectedElement { get; private set; }

    public void SetSheetFactory(SheetFactory factory) => sheetFactory = factory;

    public void SetSelected(TEnum? key)
    {
        currentSheet?.Object.Get<IMenuSheet>()?.OnDeactivate();
        currentSheet = key is not { } tab ? null : sheetFactory != null ? sheetFactory(tab) : SheetByType.GetValueOrDefault(tab);
        currentSheet?.Object.Get<IMenuSheet>()?.OnActivate();
        SelectedElement = key;
        foreach (var button in Buttons)
            button.SetSelected(button.ScreenType.Equals(key));
        OnChanged?.Invoke(key);
    }

    public MessageAction OnMessageReceived(Message.Ui.RequestMenuBarSwitch<TEnum> message, bool consumed)
    {
        SetSelected(message.Tab);
        return MessageAction.Consumed;
    }

    protected override void OnCreated()
    {
        foreach (var button in Buttons)
            button.Button.OnClick += () => SetSelected(button.ScreenType);

        // A page may have chosen its first tab while it was still hidden.
        foreach (var sheet in SheetByType.Values.Where(sheet => sheet != currentSheet))
            sheet.Object.Active = false;
    }
}
