using Tidecall.Game.Config;
using Tidecall.Game.Screens;

namespace Tidecall.Game.Battles;

/// <summary>A boss's name and skills, shown while it rises. Its animation hides it again.</summary>
public sealed class BossIntroTitle : Component
{
    public Animator Animator { get; init; } = null!;
    public Label BossNameLabel { get; init; } = null!;
    public List<SkillInformationItem> SkillObjects { get; init; } = [];

    public void Show(MobEntry boss, IReadOnlyList<BossSkillEntry> skills)
    {
        BossNameLabel.Text = boss.Name;
        Object.Active = true;
        foreach (var (index, slot) in SkillObjects.Index())
        {
            slot.Object.Active = index < skills.Count;
            if (slot.Object.Active)
                slot.Setup(skills[index], showTooltipOnClick: false, showSkillName: false);
        }

        Animator.SetTrigger("Show");
        Animator.SetInteger("SkillNumber", skills.Count);
    }

    public void HideFinishedAnimationCallback() => Object.Active = false;
}
