/*
 * Passes each animation hook of the toggle button on to its subscribed listeners, in the order in
 * which they subscribed.
 */
namespace Tidecall.Game.Attic;

public interface IAnimatedToggleButtonListener
{
    void OnAnimationStarted(TogglePhase phase);

    void OnAnimationUpdate(TogglePhase phase, float normTime);

    void OnAnimationCompleted(TogglePhase phase);
}

/// <summary>Leaves the showing of its animations to listeners.</summary>
public sealed class ListenableAnimatedToggleButton : AnimatedToggleButton
{
    /// <summary>
    /// Must not change during a callback: List.ForEach throws if a listener subscribes or
    /// unsubscribes from within one. A listener added twice is called twice, and Unsubscribe takes
    /// out one entry.
    /// </summary>
    private readonly List<IAnimatedToggleButtonListener> listeners = [];

    public void Subscribe(IAnimatedToggleButtonListener listener) => listeners.Add(listener);

    public void Unsubscribe(IAnimatedToggleButtonListener listener) => listeners.Remove(listener);

    protected override void OnAnimationStarted(TogglePhase phase) => listeners.ForEach(listener => listener.OnAnimationStarted(phase));

    protected override void OnAnimationUpdate(TogglePhase phase, float normTime) =>
        listeners.ForEach(listener => listener.OnAnimationUpdate(phase, normTime));

    protected override void OnAnimationCompleted(TogglePhase phase) => listeners.ForEach(listener => listener.OnAnimationCompleted(phase));
}
