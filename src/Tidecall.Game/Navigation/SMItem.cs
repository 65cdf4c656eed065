namespace Tidecall.Game.Navigation;

/// <summary>The name of every page, popup and overlay, as the screen manager's configuration knows it.</summary>
public static class SMItem
{
    public static class SMScreen
    {
        public static readonly SMScreenItemName StartupPage = new(nameof(StartupPage));
        public static readonly SMScreenItemName BundlesDownloadPage = new(nameof(BundlesDownloadPage));
        public static readonly SMScreenItemName InitialPage = new(nameof(InitialPage));
        public static readonly SMScreenItemName LoadingPage = new(nameof(LoadingPage));
        public static readonly SMScreenItemName BoatingScreen = new(nameof(BoatingScreen));
        public static readonly SMScreenItemName MapProgressionPage = new(nameof(MapProgressionPage));
        public static readonly SMScreenItemName InventoryPage = new(nameof(InventoryPage));
        public static readonly SMScreenItemName CharacterDetailsPage = new(nameof(CharacterDetailsPage));
        public static readonly SMScreenItemName CharacterSkillsPage = new(nameof(CharacterSkillsPage));
        public static readonly SMScreenItemName EquipSlotsUpgradePage = new(nameof(EquipSlotsUpgradePage));
        public static readonly SMScreenItemName DailyGoalsPage = new(nameof(DailyGoalsPage));
        public static readonly SMScreenItemName SettingsPage = new(nameof(SettingsPage));
        public static readonly SMScreenItemName ShopPage = new(nameof(ShopPage));
        public static readonly SMScreenItemName CharacterSelectionPage = new(nameof(CharacterSelectionPage));
        public static readonly SMScreenItemName TeamManagementPage = new(nameof(TeamManagementPage));
        public static readonly SMScreenItemName EnemyDisplayPage = new(nameof(EnemyDisplayPage));
        public static readonly SMScreenItemName CharacterCreationPage = new(nameof(CharacterCreationPage));
    }

    public static class SMPopup
    {
        public static readonly SMPopupItemName GdprPopup = new(nameof(GdprPopup));
        public static readonly SMPopupItemName InsufficientMoneyPopup = new(nameof(InsufficientMoneyPopup));
        public static readonly SMPopupItemName AfkRewardsPopup = new(nameof(AfkRewardsPopup));
        public static readonly SMPopupItemName QuickBattleInitialization = new(nameof(QuickBattleInitialization));
        public static readonly SMPopupItemName EquipmentPopup = new(nameof(EquipmentPopup));
        public static readonly SMPopupItemName EquipmentComparisonPopup = new(nameof(EquipmentComparisonPopup));
        public static readonly SMPopupItemName AutoSmeltConfirmationPopup = new(nameof(AutoSmeltConfirmationPopup));
        public static readonly SMPopupItemName TeamDetailsPopup = new(nameof(TeamDetailsPopup));
        public static readonly SMPopupItemName BossFightResultPopup = new(nameof(BossFightResultPopup));
        public static readonly SMPopupItemName LevelUpPopup = new(nameof(LevelUpPopup));
        public static readonly SMPopupItemName RegionUnlockedPopup = new(nameof(RegionUnlockedPopup));
        public static readonly SMPopupItemName SkillDescriptionPopup = new(nameof(SkillDescriptionPopup));
        public static readonly SMPopupItemName ObtainItemsPopup = new(nameof(ObtainItemsPopup));
        public static readonly SMPopupItemName InfoPopup = new(nameof(InfoPopup));
        public static readonly SMPopupItemName ConversionTestPopup = new(nameof(ConversionTestPopup));
        public static readonly SMPopupItemName LoginPopup = new(nameof(LoginPopup));
        public static readonly SMPopupItemName ProfileConflictPopup = new(nameof(ProfileConflictPopup));
        public static readonly SMPopupItemName AuthRewardPopup = new(nameof(AuthRewardPopup));
        public static readonly SMPopupItemName ConfirmationPopup = new(nameof(ConfirmationPopup));
        public static readonly SMPopupItemName ChoicePopup = new(nameof(ChoicePopup));
        public static readonly SMPopupItemName DynamicContentChoicePopup = new(nameof(DynamicContentChoicePopup));
        public static readonly SMPopupItemName CurrencyConversionPopup = new(nameof(CurrencyConversionPopup));
        public static readonly SMPopupItemName TeamChangePopup = new(nameof(TeamChangePopup));
        public static readonly SMPopupItemName StageInfoPopup = new(nameof(StageInfoPopup));
        public static readonly SMPopupItemName PromoTriggerPopup = new(nameof(PromoTriggerPopup));
    }

    public static class SMOverlay
    {
        public static readonly SMOverlayItemName MainMenuOverlay = new(nameof(MainMenuOverlay));
        public static readonly SMOverlayItemName CharacterPageMenuOverlay = new(nameof(CharacterPageMenuOverlay));
        public static readonly SMOverlayItemName CurrencyWidgetOverlay = new(nameof(CurrencyWidgetOverlay));
        public static readonly SMOverlayItemName StartupCheatsOverlay = new(nameof(StartupCheatsOverlay));
        public static readonly SMOverlayItemName ExceptionOverlay = new(nameof(ExceptionOverlay));
        public static readonly SMOverlayItemName TooltipOverlay = new(nameof(TooltipOverlay));
        public static readonly SMOverlayItemName ScreenOverlay = new(nameof(ScreenOverlay));
        public static readonly SMOverlayItemName HighlightOverlay = new(nameof(HighlightOverlay));
        public static readonly SMOverlayItemName EmphasizeElementOverlay = new(nameof(EmphasizeElementOverlay));
        public static readonly SMOverlayItemName TutorialDialogOverlay = new(nameof(TutorialDialogOverlay));
        public static readonly SMOverlayItemName GoalNotificationOverlay = new(nameof(GoalNotificationOverlay));
        public static readonly SMOverlayItemName TappableBlockerOverlay = new(nameof(TappableBlockerOverlay));
        public static readonly SMOverlayItemName PowerChangedOverlay = new(nameof(PowerChangedOverlay));
        public static readonly SMOverlayItemName ToastNotificationOverlay = new(nameof(ToastNotificationOverlay));
        public static readonly SMOverlayItemName AnimateOnElementOverlay = new(nameof(AnimateOnElementOverlay));
    }
}
