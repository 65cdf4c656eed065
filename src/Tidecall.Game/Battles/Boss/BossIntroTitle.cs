/*
 * Fills the boss title with name, stage, level and skills, then lets the animator bring it in.
 * While the object is enabled, late updates tie the page's buttons to the title's own opacity. The
 * animation's closing callback switches the object off, and being disabled gives the buttons back
 * in full.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Screens;

namespace Tidecall.Game.Battles;

/// <summary>A boss's name and skills, shown while it rises. Its animation hides it again.</summary>
public sealed class BossIntroTitle : Component
{
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly Model model = null!;

    public Animator Animator { get; init; } = null!;
    public Label BossNameLabel { get; init; } = null!;
    public Label StageLabel { get; init; } = null!;
    public List<SkillInformationItem> SkillObjects { get; init; } = [];

    /// <summary>The page's buttons, which fade out as far as the title fades in.</summary>
    public UiGroup Hud { get; init; } = null!;

    public void Show(MobEntry boss, IReadOnlyList<BossSkillEntry> skills, int stageNumber)
    {
        var level = DataConstructorHelper.GetEnemyStatsEntry(model, boss, withBoss: true, stageNumber).Level;
        BossNameLabel.Text = boss.Name;
        StageLabel.Text = localization.GetTranslation("BossIntroTitle_Text_Stage", "stage", stageNumber, "level", level);
        Object.Active = true;
        foreach (var (index, slot) in SkillObjects.Index())
        {
            // With 2 skills and 4 slots, slots 0 and 1 are filled and the other two switched off;
            // skills beyond the last slot get no item.
            slot.Object.Active = index < skills.Count;
            if (slot.Object.Active)
                slot.Setup(skills[index], showTooltipOnClick: false, showSkillName: true);
        }

        Animator.SetTrigger("Show");
        Animator.SetInteger("SkillNumber", skills.Count);
    }

    public void HideFinishedAnimationCallback() => Object.Active = false;

    protected override void OnLateUpdate() => Hud.Alpha = 1 - Object.Require<UiGroup>().Alpha;

    /// <summary>
    /// Without this the buttons would stay as faint as the last late update left them.
    /// </summary>
    protected override void OnDisabled() => Hud.Alpha = 1;
}
