using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;

namespace Tidecall.Game.Screens;

/// <summary>One skill of the row: grey, with its colours rising from below as it charges.</summary>
public sealed class PlayerSkillView : Component
{
    [Inject] private readonly ItemsBundleService bundleService = null!;
    [Inject] private readonly GetMainScopeCancellationToken getToken = null!;
    private BundleLoader<ItemBundleData>? bundleLoader;
    private Tween<Vector3>? scaling;
    private Tween? flashing;
    private float fillSpeed;

    public SceneObject UnlockedView { get; init; } = null!;

    public SceneObject LockedView { get; init; } = null!;

    public Image SkillImageGreyscale { get; init; } = null!;

    /// <summary>Lies over the grey one, and is filled by the charge.</summary>
    public Image SkillImageColor { get; init; } = null!;

    public Image HighlightFrame { get; init; } = null!;

    public Ease EaseHighlight { get; init; } = Ease.OutBack;

    public Ease EaseRecover { get; init; } = Ease.OutQuad;

    public float AnimDuration { get; init; } = 0.16f;

    public float FillDuration { get; init; } = 0.2f;

    public float SkillHighlightDuration { get; init; } = 0.4f;

    public float MaxScale { get; init; } = 1.27f;

    public float BounceScale { get; init; } = 1.45f;

    public SkillItemEntry? SkillItemEntry { get; private set; }

    public float Charge { get; private set; }

    /// <summary>Null gives the locked look.</summary>
    public void Setup(SkillItemEntry? entry)
    {
        if (entry == SkillItemEntry)
            return;

        SkillItemEntry = entry;
        (UnlockedView.Active, LockedView.Active) = (entry is not null, entry is null);
        if (entry is null)
            return;

        bundleLoader ??= new BundleLoader<ItemBundleData>(bundleService)
            .SetPreloadCallback(() => ShowIcon(null))
            .SetPostloadCallback(data => ShowIcon(data.Sprite));
        bundleLoader.LoadBundle(entry, getToken()).Forget();
    }

    public void EnableHighlight(bool enable) => ScaleTo(enable ? MaxScale : 1, enable ? EaseHighlight : EaseRecover);

    // Energy is reported many times a second, so the fill follows without a tween.
    public void SetSkillCharge(float charge)
    {
        Charge = Math.Clamp(charge, 0, 1);
        fillSpeed = Math.Abs(Charge - SkillImageColor.FillAmount) / FillDuration;
    }

    public async Task UseSkillHighlight()
    {
        HighlightFrame.Object.Active = true;
        _ = FadeFrameTo(1);
        ScaleTo(BounceScale, EaseHighlight);
        await Wait.Seconds(SkillHighlightDuration, DestroyToken);
        ScaleTo(1, EaseRecover);
        _ = FadeFrameTo(0).OnComplete(() => HighlightFrame.Object.Active = false);
        await Wait.Seconds(AnimDuration, DestroyToken);
    }

    protected override void OnUpdate()
    {
        var step = fillSpeed * Clock.DeltaTime;
        SkillImageColor.FillAmount += Math.Clamp(Charge - SkillImageColor.FillAmount, -step, step);
    }

    protected override void OnDestroyed() => bundleLoader?.Dispose();

    private void ShowIcon(Sprite? sprite)
    {
        SkillImageGreyscale.Sprite = SkillImageColor.Sprite = sprite;
        SkillImageGreyscale.Object.Active = sprite is not null;
    }

    private void ScaleTo(float scale, Ease ease)
    {
        scaling?.Kill();
        if (Object.LocalScale.X == scale)
            return;

        scaling = scaling?.Restart(new Vector3(scale), AnimDuration) ?? Object.TweenScale(scale, AnimDuration);
        scaling.SetEase(ease);
    }

    private Tween FadeFrameTo(float alpha)
    {
        flashing?.Kill();
        return flashing = HighlightFrame.TweenAlpha(alpha, AnimDuration);
    }
}
