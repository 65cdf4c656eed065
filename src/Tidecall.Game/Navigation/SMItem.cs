/*
 * Holds typed keys for screens, popups and overlays, each built from nameof of its own field, so
 * the key text and the identifier can't drift apart. The key classes keep the three kinds apart at
 * compile time, and NoArgument marks items that are opened without data. ScreenManager uses the
 * text to look up an item's record, so renaming a field also changes which record it finds. A key
 * with no matching record compiles, but the request is then refused with a logged error.
 */
namespace Tidecall.Game.Navigation;

public static partial class SMItem
{
    public static partial class SMScreen
    {
        public static readonly SMScreenItemName<NoArgument> StartupPage = new(nameof(StartupPage));
        public static readonly SMScreenItemName<NoArgument> InitialPage = new(nameof(InitialPage));
        public static readonly SMScreenItemName<NoArgument> BoatingScreen = new(nameof(BoatingScreen));
        public static readonly SMScreenItemName<NoArgument> InventoryPage = new(nameof(InventoryPage));
        public static readonly SMScreenItemName<NoArgument> CharacterDetailsPage = new(nameof(CharacterDetailsPage));
        public static readonly SMScreenItemName<NoArgument> CharacterSkillsPage = new(nameof(CharacterSkillsPage));
        public static readonly SMScreenItemName<NoArgument> EquipSlotsUpgradePage = new(nameof(EquipSlotsUpgradePage));
        public static readonly SMScreenItemName<NoArgument> DailyGoalsPage = new(nameof(DailyGoalsPage));
        public static readonly SMScreenItemName<NoArgument> SettingsPage = new(nameof(SettingsPage));
        public static readonly SMScreenItemName<NoArgument> CharacterSelectionPage = new(nameof(CharacterSelectionPage));
        public static readonly SMScreenItemName<NoArgument> TeamManagementPage = new(nameof(TeamManagementPage));
    }

    public static partial class SMPopup
    {
        /// <summary>
        /// A popup's name must differ from the screens' names too: live items of both kinds share
        /// one dictionary keyed by name alone.
        /// </summary>
        public static readonly SMPopupItemName<NoArgument> QuickBattleInitialization = new(nameof(QuickBattleInitialization));
        public static readonly SMPopupItemName<NoArgument> ConversionTestPopup = new(nameof(ConversionTestPopup));
        public static readonly SMPopupItemName<NoArgument> LoginPopup = new(nameof(LoginPopup));
    }

    public static partial class SMOverlay
    {
        /// <summary>
        /// NoArgument selects the ShowUIOverlay overload that passes null. Showing MainMenuOverlay
        /// twice therefore compares null with null, and the second call changes nothing unless
        /// reappearance is forced.
        /// </summary>
        public static readonly SMOverlayItemName<NoArgument> MainMenuOverlay = new(nameof(MainMenuOverlay));
        public static readonly SMOverlayItemName<NoArgument> CharacterPageMenuOverlay = new(nameof(CharacterPageMenuOverlay));
        public static readonly SMOverlayItemName<NoArgument> CurrencyWidgetOverlay = new(nameof(CurrencyWidgetOverlay));
        public static readonly SMOverlayItemName<NoArgument> StartupCheatsOverlay = new(nameof(StartupCheatsOverlay));
        public static readonly SMOverlayItemName<NoArgument> TooltipOverlay = new(nameof(TooltipOverlay));
        public static readonly SMOverlayItemName<NoArgument> ScreenOverlay = new(nameof(ScreenOverlay));
        public static readonly SMOverlayItemName<NoArgument> HighlightOverlay = new(nameof(HighlightOverlay));
        public static readonly SMOverlayItemName<NoArgument> EmphasizeElementOverlay = new(nameof(EmphasizeElementOverlay));
        public static readonly SMOverlayItemName<NoArgument> TappableBlockerOverlay = new(nameof(TappableBlockerOverlay));
        public static readonly SMOverlayItemName<NoArgument> AnimateOnElementOverlay = new(nameof(AnimateOnElementOverlay));
    }
}
