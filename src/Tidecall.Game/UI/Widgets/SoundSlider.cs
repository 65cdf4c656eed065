/*
 * Passes value, event and interactability straight through to the Slider, which holds the state,
 * and switches two sets of objects to match.
 */
namespace Tidecall.Game.UI;

/// <summary>A slider with decorations that follow whether it can be moved.</summary>
public sealed class SoundSlider : Component
{
    public event Action<float> OnValueChanged
    {
        add => Slider.Changed += value;
        remove => Slider.Changed -= value;
    }

    public Slider Slider { get; init; } = null!;

    public SceneObject[] InteractableObjects { get; init; } = [];

    public SceneObject[] NonInteractableObjects { get; init; } = [];

    public float Value
    {
        get => Slider.Value;
        set => Slider.Value = value;
    }

    public bool Interactable
    {
        get => Slider.Interactable;
        set
        {
            // Has to come before Decorate, which reads the new state back from the Slider. Setting
            // Interactable on the Slider itself leaves the decorations as they were.
            Slider.Interactable = value;
            Decorate();
        }
    }

    protected override void OnCreated() => Decorate();

    private void Decorate()
    {
        Array.ForEach(InteractableObjects, item => item.Active = Interactable);
        Array.ForEach(NonInteractableObjects, item => item.Active = !Interactable);
    }
}
