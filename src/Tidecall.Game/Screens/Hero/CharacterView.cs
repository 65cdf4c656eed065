/*
 * Presents a hero from either of two sources: the full CharacterState, or the TeamMemberSummary
 * with its own gear and stats. Initialize connects the buttons and slots, both Refresh methods
 * fill the slots and end in Show, and the animation methods play a sound while the slots move. The
 * stats panel slides separately: ToggleViewStats flips the goal, and a routine moves one shared
 * position towards it.
 */
using System.Collections;
using Tidecall.Battle;
using Tidecall.Game.Audio;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A hero with the four slots, name, power and stats.</summary>
public sealed class CharacterView : Component
{
    /// <summary>
    /// The duration is in seconds for the full way; the narrowing is the share of the width that
    /// the hero's area gives up.
    /// </summary>
    private const float StatsAnimationDuration = 0.2f, Narrowing = 0.45f;

    [Inject] private Model model = null!;
    [Inject] private AudioService audioService = null!;
    /// <summary>
    /// 0 is closed and 1 is open. It outlives the routine, so a slide that is reversed halfway goes
    /// on from where it stands.
    /// </summary>
    private float currentStatsAnimationT;
    private bool showingStats, isInitialized;

    /// <summary>Slides in from the right. Null where the stats are always in sight.</summary>
    public UiRect? StatsPanel { get; init; }

    public List<UberUiComponent> StatsButtons { get; init; } = [];

    /// <summary>Holds the hero's picture, and narrows to make room for the stats.</summary>
    public UiRect? CharacterArea { get; init; }

    public PressReleaseButton? PerformCharacterAttackButton { get; init; }

    public CharacterInfoPanel CharacterInfoPanel { get; init; } = null!;

    public CharacterStatsView CharacterStatsView { get; init; } = null!;

    public AudioTrack? EquipAnimationSound { get; init; }

    public AudioTrack? EnhanceAnimationSound { get; init; }

    public Label? PowerScoreText { get; init; }

    public Dictionary<EquipmentSlotType, EquipmentSlotView> AllSlots { get; init; } = [];

    public Character3DUI? Character3Dui { get; private set; }

    public ItemContext CurrentContext { get; set; }

    /// <summary>Only the first call counts. Without a callback the slots take no taps.</summary>
    public void Initialize(Action<EquipmentSlotView>? onSlotClicked, ItemContext context)
    {
        if (isInitialized)
            return;

        (isInitialized, CurrentContext) = (true, context);
        PerformCharacterAttackButton?.OnClick += PerformAttackAnimation;
        StatsButtons.ForEach(button => button.OnClick += ToggleViewStats);
        foreach (var slot in AllSlots.Values)
        {
            if (onSlotClicked is null)
                slot.SetButtonInteractable(false);
            else
                slot.SetButtonCallback(_ => onSlotClicked(slot));
            slot.Initialize(context);
        }

        StatsPanel?.Active = false;
    }

    public void RegisterCharacter3Dui(Character3DUI presenter) => Character3Dui = presenter;

    /// <summary>
    /// Pass false while the slots are being animated, so that they aren't redrawn under the
    /// animation.
    /// </summary>
    public void Refresh(CharacterState character, bool updateEquipments)
    {
        if (updateEquipments)
        {
            foreach (var (type, slot) in AllSlots)
                slot.Refresh(character.GetEquipment(type), type, CharacterHelper.GetEquippableItemsInSlot(character, model, type).Any());
        }

        Show(character, CharacterHelper.GetAllStats(character, model));
    }

    public void Refresh(TeamMemberSummary character)
    {
        // A slot without worn gear gets null, which also clears what an earlier hero had there.
        foreach (var (type, slot) in AllSlots)
            slot.Refresh(character.Equipments.Find(worn => worn.EquipmentSlot == type)?.InventoryItem, type, canEquipItems: false);

        Show(character, character.Stats);
    }

    /// <summary>
    /// The list is built before Play is entered, so all slots have started by the time the sound
    /// does, and the task ends with the slowest. Each item's slot type must be in AllSlots, or the
    /// lookup throws.
    /// </summary>
    public Task EquippingAnimation(EquipmentInventoryItem[] items, CancellationToken token) =>
        Play(EquipAnimationSound, [.. items.Select(item => AllSlots[item.GetModelEntry(model).SlotType].EquippingAnimation(item, token))]);

    public Task EnhancingAnimation(EquipmentSlotType[] slotTypes, CancellationToken token) =>
        Play(EnhanceAnimationSound, [.. slotTypes.Select(type => AllSlots[type].EnhancingAnimation(token))]);

    public void PerformAttackAnimation() => Character3Dui?.SetCharactersAnimator(Character3DUI.AnimationType.Attack);

    public void ToggleViewStats()
    {
        showingStats = !showingStats;
        SlideStats();
    }

    // A slide that the page's leaving has cut short is finished.
    protected override void OnEnabled() => SlideStats();

    private void SlideStats()
    {
        // A slide that is still running would pull the same position towards the old target.
        StopAllRoutines();
        if (StatsPanel is not null)
            StartRoutine(Slide(StatsPanel, showingStats ? 1 : 0));
    }

    private IEnumerator Slide(UiRect panel, float target)
    {
        // An opening panel must be visible before it moves. A closing one is left as it is and is
        // switched off only after the loop.
        panel.Active |= target > 0;
        // Exact comparison works here, because the clamp returns the target itself once it is
        // within a step.
        while (currentStatsAnimationT != target)
        {
            var step = Clock.DeltaTime / StatsAnimationDuration;
            // The target is clamped to one step around the present position, which serves both
            // directions. A frame of 0.05 seconds gives a step of 0.25: from 0 towards 1 it moves
            // to 0.25, and from 0.9 the bounds are 0.65 and 1.15, so it lands on 1.
            var t = currentStatsAnimationT = Math.Clamp(target, currentStatsAnimationT - step, currentStatsAnimationT + step);
            // The right edge goes from 1 when closed to 0.55 when open.
            CharacterArea?.AnchorMax = CharacterArea.AnchorMax with { X = 1 - Narrowing * t };
            // Closed, the panel stands its own width to the right; open, its offset is 0.
            panel.AnchoredPosition = panel.AnchoredPosition with { X = panel.Size.X * (1 - t) };
            // Fully opaque from halfway on, as 2 * 0.5 is already 1.
            panel.Get<UiGroup>()?.Alpha = Math.Min(2 * t, 1);
            yield return null;
        }

        panel.Active = target > 0;
    }

    private void Show(ITeamMemberBrief character, Dictionary<StatType, int> stats)
    {
        // The power is worked out from the same stats that are listed, so the two always agree.
        PowerScoreText?.SetNumber(CharacterHelper.GetPowerScore(stats, model.StatPowers));
        CharacterStatsView.Initialize(stats);
        var looks = character.ClassType(model).GetClassAssets(character.Gender, model);
        CharacterInfoPanel.UpdateVisuals(character.Name, character.Level, looks);
    }

    private Task Play(AudioTrack? sound, Task[] animations)
    {
        audioService.Play(sound);
        return Task.WhenAll(animations);
    }
}
