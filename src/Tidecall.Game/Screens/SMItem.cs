/*
 * Ties the name of each screen, popup and overlay to the type of argument it takes, so that a
 * caller can't pass the wrong one. Each name is the field's own identifier, taken with nameof, so
 * renaming a field changes the string as well. PopupRules compares the names of waiting requests
 * with the same identifiers to find their priority and moment.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Screens;

namespace Tidecall.Game.Navigation;

public static partial class SMItem
{
    public static partial class SMScreen
    {
        public static readonly SMScreenItemName<LoadingPage.Argument> LoadingPage = new(nameof(LoadingPage));
        public static readonly SMScreenItemName<MapProgressionPage.Argument> MapProgressionPage = new(nameof(MapProgressionPage));
        public static readonly SMScreenItemName<ShopPage.Argument> ShopPage = new(nameof(ShopPage));
        public static readonly SMScreenItemName<EnemyDisplayPage.Argument> EnemyDisplayPage = new(nameof(EnemyDisplayPage));
        public static readonly SMScreenItemName<CharacterCreationPage.Argument> CharacterCreationPage = new(nameof(CharacterCreationPage));
    }

    public static partial class SMPopup
    {
        public static readonly SMPopupItemName<GdprPopup.Argument> GdprPopup = new(nameof(GdprPopup));
        public static readonly SMPopupItemName<InsufficientMoneyPopup.Argument> InsufficientMoneyPopup =
            new(nameof(InsufficientMoneyPopup));
        /// <summary>
        /// PopupRules ranks rewards by their source only when a request has no popup name. A
        /// request that carries this name gets priority 0 and may open at once, even if its source
        /// is Afk.
        /// </summary>
        public static readonly SMPopupItemName<AfkRewardsPopup.Argument> AfkRewardsPopup = new(nameof(AfkRewardsPopup));
        public static readonly SMPopupItemName<EquipmentPopup.Argument> EquipmentPopup = new(nameof(EquipmentPopup));
        public static readonly SMPopupItemName<EquipmentComparisonPopup.Argument> EquipmentComparisonPopup =
            new(nameof(EquipmentComparisonPopup));
        /// <summary>
        /// The argument is the item itself, and it may be null.
        /// </summary>
        public static readonly SMPopupItemName<EquipmentInventoryItem?> AutoSmeltConfirmationPopup =
            new(nameof(AutoSmeltConfirmationPopup));
        public static readonly SMPopupItemName<TeamDetailsPopup.Argument> TeamDetailsPopup = new(nameof(TeamDetailsPopup));
        /// <summary>
        /// While this popup waits for its turn, PopupRules drops it if its argument names a region
        /// other than the current one.
        /// </summary>
        public static readonly SMPopupItemName<RegionUnlockedPopup.Argument> RegionUnlockedPopup = new(nameof(RegionUnlockedPopup));
        public static readonly SMPopupItemName<SkillDescriptionPopup.Argument> SkillDescriptionPopup = new(nameof(SkillDescriptionPopup));
        public static readonly SMPopupItemName<ObtainItemsPopup.Argument> ObtainItemsPopup = new(nameof(ObtainItemsPopup));
        public static readonly SMPopupItemName<AuthRewardPopup.Argument> AuthRewardPopup = new(nameof(AuthRewardPopup));
        public static readonly SMPopupItemName<CurrencyConversionPopup.Argument> CurrencyConversionPopup =
            new(nameof(CurrencyConversionPopup));
        /// <summary>
        /// Its priority of 10000 puts it before every request whose source isn't forced.
        /// </summary>
        public static readonly SMPopupItemName<TeamChangePopup.Argument> TeamChangePopup = new(nameof(TeamChangePopup));
        public static readonly SMPopupItemName<StageInfoPopup.Argument> StageInfoPopup = new(nameof(StageInfoPopup));
        public static readonly SMPopupItemName<PromoTriggerPopup.Argument> PromoTriggerPopup = new(nameof(PromoTriggerPopup));
    }

    public static partial class SMOverlay
    {
        public static readonly SMOverlayItemName<PowerChangedOverlay.Argument> PowerChangedOverlay = new(nameof(PowerChangedOverlay));
    }
}
