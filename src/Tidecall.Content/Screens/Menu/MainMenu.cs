/*
 * Builds the footer menu with its three tabs and registers it as an overlay that takes taps. Tab
 * makes the button and its open and closed looks, and ties them to a screen. Build then adds
 * unlock conditions to the hero and shop tabs and a red dot to the hero tab, before the overlay
 * view receives the rail and the tabs.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Game.Meta.RedDotCategory;
using EScreen = Tidecall.Game.Screens.MainMenuOverlay.EScreen;

namespace Tidecall.Content.Screens;

public sealed class MainMenu : IContentModule
{
    public void Build(ContentWriter content)
    {
        var screen = Screen("Main menu");
        var rail = screen.MenuRail();
        var character = Tab(rail, EScreen.CHARACTER, "HERO", "icon-character", UiElementId.CharacterButton);
        var explore = Tab(rail, EScreen.EXPLORE, "EXPLORE", "icon-explore", UiElementId.ExploreButton);
        var shop = Tab(rail, EScreen.SHOP, "SHOP", "icon-shop", UiElementId.ShopButton);

        // The service and settings members are passed by name; nameof makes a rename fail at
        // compile time or carry through, where a plain string would go stale.
        character.Button.UnlockedBy(
            nameof(MechanicsAvailabilityService.CharacterPage), nameof(Settings.CharacterPageUnlockCondition),
            "MainMenuOverlay_Unavailable_Character", TooltipOrientation.UpRight);
        shop.Button.UnlockedBy(
            nameof(MechanicsAvailabilityService.ShopPage), nameof(Settings.ShopPageUnlockCondition),
            "MainMenuOverlay_Unavailable_Shop", TooltipOrientation.UpLeft);
        character.Button.WithRedDot(
            EquipGear_Weapon, EquipGear_Armor, EquipGear_Accessory, EquipGear_Ride,
            Enhance_Weapon, Enhance_Armor, Enhance_Accessory, Enhance_Ride);
        // Must come after WithRedDot, which supplies the dot. Moves it 78 units left and 30 down
        // from its usual place.
        character.Button.RedDot!.RedDot!.UiRect.AnchoredPosition += new Vector2(-78, -30);

        var menu = screen.Add(new MainMenuOverlay { VisualHolder = rail, ListFooterElements = [character, explore, shop] });
        content.Overlay(SMItem.SMOverlay.MainMenuOverlay, menu, OverlayLayer.Menus, takesTaps: true, MessageReceiverOption.Always);
    }

    private static MainMenuFooterElement Tab(UiRect rail, EScreen screen, string caption, string icon, UiElementId id)
    {
        // The tab's place follows from the enum's numeric value and its number of members, not
        // from the order of calls. A new EScreen member changes the count for every tab, and
        // values are expected to run from zero without gaps.
        var (button, open, closed) = rail.MenuTab((int)screen, caption, icon, Enum.GetValues<EScreen>().Length);
        return button.WithId(id).Object.Add(
            new MainMenuFooterElement { ScreenType = screen, Button = button, SelectedStateView = open, NotSelectedStateView = closed });
    }
}
