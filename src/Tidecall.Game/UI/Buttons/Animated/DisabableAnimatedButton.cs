/*
 * Switches between two objects after the animation step of each update, touching them only when
 * interactability differs from what was last shown.
 */
namespace Tidecall.Game.UI;

/// <summary>Shows one of two looks, by whether it is interactable.</summary>
public class DisabableAnimatedButton : AnimatedButton
{
    /// <summary>
    /// Null until a look was applied, so the first permitted update always sets both objects.
    /// </summary>
    private bool? prevInteractable;

    public SceneObject? ActiveState { get; init; }

    public SceneObject? InactiveState { get; init; }

    [Authored]
    public bool IsAllowedToChangeState { get; set; } = true;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsAllowedToChangeState || prevInteractable == Interactable)
            return;

        ActiveState?.Active = Interactable;
        InactiveState?.Active = !Interactable;
        prevInteractable = Interactable;
    }
}
