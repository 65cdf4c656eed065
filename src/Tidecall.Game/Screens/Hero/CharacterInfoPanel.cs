/*
 * Writes a hero's name, class title and level, and fetches the class icon from a bundle. The
 * loader is made by the first UpdateVisuals, serves the later ones too, and is disposed of with
 * the panel.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Screens;

/// <summary>A hero's name, class and level.</summary>
public sealed class CharacterInfoPanel : Component
{
    [Inject] private ILocalizationService localizationService = null!;
    [Inject] private GetMainScopeCancellationToken getToken = null!;
    [Inject] private EntityBundleService entityBundleService = null!;
    private BundleLoader<EntityBundleData, Image>? bundleLoader;

    public Label PlayerNameText { get; init; } = null!;

    public Label ClassText { get; init; } = null!;

    public Label? LevelText { get; init; }

    public Image ClassIcon { get; init; } = null!;

    public void UpdateVisuals(string playerName, int level, CharacterClassAssetsEntry assetsEntry)
    {
        // Set before the text, so that anything in a name that looks like a tag is shown as it was
        // typed.
        PlayerNameText.ReadsTags = false;
        PlayerNameText.Text = playerName;
        ClassText.Text = localizationService.GetTranslation(assetsEntry.Title);
        LevelText?.Text = $"{localizationService.GetTranslation("CharacterView_Text_Level")} {level}";
        bundleLoader ??= new BundleLoader<EntityBundleData, Image>(entityBundleService, ClassIcon)
            .SetPostloadCallback((data, icon) => icon.Sprite = (data as CharacterEntityBundleData)?.ClassIcon);
        // Not awaited: the texts are there at once and the icon follows.
        bundleLoader.LoadBundle(assetsEntry, getToken()).Forget();
    }

    protected override void OnDestroyed() => bundleLoader?.Dispose();
}
