using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.Battles;

/// <summary>
/// A button that starts an optional fight. Its mechanic is also off while other things go on, so it names its unlock condition
/// only as long as that isn't met.
/// </summary>
public abstract class BattleButton : ComponentSubscriber
{
    public UberUiComponent Button { get; init; } = null!;

    /// <summary>The unlock condition was met when the state was last updated.</summary>
    public bool IsAvailable { get; private set; }

    [Inject]
    protected ILocalizationService Localization { get; private set; } = null!;

    [Inject]
    protected BattleService Battles { get; private set; } = null!;

    [Inject]
    protected MechanicsAvailabilityService Mechanics { get; private set; } = null!;

    [Inject]
    protected Model Model { get; private set; } = null!;

    [Inject]
    protected ITimeProvider Time { get; private set; } = null!;

    protected abstract ValueStack<bool> Mechanic { get; }

    protected abstract AvailabilityConditionEntry UnlockCondition { get; }

    protected abstract string UnavailableKey { get; }

    public virtual void UpdateState()
    {
        IsAvailable = Mechanics.GetPrerequisite(UnlockCondition).IsValid;
        Button.Activity.SetActivitySource(Mechanic);
        Button.Activity.SetInactivityTooltip(
            IsAvailable ? null : AvailabilityConditionTooltipData.ByCondition(UnlockCondition, UnavailableKey, TooltipOrientation.Left));
    }

    protected override void Subscribe()
    {
        Mechanic.OnValueChanged += OnMechanicChanged;
        UpdateState();
    }

    protected override void Unsubscribe() => Mechanic.OnValueChanged -= OnMechanicChanged;

    private void OnMechanicChanged(bool isOn) => UpdateState();
}
