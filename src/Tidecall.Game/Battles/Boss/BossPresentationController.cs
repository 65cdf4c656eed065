/*
 * Passes on the moments of a timeline as events for whoever lends the camera. The two timeline
 * methods ask for the presentation camera and the main one, and the player's stop, heard while
 * this component is enabled, is reported as the end of the presentation.
 */
namespace Tidecall.Game.Battles;

/// <summary>A little film at the boss's spot, whose timeline says when it wants its own camera.</summary>
public sealed class BossPresentationController : Component
{
    public event Action? OnSwitchToPresentationCameraRequested;
    public event Action? OnSwitchToMainCameraRequested;
    public event Action? OnPresentationFinished;

    public TimelinePlayer Director { get; init; } = null!;
    public Camera PresentationCamera { get; init; } = null!;

    public void SwitchToPresentationCamera_TimelineEvent() => OnSwitchToPresentationCameraRequested?.Invoke();

    public void SwitchToMainCamera_TimelineEvent() => OnSwitchToMainCameraRequested?.Invoke();

    protected override void OnEnabled() => Director.Stopped += OnStopped;

    protected override void OnDisabled() => Director.Stopped -= OnStopped;

    private void OnStopped(TimelinePlayer player) => OnPresentationFinished?.Invoke();
}
