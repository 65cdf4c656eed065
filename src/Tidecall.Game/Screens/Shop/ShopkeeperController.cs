/*
 * Chooses a random shopkeeper of the section, finds the matching figure in the settings by asset
 * name and copies it into the container together with a random line. Setup clears first, so
 * repeated calls don't pile up figures. Missing configuration is logged and leaves the counter
 * empty.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Screens;

/// <summary>Puts one of a section's shopkeepers behind the counter, and gives them one of their lines.</summary>
public sealed class ShopkeeperController : Component
{
    [Inject] private ShopkeeperSettings shopkeeperSettings = null!;
    [Inject] private ILocalizationService localization = null!;
    [Inject] private Logger logger = null!;
    [Inject] private Model model = null!;

    public UiRect ShopkeeperContainer { get; init; } = null!;

    public Label DialogueText { get; init; } = null!;

    public void Setup(ShopOfferEntry.Section section)
    {
        Clear();
        // An empty selection gives null, so a section without shopkeepers ends here.
        if (model.GetAll<ShopkeeperEntry>().Where(keeper => keeper.Section == section).ToList().RandomOrDefault() is not { } entry)
        {
            logger.LogRelease(LogLevel.Error, $"No shopkeeper data for section {section}");
            return;
        }

        if (shopkeeperSettings.GetData(entry) is not { } data)
        {
            logger.LogRelease(LogLevel.Error, $"Cannot find a shopkeeper with the name {entry.AssetName}");
            return;
        }

        data.Template.Copy(ShopkeeperContainer);
        // A shopkeeper without lines gets an empty text, which removes what the previous one said.
        DialogueText.Text = entry.Tags.RandomOrDefault() is { } line ? localization.GetTranslation(line) : "";
    }

    public void Clear() => ShopkeeperContainer.DestroyChildrenImmediate();
}
