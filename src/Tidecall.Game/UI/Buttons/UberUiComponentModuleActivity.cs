/*
 * Gathers a prerequisite, a value source and forced values in one stack of priorities, whose
 * result is the button's activity. Triggers and change events lead to UpdateActivity, which writes
 * the current inputs into the stack, then refreshes the two state objects, the red dot and the
 * inactivity tooltip. Triggers and the source are listened to only while the module is enabled.
 * The module must be attached to its parent before any of this runs, because updating reads the
 * parent.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Conditions;

namespace Tidecall.Game.UI;

/// <summary>Decides by priorities whether the button is active. An inactive one still takes taps, to say why it does nothing.</summary>
public sealed class UberUiComponentModuleActivity : UberUiComponentModule
{
    /// <summary>
    /// The first three are entries of the activity stack, where the priority also serves to remove
    /// an entry. The last belongs to the tooltip module.
    /// </summary>
    public const int PriorityActivitySource = 1, PriorityPrerequisite = 3, PriorityForced = 5, InactivityTooltipPriority = 10;

    private const float DefaultCheckInterval = 0.01f;

    [Inject] private Logger logger = null!;
    [Inject] private IResolver resolver = null!;
    [Inject] private GetMainScopeCancellationToken getCancellationToken = null!;
    private (IPrerequisite Condition, IConditionalTrigger Trigger, int Priority)? prerequisite;
    private (ValueStack<bool> Values, int Priority)? source;
    private TooltipData? overrideInactiveTooltipData;
    private IActionExecutor? customInactivityClickAction;

    public bool DefaultActivity { get; init; } = true;

    /// <summary>A button that isn't interactable looks inactive too.</summary>
    public bool RequiresInteractable { get; init; } = true;

    public SceneObject? StateActive { get; init; }

    public SceneObject? StateInactive { get; init; }

    [Authored]
    public TooltipData? InactivityTooltip { get; set; }

    public bool Active => Stack.Value;

    /// <summary>
    /// Created on first use, because DefaultActivity is assigned only after field initializers have
    /// run.
    /// </summary>
    private ValueStack<bool> Stack => field ??= new ValueStack<bool>(DefaultActivity);

    /// <summary>Without a trigger, the prerequisite is looked at in every frame.</summary>
    public void SetActivityPrerequisite(IPrerequisite condition, IConditionalTrigger? trigger = null, int priority = PriorityPrerequisite)
    {
        // The old entry may sit at another priority, where the new condition would not replace it.
        ResetPrerequisite();
        resolver.Inject(condition);
        if (trigger != null)
            resolver.Inject(trigger);
        prerequisite = (condition, trigger ?? new PeriodicTrigger(DefaultCheckInterval, -1, TimeBase.Real), priority);
        // Does nothing while the module is disabled; Enable then starts the trigger.
        EnableTrigger();
    }

    public void ResetPrerequisite()
    {
        if (prerequisite is not { Priority: var priority })
            return;

        // Forgotten first: the change of the stack would put its entry back.
        DisableTrigger();
        prerequisite = null;
        Stack.RemoveValue(priority);
        UpdateActivity();
    }

    public void SetActivitySource(ValueStack<bool> values, int priority = PriorityActivitySource)
    {
        ResetActivitySource();
        source = (values, priority);
        // While disabled, the subscription is left to Enable, or the handler would be attached
        // twice.
        if (Enabled)
            values.OnValueChanged += OnValueChanged;
        UpdateActivity();
    }

    public void ResetActivitySource()
    {
        if (source is not var (values, priority))
            return;

        values.OnValueChanged -= OnValueChanged;
        // Cleared before the stack is touched, for the same reason as the prerequisite.
        source = null;
        Stack.RemoveValue(priority);
        UpdateActivity();
    }

    /// <summary>Null takes back what was set at this priority.</summary>
    public void ToggleActivity(bool? value, int priority = PriorityForced) => Stack.ToggleValue(value ?? false, priority, value.HasValue);

    public void UpdateActivity()
    {
        // Setting a value can raise the stack's event and re-enter this method, so the inputs are
        // written before anything is shown.
        if (prerequisite is var (condition, _, conditionPriority))
            Stack.SetValue(condition.IsValid, conditionPriority);
        if (source is var (values, sourcePriority))
            Stack.SetValue(values.Value, sourcePriority);

        // Interactability affects only the look. An active button that isn't interactable looks
        // inactive, yet gets no inactivity tooltip.
        var shown = Active && (!RequiresInteractable || Parent.Interactable);
        StateActive?.Active = shown;
        StateInactive?.Active = !shown;
        Parent.RedDot?.FollowActivity();

        if (Active || GetInactivityTooltip() is not { } tooltip)
            Parent.Tooltip?.ResetData(InactivityTooltipPriority);
        else if (Parent.Tooltip is { } module)
            module.SetData(tooltip, InactivityTooltipPriority);
        else
            logger.LogRelease(LogLevel.Error, "Missing Tooltip Module");
    }

    public void SetInactivityTooltip(TooltipData? data)
    {
        // Stored even if the tooltip module is missing. Null brings back InactivityTooltip.
        overrideInactiveTooltipData = data;
        if (Parent.Tooltip == null)
            logger.LogRelease(LogLevel.Assert, $"'{Parent.Object.Name}': Tooltip module is needed for inactivity tooltip to work");
        UpdateActivity();
    }

    public TooltipData? GetInactivityTooltip() => overrideInactiveTooltipData ?? InactivityTooltip;

    public void SetInactivityClickAction(IActionExecutor action) => customInactivityClickAction = action.Inject(resolver);

    public override void Enable()
    {
        // Has to come first, since EnableTrigger returns early unless Enabled is set.
        base.Enable();
        EnableTrigger();
        source?.Values.OnValueChanged += OnValueChanged;
        UpdateActivity();
    }

    public override void Disable()
    {
        base.Disable();
        DisableTrigger();
        source?.Values.OnValueChanged -= OnValueChanged;
        UpdateActivity();
    }

    /// <summary>
    /// ToggleActivity changes only the stack, so this subscription is what carries its effect to
    /// the look.
    /// </summary>
    protected override void Initialize() => Stack.OnValueChanged += OnValueChanged;

    protected override void HandleTriggerClick()
    {
        if (!Active)
            customInactivityClickAction?.Execute(getCancellationToken()).Forget();
    }

    private void OnValueChanged(bool _) => UpdateActivity();

    private void EnableTrigger()
    {
        if (!Enabled || prerequisite is not { Trigger: var trigger })
            return;

        trigger.Enable();
        trigger.ConditionTriggeredEvent += UpdateActivity;
        // Catches up with changes of the condition that happened while the trigger was off.
        UpdateActivity();
    }

    private void DisableTrigger()
    {
        prerequisite?.Trigger.Disable();
        prerequisite?.Trigger.ConditionTriggeredEvent -= UpdateActivity;
    }
}
