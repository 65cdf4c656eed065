/*
 * Shows a slot's level and builds the Info that describes its next upgrade. RefreshInfo reads the
 * active character's slot and replaces CurrentInfo. The tile listens to no messages, so the owner
 * calls RefreshInfo, or Upgraded to play the animation as well, when the slot has changed. An Info
 * is a snapshot and does not follow the character.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The tile of one equipment slot in the workshop.</summary>
public sealed class EquipSlotVisual : Component
{
    [Inject] private ILocalizationService localizationService = null!;
    [Inject] private CharacterService characterService = null!;
    [Inject] private Model model = null!;

    public UberUiComponent Button { get; init; } = null!;

    public SceneObject BackgroundNotSelected { get; init; } = null!;

    public SceneObject BackgroundSelected { get; init; } = null!;

    /// <summary>One in each of the two looks.</summary>
    public List<Label> LevelTexts { get; init; } = [];

    public EquipmentSlotType EquipmentSlotType { get; init; }

    public AnimatedView UpgradeAnimation { get; init; } = null!;

    /// <summary>As of the last <see cref="RefreshInfo"/>.</summary>
    public Info CurrentInfo { get; private set; } = null!;

    /// <summary>
    /// Call once per tile: a second call adds another handler, and a tap would run both.
    /// </summary>
    public void Initialize(Action<EquipSlotVisual> clickCallback) => Button.OnClick += () => clickCallback(this);

    public void SetSelected(bool isSelected) => (BackgroundSelected.Active, BackgroundNotSelected.Active) = (isSelected, !isSelected);

    public void RefreshInfo()
    {
        var character = characterService.ActiveCharacter;
        var slot = character.GetSlotState(EquipmentSlotType);
        var costs = CharacterHelper.GetUpgradeCosts(slot, model);
        // At the end of the table costs is null and both bonuses are taken at the current level,
        // so they are equal and promise no gain.
        CurrentInfo = new Info(
            EquipmentSlotType,
            Title: localizationService.GetTranslation(EquipmentSlotType.ToString()),
            StatName: localizationService.GetTranslation(CharacterHelper.GetSlotBonusStat(EquipmentSlotType).ToString()),
            costs,
            slot.Level,
            slot.Rank,
            CurrentBonus: BonusAt(slot.Level),
            NextUpgradeBonus: BonusAt(costs is null ? slot.Level : slot.Level + 1)) { LastLevel = model.SlotUpgradeCosts.Count };
        LevelTexts.ForEach(label => label.Text = $"{slot.Level}/{CurrentInfo.CurrentMaxLevel}");

        int BonusAt(int level) => CharacterHelper.GetSlotBonusValue(character, model, EquipmentSlotType, level);
    }

    /// <summary>
    /// Expects the slot state to be changed already, as RefreshInfo reads it at once.
    /// </summary>
    public void Upgraded()
    {
        UpgradeAnimation.Restart();
        RefreshInfo();
    }

    protected override void OnDisabled() => UpgradeAnimation.Finish();

    /// <param name="Costs">Those of the next step; null at the end of the table, where the slot is fully upgraded.</param>
    public sealed record Info(
        EquipmentSlotType EquipmentSlotType,
        string Title,
        string StatName,
        SlotUpgradeCostEntry? Costs,
        int CurrentLevel,
        int CurrentRank,
        int CurrentBonus,
        int NextUpgradeBonus)
    {
        public const int LevelsPerRank = 5;

        /// <summary>Where the table ends.</summary>
        public int LastLevel { get; init; } = int.MaxValue;

        /// <summary>
        /// The last rank can reach past the table: with 12 levels in it, rank 3 gives 15 and the
        /// cap is 12. Without a LastLevel set, the rank alone decides.
        /// </summary>
        public int CurrentMaxLevel => Math.Min(GetMaxLevel(CurrentRank), LastLevel);

        /// <summary>
        /// Rank 0 still allows level 1; ranks 1 and 2 allow 5 and 10.
        /// </summary>
        public static int GetMaxLevel(int rank) => Math.Max(1, rank * LevelsPerRank);
    }
}
