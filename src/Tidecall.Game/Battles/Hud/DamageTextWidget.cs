using Tidecall.Game.Localization;

namespace Tidecall.Game.Battles;

/// <summary>One number or word over a fighter. It goes back to its pool when it has played, or when its page goes away.</summary>
public class DamageTextWidget : Component
{
    private const string ValueParameter = "damageAmount";

    [Inject] private readonly ILocalizationService localizationService = null!;

    private DamageTextPoolManager manager = null!;
    private Vector3 start;
    private float? elapsed;

    public enum AnimationType { FlyOff, SlideLeft }

    public UiGroup CanvasGroup { get; init; } = null!;
    public Label TextComponent { get; init; } = null!;
    public AnimationType Animation { get; init; }
    public float AnimationDuration { get; init; } = 0.5f;

    /// <summary>The fade is so much shorter than the animation. A slide waits that long with it; a fly-off begins it at once.</summary>
    public float FadeOutDelay { get; init; } = 0.4f;

    public Vector3 FlyoffOffset { get; init; }

    /// <summary>How far the fly-off has faded, from 0 to 1 over the fade.</summary>
    public Curve FlyoffEase { get; init; } = Curve.Linear();

    public Curve SlideX { get; init; } = new();
    public Curve SlideY { get; init; } = new();
    public float SlideDuration { get; init; }

    public DamageTextPoolSettings.CombatTextStyle Style { get; private set; }

    protected virtual int UsualLetters => 12;

    public void Setup(DamageTextPoolSettings.CombatTextStyle style, DamageTextPoolManager poolManager)
    {
        (Style, manager) = (style, poolManager);
        TextComponent.Reserve(UsualLetters);
    }

    public virtual void Bind(string key, object? value) =>
        TextComponent.Text = localizationService.GetTranslation(key, ValueParameter, value);

    /// <summary>Plays from where the text stands now.</summary>
    public void StartAnimation() => (CanvasGroup.Alpha, start, elapsed) = (1, Object.LocalPosition, 0);

    protected override void OnUpdate()
    {
        if ((elapsed += Clock.DeltaTime) is not { } time)
            return;

        var isOver = Animation switch
        {
            AnimationType.FlyOff => FlyOff(time),
            AnimationType.SlideLeft => Slide(time),
            _ => true,
        };
        if (isOver)
            Finish();
    }

    protected override void OnDisabled()
    {
        if (elapsed is not null)
            Finish();
    }

    private static float Share(float time, float duration) => duration > 0 ? Math.Clamp(time / duration, 0, 1) : time >= 0 ? 1 : 0;

    private bool FlyOff(float time)
    {
        CanvasGroup.Alpha = 1 - FlyoffEase.Evaluate(Share(time, AnimationDuration - FadeOutDelay));
        Object.LocalPosition = start + FlyoffOffset * Ease.OutQuad.Evaluate(Share(time, AnimationDuration));
        return time >= AnimationDuration;
    }

    private bool Slide(float time)
    {
        var share = Share(time, SlideDuration);
        CanvasGroup.Alpha = 1 - Share(time - FadeOutDelay, AnimationDuration - FadeOutDelay);
        Object.LocalPosition = start + new Vector3(SlideX.Evaluate(share), SlideY.Evaluate(share), 0);
        return time >= MathF.Max(AnimationDuration, SlideDuration);
    }

    private void Finish()
    {
        elapsed = null;
        manager.Release(this);
    }
}
