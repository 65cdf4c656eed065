/*
 * Supplies shared wording to the game's text document: units, stats, rarities, combat numbers,
 * errors, explanations, shop lines and the comic. English.Finish reads the table together with the
 * other text tables and passes each pair to English.Add, which stores it under its key and fails
 * if that key already holds a different text. Property names play no part there, only the key
 * strings count, and upper and lower case differ. Finish also throws when the configuration names
 * a key that no table supplies, so a key removed or renamed here can stop the content from being
 * written.
 */
namespace Tidecall.Content.Texts;

/// <summary>Units, stats, errors, explanations and other words that belong to no one screen.</summary>
internal static class CommonTexts
{
    /// <summary>
    /// The table is built once, on first use of the class, and a key written twice in it keeps the
    /// later text without an error; only clashes between sources reach the check in English.Add.
    /// Names in braces are filled in at run time and must stay as the caller spells them:
    /// damageAmount 250 gives "250!" for Combat_Critical. Stat_Text_DiffPositive adds its own plus,
    /// while DiffNegative adds no minus, so the sign must come with the value. StatType_AttackSpeed
    /// counts seconds per strike, so lower is faster. Limits in the Info texts, such as "Every
    /// fifth level", are plain words and follow no setting.
    /// </summary>
    public static Dictionary<string, string> All { get; } = new()
    {
        ["days"] = "d",
        ["hours"] = "h",
        ["minutes"] = "m",
        ["seconds"] = "s",
        ["Enhancement"] = "Highest level",
        ["Level"] = "Level",
        ["Accessory"] = "Accessory",
        ["Weapon"] = "Weapon",
        ["Armor"] = "Armour",
        ["Ride"] = "Ride",
        ["Health"] = "Health",
        ["Attack"] = "Attack",
        ["FullStageName"] = "{region}, stage {stage}",

        ["Numbers_Short_P3"] = "K",
        ["Numbers_Short_P6"] = "M",

        ["Stat_Text_DiffPositive"] = "+{value}",
        ["Stat_Text_DiffZero"] = "{value}",
        ["Stat_Text_DiffNegative"] = "{value}",

        ["StatType_Health"] = "Health",
        ["StatType_Attack"] = "Attack",
        ["StatType_Armor"] = "Armour",
        ["StatType_AttackSpeed"] = "Seconds per strike",
        ["StatType_Hit"] = "Hit",
        ["StatType_Evasion"] = "Evasion",
        ["StatType_Critical"] = "Critical",
        ["StatType_Tenacity"] = "Tenacity",
        ["StatType_Block"] = "Block",
        ["StatType_Impale"] = "Impale",

        ["EquipmentRarity_Common"] = "Common",
        ["EquipmentRarity_Uncommon"] = "Uncommon",
        ["EquipmentRarity_Rare"] = "Rare",
        ["EquipmentRarity_Epic"] = "Epic",
        ["EquipmentRarity_Legendary"] = "Legendary",

        ["RewardCount_Text_StackableItem_NewFormat"] = "{count:$}",
        ["RewardCount_Text_SimpleItem_NewFormat"] = "{count:$}",
        ["RewardCount_Text_NonStackableItem"] = "{count:x}",

        ["Combat_Regular"] = "{damageAmount}",
        ["Combat_Critical"] = "{damageAmount}!",
        ["Combat_Heal"] = "+{damageAmount}",
        ["Combat_Blocked"] = "Blocked {damageAmount}",
        ["Combat_Evaded"] = "Missed!",

        ["Error_Default"] = "That went overboard. Please try again.",
        ["Error_Restart"] = "We have to go back to the harbour for a moment. Your catch is safe.",
        ["Error_OtherDevice"] = "You are sailing on another device now. Shall we take the helm here?",

        ["Info_Gear_Title"] = "Gear",
        ["Info_Gear_1"] = "Green is better than what you wear, red is worse.",
        ["Info_Gear_2"] = "Power adds everything up. More is better.",
        ["Info_Gear_3"] = "The frame shows the rarity.",
        ["Info_Inventory_Title"] = "Inventory",
        ["Info_Inventory_1"] = "Your bag is made for 100 things. It stretches.",
        ["Info_Inventory_2"] = "Smelting turns gear into tide dust. Worn things and the best for each slot stay.",
        ["Info_Enhance_Title"] = "Workshop",
        ["Info_Enhance_1"] = "You strengthen the slot, not the thing in it.",
        ["Info_Enhance_2"] = "Coins raise the level. Every fifth level needs tide dust.",
        ["Info_Enhance_3"] = "No slot can pass your hero's level.",
        ["Info_Team_Title"] = "Crew",
        ["Info_Team_1"] = "Four sail together, also while you are away.",
        ["Info_Team_2"] = "The leader can swap a member for another player.",
        ["Info_Skills_Title"] = "Skills",
        ["Info_Skills_1"] = "Each strike fills the next skill, from left to right.",
        ["Info_Skills_2"] = "Drag a skill to change the order.",
        ["Info_Skills_3"] = "Bosses teach new skills and levels.",

        ["Shop_Line_1"] = "Eight arms full of bargains! What will it be, captain?",
        ["Shop_Line_2"] = "I was a pirate once. The paperwork!",
        ["Shop_Line_3"] = "No refunds. Hugs, yes.",

        ["Comic_1"] = "One night all three lights went out, and the deep woke up.",
        ["Comic_2"] = "Oriska blew the shell that calls the tide.",
        ["Comic_3"] = "Three sailors answered. One boat is still waiting.",
    };
}
