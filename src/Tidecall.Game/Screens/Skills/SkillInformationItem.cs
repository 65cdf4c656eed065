using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A boss's skill: its icon, perhaps its name, and what it does as a tooltip.</summary>
public sealed class SkillInformationItem : Component, IBundleRequestor
{
    private static readonly TimeSpan TooltipTime = TimeSpan.FromSeconds(3);

    [Inject] private readonly Model model = null!;
    [Inject] private readonly ILocalizationService localizationService = null!;
    [Inject] private readonly IBundleService<IconBundleData> iconBundleService = null!;

    private BossSkillVisualEntry? shown;

    public Image FrameIcon { get; init; } = null!;
    public Image SkillIcon { get; init; } = null!;
    public UberUiComponent TooltipButton { get; init; } = null!;
    public Label SkillNameText { get; init; } = null!;

    public void Setup(BossSkillEntry skill, bool showTooltipOnClick, bool showSkillName)
    {
        var visual = shown = model.BossSkillVisuals[skill.SkillDefinition.Id];
        var description = localizationService.GetTranslation(visual.Description, DataConstructorHelper.GetBossSkillDescriptionParams(skill));
        TooltipButton.Tooltip.SetData(
            AvailabilityConditionTooltipData.ByText(description, TooltipOrientation.Down, TooltipTime), priority: 0);
        TooltipButton.Interactable = showTooltipOnClick;
        (SkillNameText.Text, SkillNameText.Object.Active) = (localizationService.GetTranslation(visual.Name), showSkillName);
        LoadIcon(visual).Forget();
    }

    protected override void OnDestroyed() => iconBundleService.FreeAllLoadedAssets(this);

    private async Task LoadIcon(BossSkillVisualEntry visual)
    {
        SetOpacity(0);
        var data = await iconBundleService.WaitForLoadedAsset(this, visual, DestroyToken);
        if (shown != visual || data is not SkillIconBundleData icon)
            return;

        (FrameIcon.Sprite, SkillIcon.Sprite) = (icon.FrameSprite, icon.Sprite);
        SetOpacity(1);
    }

    private void SetOpacity(float alpha) =>
        (FrameIcon.Color, SkillIcon.Color) = (FrameIcon.Color.WithAlpha(alpha), SkillIcon.Color.WithAlpha(alpha));
}
