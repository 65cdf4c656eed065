/*
 * Animates a cloud from a single value, its age within a looping lifetime. Position and opacity
 * are worked out anew from that age each frame, so no error builds up and the jump back to the
 * start happens while the cloud is transparent.
 */
namespace Tidecall.Game.Screens;

/// <summary>Fades in, stays and fades out while it drifts to the left, and then starts over.</summary>
public sealed class MapProgressionCloud : Component
{
    private Vector2 initialPosition;
    private float age;

    public Image CloudImage { get; init; } = null!;

    public float FadeDuration { get; init; } = 7;

    public float VisibleDuration { get; init; } = 10;

    /// <summary>Units a second.</summary>
    public float MoveSpeed { get; init; } = 6;

    public float MaxFadeAmount { get; init; } = 1;

    private float Lifetime => 2 * FadeDuration + VisibleDuration;

    protected override void OnCreated() => initialPosition = UiRect.AnchoredPosition;

    /// <summary>
    /// A random age keeps clouds that are enabled together from moving in step.
    /// </summary>
    protected override void OnEnabled() => ShowAt(Rng.Range(0, Lifetime));

    protected override void OnUpdate() => ShowAt(age + Clock.DeltaTime);

    private void ShowAt(float time)
    {
        age = time % Lifetime;
        UiRect.AnchoredPosition = initialPosition - Vector2.UnitX * (age * MoveSpeed);
        // The nearer end of the lifetime sets the opacity. By default the lifetime is 24 seconds,
        // so ages 3.5 and 20.5 both give half of MaxFadeAmount, and ages 7 to 17 give all of it.
        CloudImage.Alpha = MaxFadeAmount * Math.Min(Math.Min(age, Lifetime - age) / FadeDuration, 1);
    }
}
