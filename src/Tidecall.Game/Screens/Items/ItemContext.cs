namespace Tidecall.Game.Screens;

/// <summary>Where an item is shown. It chooses the templates of the views.</summary>
public enum ItemContext
{
    None,
    CurrencyBar,
    Inventory,
    CharacterPage,
    EquipmentPopup,
    EquipmentComparisonPopup,
    TeamPage,
    BossFightReward,
    AfkReward,
    ObtainItemReward,
    Goals,
    ConversionPopup,
    BossFightSkillReward,
    PromoPopup,
}
