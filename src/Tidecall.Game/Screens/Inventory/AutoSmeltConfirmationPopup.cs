using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Asks before everything is smelted, and whether to ask again.</summary>
public sealed class AutoSmeltConfirmationPopup : StandardFlowPopup
{
    [Inject] private EquipmentService equipmentService = null!;

    public Toggle AutoSmeltToggle { get; init; } = null!;

    public UberUiComponent AcceptButton { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        AcceptButton.OnClick += HandleAcceptClick;
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        AutoSmeltToggle.IsOn = equipmentService.ShouldAutoSmelt;
    }

    private void HandleAcceptClick()
    {
        equipmentService.SetShouldAutoSmelt(AutoSmeltToggle.IsOn);
        equipmentService.AutoSmeltItems().Forget();
        HandleBackPressed();
    }
}
