using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Tutorial;

/// <summary>An action that needs an element of the interface, registered and at rest.</summary>
public abstract class ElementActionExecutor(string elementId) : IActionExecutor
{
    [Inject] private readonly UiElementsRegistry registry = null!;
    [Inject] private readonly MechanicsAvailabilityService mechanics = null!;
    [Inject] private readonly Model model = null!;
    [Inject] private readonly Logger logger = null!;

    [Inject]
    protected CompositeBlocker Blocker { get; private set; } = null!;

    [Inject]
    protected IMessageHub MessageHub { get; private set; } = null!;

    protected string ElementId => elementId;

    protected TimeSpan WaitingTimeout => model.Settings.EmphasizeElementWaitingTimeout;

    protected string NotFound => $"Could not find element with id '{elementId}'";

    public abstract Task Execute(CancellationToken token);

    public UberUiComponent? GetElementFromRegistry() => registry.GetComponent(elementId);

    /// <summary>Waits without end, but gives the game back to the player when the element is long in coming.</summary>
    protected async Task AwaitElement(CancellationToken token)
    {
        if (await AwaitElementBlocking(WaitingTimeout.TotalSeconds, TimeBase.Real, token))
            return;

        logger.LogRelease(LogLevel.Warning, $"The tutorial is still waiting for the element '{elementId}'");
        using (mechanics.SuspendBlockingTutorial())
            await Wait.Until(() => GetElementFromRegistry() != null, token);
    }

    /// <summary>False when the time ran out.</summary>
    protected async Task<bool> AwaitElementBlocking(double seconds, TimeBase clock, CancellationToken token)
    {
        if (GetElementFromRegistry() != null)
            return true;

        var deadline = Clock.Seconds(clock) + seconds;
        using var hold = Blocker.DoLock(this);
        await Wait.Until(() => GetElementFromRegistry() != null || Clock.Seconds(clock) >= deadline, token);
        return GetElementFromRegistry() != null;
    }

    /// <summary>Sends an overlay the request that is made from the element and a callback, and waits for that.</summary>
    protected Task Request<T>(Func<UberUiComponent, Action, T> request, CancellationToken token) where T : class
    {
        if (GetElementFromRegistry() is { } element)
            return MessageHub.AskOverlay(finished => request(element, finished), token);

        Assert.Fail(NotFound);
        return Task.CompletedTask;
    }
}
