using Tidecall.Game.Bundles;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>What a skill does at its present level.</summary>
public sealed class SkillDescriptionPopup : StandardFlowPopup
{
    [Inject] private Logger logger = null!;
    [Inject] private ILocalizationService localizationService = null!;
    [Inject] private ItemsBundleService bundleService = null!;
    private BundleLoader<ItemBundleData, Image>? bundleLoader;

    public Label SkillNameText { get; init; } = null!;

    public Label SkillLevelText { get; init; } = null!;

    public Label SkillDescriptionText { get; init; } = null!;

    public Image SkillImage { get; init; } = null!;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        if (argument is Argument shown)
            Show(shown.SkillItem);
        else if (goingForward)
            logger.LogRelease(LogLevel.Error, "SkillDescriptionPopup was called without an argument of type Argument");
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        bundleLoader?.Dispose();
    }

    private void Show(SkillInventoryItem skill)
    {
        var entry = skill.GetModelEntry(Model);
        SkillLevelText.Text = localizationService.GetTranslation("SkillDescriptionPopup_Text_SkillLevel", "level", skill.Level);
        SkillNameText.Text = localizationService.GetTranslation(entry.Name);
        SkillDescriptionText.Text =
            localizationService.GetTranslation(entry.Description, DataConstructorHelper.GetPlayerSkillDescriptionParams(Model, skill));
        bundleLoader ??= new BundleLoader<ItemBundleData, Image>(bundleService, SkillImage)
            .SetPostloadCallback((data, image) => image.Sprite = data.Sprite);
        bundleLoader.LoadBundle(entry, GetMainScopeCancellationToken()).Forget();
    }

    public sealed record Argument(SkillInventoryItem SkillItem);
}
