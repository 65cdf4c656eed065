using Tidecall.Game.Common;
using Tidecall.Game.Conditions;

namespace Tidecall.Game.UI;

/// <summary>The game's universal button: it has an id for tutorials, announces its clicks and carries modules.</summary>
public sealed class UberUiComponent : Component
{
    private readonly List<Func<bool>> customOnClickHandlers = [];
    [Inject] private UiElementsRegistry registry = null!;
    [Inject] private IMessageHub messageHub = null!;
    [Inject] private Logger logger = null!;
    [Inject] private GetMainScopeCancellationToken getCancellationToken = null!;
    private bool isInjected, isRunning;

    /// <summary>An accepted click that no custom handler consumed.</summary>
    public event Action? OnClick;

    public Button? Button { get; init; }

    public PressReleaseButton? ButtonAlternative { get; init; }

    [Authored]
    public UiElementId ElementId { get; set; }

    /// <summary>Unless empty, the id in place of <see cref="ElementId"/>.</summary>
    [Authored]
    public string CustomId { get; set; } = "";

    public List<UberUiComponentModule> Modules { get; init; } = [];

    public string Id => CustomId != "" ? CustomId : ElementId == UiElementId.None ? "" : ElementId.ToString();

    /// <summary>Every button of the interface kit has one.</summary>
    public UberUiComponentModuleActivity Activity => GetModule<UberUiComponentModuleActivity>()!;

    /// <summary>Every button of the interface kit has one.</summary>
    public UberUiComponentModuleTooltip Tooltip => GetModule<UberUiComponentModuleTooltip>()!;

    public UberUiComponentModuleRedDot? RedDot => GetModule<UberUiComponentModuleRedDot>();

    public bool Interactable
    {
        get => Button is { Interactable: true } || ButtonAlternative is { Interactable: true };
        set
        {
            Button?.Interactable = value;
            ButtonAlternative?.Interactable = value;
            if (isInjected)
                Activity?.UpdateActivity();
        }
    }

    /// <summary>What tooltips are placed beside.</summary>
    public UiRect ButtonRect => Button?.UiRect ?? ButtonAlternative?.UiRect ?? UiRect;

    internal bool IsActive => Activity?.Active ?? true;

    /// <summary>Every click of the wrapped buttons, accepted or not.</summary>
    internal event Action Tapped
    {
        add
        {
            Button?.Clicked += value;
            ButtonAlternative?.OnClick += value;
        }
        remove
        {
            Button?.Clicked -= value;
            ButtonAlternative?.OnClick -= value;
        }
    }

    public T? GetModule<T>() where T : UberUiComponentModule
    {
        foreach (var module in Modules)
        {
            if (module is T found)
                return found;
        }

        return null;
    }

    /// <summary>Leaves the registry as it is.</summary>
    public void SetId(string? id) => CustomId = id ?? "";

    /// <summary>Handlers run in order before <see cref="OnClick"/>; the first that returns true consumes the click.</summary>
    public void AddCustomOnClickHandler(Func<bool> handler) => customOnClickHandlers.Add(handler);

    public void AddCustomOnClickHandler(IPrerequisite prerequisite, IActionExecutor action) => AddCustomOnClickHandler(() =>
    {
        if (!prerequisite.IsValid)
            return false;

        action.Execute(getCancellationToken()).Forget();
        return true;
    });

    public void ClearCustomOnClickHandlers() => customOnClickHandlers.Clear();

    protected override void OnEnabled()
    {
        if (!isInjected || isRunning)
            return;

        if (Id != "")
            registry.Register(Id, this);
        if (ElementId != UiElementId.None && ElementId.ToString() != Id)
            registry.Register(ElementId, this);
        isRunning = true;
        Modules.ForEach(module => module.Enable());
    }

    protected override void OnStarted()
    {
        OnEnabled();
        Tapped += HandleButtonClick;
    }

    protected override void OnDisabled()
    {
        if (!isRunning)
            return;

        registry.Unregister(this);
        isRunning = false;
        Modules.ForEach(module => module.Disable());
    }

    [Inject]
    private void InjectModules(IResolver resolver)
    {
        if (isInjected)
            return;

        isInjected = true;
        Modules.ForEach(module => module.AttachTo(this));
        Modules.ForEach(resolver.Inject);
        if (IsCreated && IsActiveAndEnabled)
            OnEnabled();
    }

    private void HandleButtonClick()
    {
        // Lists that copy their cells without a resolver still get their clicks.
        if (!isInjected)
        {
            OnClick?.Invoke();
            return;
        }

        var ids = registry.GetRegistrationIds(this).Prepend(Id).Distinct().ToList();
        var active = IsActive;
        var state = active ? "active" : "inactive";
        logger.LogRelease(LogLevel.Log, $"HandleButtonClick: UberUiComponent \"{Object.Path}\" [{string.Join(',', ids)}] - {state}");
        if (!active)
            return;

        if (!customOnClickHandlers.ToList().Any(handler => handler()))
            OnClick?.Invoke();
        foreach (var id in ids)
            messageHub.PublishMessage(new Message.Ui.ElementClick(id));
    }
}
