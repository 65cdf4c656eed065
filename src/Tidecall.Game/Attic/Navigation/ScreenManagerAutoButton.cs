/*
 * Turns a click into one queued request to the screen manager. OnCreated hooks OnButtonClicked to
 * the Button on the same object and OnDestroyed unhooks it. The click picks the enqueue call by
 * Action and hands it the authored values which that call takes.
 */
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Attic;

public enum AutoButtonAction { GoToState, GoBack, ShowPopup, HidePopup, ShowOverlay, HideOverlay }

/// <summary>Makes the button on its object queue one navigation request.</summary>
public sealed class ScreenManagerAutoButton : Component
{
    private Button? button;

    public AutoButtonAction Action { get; init; }
    public string TargetName { get; init; } = "";
    public string? StringArgument { get; init; }
    public bool DoNotUnwindStack { get; init; }
    public bool ForceReappearance { get; init; }
    public TransitionType Transition { get; init; }
    public string CustomTransitionName { get; init; } = "";

    /// <summary>Used when above 0.</summary>
    public float TransitionDuration { get; init; }

    public void OnButtonClicked()
    {
        // Without a screen manager the click does nothing.
        if (ScreenManager.Instance is not { } manager)
            return;

        // Set ahead of the request; at 0 or below the manager's duration is left alone.
        if (TransitionDuration > 0)
            manager.SetNextAnimationDuration(TransitionDuration);

        var choice = new TransitionChoice(Transition, CustomTransitionName);
        // Not every setting counts for every action: GoBack takes no target, ForceReappearance
        // matters to ShowOverlay alone, and the overlay calls take the plain Transition, so
        // CustomTransitionName has no effect there. An undefined action queues nothing.
        _ = Action switch
        {
            AutoButtonAction.GoToState => manager.EnqueueGoToState(TargetName, StringArgument, choice, DoNotUnwindStack),
            AutoButtonAction.GoBack => manager.EnqueueGoBack(choice),
            AutoButtonAction.ShowPopup => manager.EnqueueShowPopup(TargetName, StringArgument, choice, DoNotUnwindStack),
            AutoButtonAction.HidePopup => manager.EnqueueHidePopup(TargetName, choice),
            AutoButtonAction.ShowOverlay => manager.EnqueueShowUIOverlay(TargetName, StringArgument, Transition, ForceReappearance),
            AutoButtonAction.HideOverlay => manager.EnqueueHideUIOverlay(TargetName, Transition),
            _ => manager,
        };
    }

    protected override void OnCreated() => (button = Object.Require<Button>()).Clicked += OnButtonClicked;

    protected override void OnDestroyed() => button?.Clicked -= OnButtonClicked;
}
