using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Tutorial;

/// <summary>
/// Lets taps reach one element only, and holds back notifications and the back key. It follows the element's id from one bearer to
/// the next. While that element can't be tapped, because it is gone, covered or greyed, the spotlight stands aside, so that the
/// player is never left with nothing to do.
/// </summary>
public abstract class SpotlightCanvas : ComponentSubscriber
{
    private const float GraceSeconds = 0.4f;

    [Inject] private readonly BackButtonBlocker backButtonBlocker = null!;
    [Inject] private readonly NotificationsBlocker notificationsBlocker = null!;
    [Inject] private readonly MechanicsAvailabilityService mechanics = null!;
    [Inject] private readonly UiElementsRegistry registry = null!;

    private string id = "";
    private UberUiComponent? target;
    private Rect offset;
    private double lastWithinReach;
    private IDisposable? standingAside;

    /// <summary>Holds all that is seen. It fills the overlay, and is authored inactive.</summary>
    public UiRect Stage { get; init; } = null!;

    /// <summary>They swallow the taps beside the element.</summary>
    public HoleFrame Blockers { get; init; } = null!;

    /// <summary>What the player is being shown; null while there is nothing, or the spotlight stands aside.</summary>
    public UberUiComponent? Target => standingAside is null ? target : null;

    [Inject]
    protected ScreenClickBlocker ScreenClickBlocker { get; private set; } = null!;

    protected void Begin(string elementId, UberUiComponent element, Rect holeOffset)
    {
        (id, offset) = (elementId, holeOffset);
        TurnTo(element);
        lastWithinReach = Clock.Seconds(TimeBase.Real);
        Hold(true);
        Follow();
    }

    protected void End()
    {
        target = null;
        Hold(false);
    }

    protected virtual void TurnTo(UberUiComponent element) => target = element;

    /// <summary>Called in every frame, since the element may move and the window change its shape.</summary>
    protected virtual void Arrange(Rect hole) => Blockers.Surround(hole, Stage.Size);

    protected override void OnLateUpdate()
    {
        if (target is null)
            return;

        var now = Clock.Seconds(TimeBase.Real);
        if (!ScreenClickBlocker.Locked && registry.GetComponent(id) is { } bearer && bearer != target)
            TurnTo(bearer);
        if (target.Exists())
            Follow();

        // Under the input blocker nothing can be told.
        if (ScreenClickBlocker.Locked)
        {
            lastWithinReach = now;
        }
        else if (IsWithinReach(target))
        {
            lastWithinReach = now;
            if (standingAside is not null)
                Hold(true);
        }
        else if (standingAside is null && now - lastWithinReach > GraceSeconds)
        {
            Hold(false);
            standingAside = mechanics.SuspendBlockingTutorial();
        }
    }

    private void Follow() => Arrange(HighlightHelper.GetHole(Stage, target!.ButtonRect, offset));

    private bool IsWithinReach(UberUiComponent element)
    {
        if (!element.Exists() || !element.ButtonRect.ActiveInHierarchy || !registry.IsHeldBy(id, element))
            return false;

        // What is no button is only there to be looked at.
        if (element is { Button: null, ButtonAlternative: null })
            return true;

        return element is { Interactable: true, IsActive: true }
            && UiSystem.Current.HitTest(element.ButtonRect.WorldRect.Center + offset.Min) is { } hit
            && (hit.Object.GetAbove<UberUiComponent>() == element || hit.Object.GetAbove<TutorialDialogOverlay>() != null);
    }

    private void Hold(bool hold)
    {
        Stage.Active = hold;
        standingAside?.Dispose();
        standingAside = null;
        backButtonBlocker.ToggleLock(this, hold);
        notificationsBlocker.ToggleLock(this, hold);
    }
}
