namespace Tidecall.Game.UI;

/// <summary>Asks for a tooltip at every tap, if it has one to show.</summary>
public sealed class UberUiComponentModuleTooltip : UberUiComponentModule
{
    private readonly ValueStack<TooltipData?> overrideData = new();
    [Inject] private IMessageHub messageHub = null!;

    [Authored]
    public TooltipData? Data { get; set; }

    public void SetData(TooltipData? data, int priority) => overrideData.SetValue(data, priority);

    public void ResetData(int priority) => overrideData.RemoveValue(priority);

    protected override void HandleTriggerClick()
    {
        if ((overrideData.Value ?? Data) is { } data)
            messageHub.PublishMessage(new Message.Ui.ShowTooltip(data, Parent.ButtonRect));
    }

    [Inject]
    private void InjectDependencies(IResolver resolver) => Data?.Inject(resolver);
}
