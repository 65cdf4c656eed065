/*
 * Lets components on other objects draw the phases of a ListenableAnimatedToggleButton. The base
 * subscribes to Button when created and unsubscribes when destroyed, so an heir that overrides
 * either method must call the base. One heir shrinks content with the press progress; the other
 * ignores the phases and swaps two objects on the button's switching events.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

public abstract class AnimatedToggleButtonListenerComponent : Component, IAnimatedToggleButtonListener
{
    public ListenableAnimatedToggleButton Button { get; init; } = null!;

    public virtual void OnAnimationStarted(TogglePhase phase) { }

    public virtual void OnAnimationUpdate(TogglePhase phase, float normTime) { }

    public virtual void OnAnimationCompleted(TogglePhase phase) { }

    protected override void OnCreated() => Button.Subscribe(this);

    protected override void OnDestroyed() => Button.Unsubscribe(this);
}

public sealed class ShrinkAnimatedToggleButtonListenerComponent : AnimatedToggleButtonListenerComponent
{
    private Shrink shrink;

    /// <summary>Without one, the first child shrinks.</summary>
    public UiRect? Content { get; init; }

    public float ShrinkPercentage { get; init; } = 0.1f;

    public override void OnAnimationUpdate(TogglePhase phase, float normTime)
    {
        // Both release phases also run from 0 to 1, so they are turned round: a release at 0.25
        // still shows 0.75 of the shrinking. The build-up phases change nothing.
        if (phase is TogglePhase.ActivatedPress or TogglePhase.DeactivatedPress)
            shrink.Show(normTime);
        else if (phase is TogglePhase.ActivatedRelease or TogglePhase.DeactivatedRelease)
            shrink.Show(1 - normTime);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        shrink = new Shrink(Content, Object, ShrinkPercentage);
    }
}

public sealed class ObjectSwapToggleButtonListenerComponent : AnimatedToggleButtonListenerComponent
{
    public SceneObject? ActiveSceneObject { get; init; }

    public SceneObject? InactiveSceneObject { get; init; }

    protected override void OnCreated()
    {
        base.OnCreated();
        Button.OnActivation += Swap;
        Button.OnDeactivation += Swap;
        // The events tell only of changes, so the state the button has now is shown by hand.
        Swap();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Button.OnActivation -= Swap;
        Button.OnDeactivation -= Swap;
    }

    /// <summary>
    /// Serves both events, because the button sets IsToggleOn before it raises either. Either
    /// object may be left out.
    /// </summary>
    private void Swap()
    {
        ActiveSceneObject?.Active = Button.IsToggleOn;
        InactiveSceneObject?.Active = !Button.IsToggleOn;
    }
}
