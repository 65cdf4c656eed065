/*
 * On start, connects a button's activity module to the availability of a mechanic and gives it a
 * tooltip for the inactive state.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;

namespace Tidecall.Game.UI;

/// <summary>Keeps a button inactive until a mechanic is available, and lets it say when that will be.</summary>
public sealed class UberSetter : Component
{
    [Inject] private MechanicsAvailabilityService mechanics = null!;
    [Inject] private Model model = null!;

    public UberUiComponent UberUiComponent { get; init; } = null!;

    public GameMechanicsReference ActivitySource { get; init; } = new();

    public AvailabilityConditionReference AvailabilityReference { get; init; } = new();

    /// <summary>Only its key is used.</summary>
    public LocalizationTextDataComplex TooltipDescription { get; init; } = new();

    public TooltipOrientation TooltipOrientation { get; init; } = TooltipOrientation.Left;

    protected override void OnStarted()
    {
        var activity = UberUiComponent.Activity;
        // This alone decides whether the button is active. The condition below only feeds the
        // tooltip, so both references have to concern the same mechanic for the explanation to
        // fit.
        activity.SetActivitySource(mechanics[ActivitySource.Field]);
        var condition = AvailabilityReference.Find(model);
        // Takes precedence over the InactivityTooltip set on the module itself.
        activity.SetInactivityTooltip(
            AvailabilityConditionTooltipData.ByCondition(condition, TooltipDescription.KeyName, TooltipOrientation));
    }
}
