/*
 * Provides the wording that screens, popups and tooltips outside the crew pages pick by key or
 * complete with values while the game runs. Nothing here formats a text: the entries are
 * templates, gathered by English.Finish into one sorted JSON document for the locale "en". Keys
 * begin with the screen or popup they serve, which keeps equal labels apart, so "Fighting" can be
 * changed for the boss button without touching the quick battle button. Finish compares only the
 * keys named by the configuration with the gathered texts; a key used by a screen alone gets no
 * such check there.
 */
namespace Tidecall.Content.Texts;

/// <summary>What the other screens fill in or choose at run time.</summary>
internal static class ScreenTexts
{
    /// <summary>
    /// A parameter has a name and, after a colon, sometimes a format; the name must match what the
    /// screen passes, and it varies: {stage}, {stageNumber} and {currentStage} are three different
    /// names. With current 3 and count 10, MapStageIndex reads "3/10". Color and br tags are part
    /// of the text, and the relaxed JSON encoder in English writes their angle brackets unescaped.
    /// MainMenuOverlay_Unavailable_Shop has its stage, 6, written out, so it doesn't change with a
    /// parameter. AutoSmeltConfirmationPopup_Text_All has the same words as Info_Inventory_2 in
    /// CommonTexts, and no check keeps the two alike.
    /// </summary>
    public static Dictionary<string, string> All { get; } = new()
    {
        ["InitialPage_Text_StartAs_"] = "",
        ["InitialPage_Text_StartAs_Guest"] = "You sail as a guest. You can sign in at any time.",
        ["InitialPage_Text_StartAs_EditorMock"] = "Start as test sailor.",
        ["InitialPage_Text_StartAs_GooglePlayServices"] = "Start with your games account.",

        ["CharacterCreationScreen_Confirmation_Title"] = "Ready to sail?",
        ["CharacterCreationScreen_Confirmation_Description"] = "Name and class stay with you for the whole voyage.",
        ["CharacterCreationScreen_ConfirmationButton_Text"] = "Set sail",
        ["CharacterCreationScreen_Text_ErrorMessage_NameIsTooShort"] = "A little longer, please.",
        ["CharacterCreationScreen_Text_ErrorMessage_NameIsTooLong"] = "That won't fit on the boat.",
        ["CharacterCreationScreen_Text_ErrorMessage_NameHasIllegalCharacters"] = "Letters and numbers only, please.",
        ["CharacterCreationScreen_Text_ErrorMessage_NameUnavailable"] = "Somebody already sails under that name.",
        ["CharacterCreationScreen_Text_ErrorMessage_NameHasProfanity"] = "Not in front of the gulls. Try another name.",

        ["CharacterSelectionPage_Tooltip_EnterNoCharacter"] = "Choose a hero first",
        ["CharacterSelectionPage_Text_FreeSlotsCount"] = "Free places: {slots}",
        ["CharacterSelectionPage_Tooltip_SlotLocked_1"] = "No free place yet",
        ["CharacterSelectionPage_Tooltip_SlotLocked_2"] = "No free place yet",
        ["CharacterSelectionPage_Tooltip_SlotLocked_3"] = "No free place yet",
        ["CharacterSelectionPage_Tooltip_SlotLocked_4"] = "No free place yet",
        ["CharacterSelectionPage_Tooltip_SlotLocked_5"] = "No free place yet",
        ["CharacterSelectionPage_Tooltip_SlotLocked_6"] = "No free place yet",

        ["CharacterDetailsPage_Unavailable_Enhance"] = "The workshop opens at stage {currentStage}",
        ["CharacterDetailsPage_Tooltip_NoEquip"] = "Nothing fits yet. Win a few more battles.",

        ["CharacterDetailsPage_Upgrade_Title"] = "Upgrade all",
        ["CharacterDetailsPage_Upgrade_Message"] = "{slots}: as high as it goes now, for {price}",
        ["CharacterDetailsPage_Upgrade_Yes"] = "Upgrade",

        ["CharacterView_Text_Level"] = "Level",

        ["EquipSlotVisual_Text_Level"] = "Level",

        ["InventoryPage_Unavailable_Smelt"] = "Nothing here needs smelting",

        ["AutoSmeltConfirmationPopup_Button_All"] = "Smelt all",
        ["AutoSmeltConfirmationPopup_Button_One"] = "Smelt it",
        ["AutoSmeltConfirmationPopup_Text_All"] =
            "Smelting turns gear into tide dust. Worn things and the best for each slot stay.",
        ["AutoSmeltConfirmationPopup_Text_Legendary"] = "Legendary gear melts, too: {names}",
        ["AutoSmeltConfirmationPopup_Text_One"] =
            "{rarity}, level {level}. Smelted, it leaves {dust} tide dust and never comes back.",

        ["LevelUpPopup_Text_LevelValue"] = "Level {level}",
        ["LevelUpPopup_Text_PowerIncrease"] = "+{power:$}",

        ["SkillDescriptionPopup_Text_SkillLevel"] = "Level {level}",

        ["MainMenuOverlay_Unavailable_Character"] = "Catch something to wear first",
        ["MainMenuOverlay_Unavailable_Shop"] = "Captain Ottavio opens at stage 6",

        ["BoatingScreen_Button_QuickBattle"] = "Ready",
        ["BoatingScreen_Button_QuickBattleLocked"] = "Rush",
        ["BoatingScreen_Button_QuickBattlePreparing"] = "Getting ready",
        ["BoatingScreen_Button_QuickBattleFighting"] = "Fighting",
        ["BoatingScreen_Button_Boss"] = "Boss",
        ["BoatingScreen_Button_BossSearching"] = "Searching",
        ["BoatingScreen_Button_BossFighting"] = "Fighting",
        ["BoatingScreen_Button_BossFightingAndSearching"] = "One more",
        ["BoatingScreen_Button_BossAutoChallenge"] = "{count} left",
        ["BoatingScreen_Button_MapStageIndex"] = "{current}/{count}",
        ["BoatingScreen_Unavailable_QuickBattle"] = "Opens at stage {currentStage}",
        ["BoatingScreen_Unavailable_Boss"] = "Find {gearsCount} things to wear first",
        ["BoatingScreen_Unavailable_Team"] = "Opens at stage {currentStage}",
        ["BoatingScreen_Unavailable_Inventory"] = "Opens at stage {currentStage}",
        ["BoatingScreen_Unavailable_Goals"] = "Opens at stage {currentStage}",
        ["BoatingScreen_Unavailable_Settings"] = "Not open yet",
        ["BoatingScreen_Unavailable_Map"] = "Opens at stage {currentStage}",

        ["PlayerCharacterPanel_Text_Stage"] = "Stage {stage}",

        ["QuickBattleInitializationPopup_Text_Description"] = "Rush through {minutes} minutes of treasure in {seconds} seconds.",

        ["BossIntroTitle_Text_Stage"] = "Stage {stage}, level {level}",

        ["BossFightResultPopup_Text_ExpGained"] = "{count:$}",
        ["BossFightResultPopup_Text_ExpGainedBoost"] = "+{count:$}",
        ["BossFightResultPopup_Text_GoldGained"] = "{count:$}",
        ["BossFightResultPopup_Text_GoldGainedBoost"] = "+{count:$}",
        ["BossFightResultPopup_Text_Advice"] = "{boss} keeps stage {stage} for now. A stronger crew could turn the tide.",
        ["BossFightResultPopup_Text_SkillLevel"] = "Level {level}",
        ["BossFightResultPopup_Text_SkillUnlocked"] = "Unlocked",
        ["BossFightResultPopup_Text_SkillLevelUp"] = "Level up",

        ["Enemy_Text_SizeHidden"] = "?",
        ["Enemy_Text_SizeSmall"] = "Small",
        ["Enemy_Text_SizeMedium"] = "Medium",
        ["Enemy_Text_SizeLarge"] = "Huge",
        ["Enemy_Text_LevelHidden"] = "?",

        ["EnemyDisplayPage_Text_Stage"] = "Stage {stageNumber}",

        ["StageInfoPopup_Text_Title"] = "Stage {stage}",
        ["StageInfoPopup_Tooltip_Size"] = "Size: {size}",
        ["StageInfoPopup_Tooltip_Level"] = "Level {level}",

        ["StageInfoProductivityPanel_Text_Productivity"] = "This stage brings in",
        ["StageInfoProductivityPanel_Text_ExpectedProductivity"] = "There your crew would earn",

        ["CurrencyConversionPopup_Title_SoftCurrency"] = "Short of coins?",
        ["CurrencyConversionPopup_Text"] = "Trade a few pearls and keep going.",
        ["CurrencyConversionPopup_Button_Text"] = "Trade",

        ["InsufficientMoneyPopup_Text_Title"] = "Not enough of those",
        ["InsufficientMoneyPopup_Text_SoftCurrency"] = "A few more battles will do it.",
        ["InsufficientMoneyPopup_Text_HardCurrency"] = "The old captain has more pearls.",
        ["InsufficientMoneyPopup_Text_GoToShop"] = "To the pearls",
        ["InsufficientMoneyPopup_Text_Dust"] = "Not enough tide dust. Smelt gear you have outgrown.",
        ["InsufficientMoneyPopup_Text_GoToInventory"] = "To the inventory",
        ["InsufficientMoneyPopup_Unavailable"] = "Not enough yet. The shop opens at stage {currentStage}.",

        ["ShopPage_Question"] = "{goods} for {price}",
        ["ShopPage_Question_Buy"] = "Buy",

        ["SimulatedStore_Title"] = "Just take it",
        ["SimulatedStore_Message"] = "The tag says {price}, but this shop takes no money. Would you like it?",
        ["SimulatedStore_Yes"] = "Yes, please",
        ["SimulatedStore_No"] = "Not now",

        ["PromoTriggerPopup_Title"] = "A pouch full of luck",
        ["PromoTriggerPopup_Message"] = "The pelican saved two bundles for you. Pick one before he flies on.",
        ["PromoTriggerPopup_Promo1"] = "Deckhand kit",
        ["PromoTriggerPopup_Promo2"] = "Storm hoard",
        ["PromoTriggerPopup_Confirm_Title"] = "Let the pelican go?",
        ["PromoTriggerPopup_Confirm_Message"] = "He won't be cross. He may come back, he may not.",
        ["PromoTriggerPopup_Confirm_Discard"] = "Let him go",
        ["PromoTriggerPopup_Confirm_Back"] = "One more look",

        ["AfkRewardsPopup_Text_CurrentTeamTime"] = "{time:time}",
        ["AfkRewardsPopup_Text_AfkTimeValue"] = "{time:time}",
        ["AfkRewardsPopup_Slider_Experience"] = "{exp:%%}",
        ["AfkRewardsPopup_Slider_LastLevel"] = "Highest level",
        ["AfkRewardsPopup_Text_Level"] = "Level {level}",

        ["MapProgressionPage_Text_SoftCurrencyIncome"] = "{count:$} coins a minute",
        ["MapProgressionPage_Text_ExperienceIncome"] = "{count:$} experience a minute",
        ["MapProgressionPage_Text_RegionNumber"] = "Sea {region}",
        ["MapProgressionPage_Text_RegionTitle"] = "{name}",
        ["MapProgressionPage_Text_PlayerStage"] = "Sea {region}, stage {stage}",
        ["MapProgressionPage_Text_OvertakenPlayers"] = "You are ahead of <color=#23893F>{count:%%}</color> of all fleets",
        ["MapProgressionPage_Text_Experience_NewFormat"] = "{currentExp:$} experience, next level at {totalExp:$}",
        ["MapProgressionPage_Text_Experience_LastLevel"] = "{currentExp:$} experience, the highest level",
        ["MapProgressionPage_Text_LevelUpTimer"] = "Level {level} in<br><color=#17324F>{time:time}</color>",

        ["RegionUnlockedPopup_Text_Region"] = "Sea",

        ["DailyGoals_Timer"] = "New goals in {count:time}",
        ["DailyGoals_Completed"] = "All goals done!",

        ["DailyGoal_Completed"] = "Goal complete!",

        ["SettingsPage_Text_AppVersion"] = "Version {version}",
        ["SettingsPage_Text_PlayerId"] = "Player ID {id}",
        ["SettingsPage_Toast_NoBrowser"] = "No browser has opened. You can read it at {address}",
        ["SettingsPage_AppVersion_Tooltip_Description"] = "Version copied",
        ["SettingsPage_PlayerId_Tooltip_Description"] = "Player ID copied",
        ["SettingsPage_InfoButton_HighFps_Description"] = "Smoother movement. Needs more power.",
        ["SettingsPage_InfoButton_HighResolution_Description"] = "A sharper sea. Needs a faster computer.",
        ["SettingsPage_LoginReward_Tooltip_Text"] = "Sign in and get <color=#C8343F>{count} {item:lower}</color>!",

        ["AccountPage_RedeemLoginReward_Confirmation_Title"] = "Thank you, sailor!",
        ["AccountPage_RedeemLoginReward_Confirmation_Description"] = "Here is your gift for signing in.",
        ["AccountPage_RedeemLoginReward_ConfirmationButton_Text"] = "Open it",

        ["ProfileConflictPopup_Text_PlayerInfo"] = "{name}, level {level}",
    };
}
