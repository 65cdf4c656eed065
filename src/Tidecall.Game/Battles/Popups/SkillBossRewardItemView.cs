using Tidecall.Game.Meta;
using Tidecall.Game.Screens;

namespace Tidecall.Game.Battles;

/// <summary>A skill that a boss has left behind: a new one, or the next level of a known one.</summary>
public sealed class SkillBossRewardItemView : ItemView
{
    public Label SkillLevelText { get; init; } = null!;

    public Label SkillRewardTypeText { get; init; } = null!;

    public SceneObject NewSkillLook { get; init; } = null!;

    public override bool Handles(object? argument) => argument is SkillInventoryItem;

    public override void Refresh()
    {
        if (CurrentArgument is not SkillInventoryItem skill)
            return;

        var isNew = NewSkillLook.Active = skill.Level < 2;
        SkillLevelText.Text = Localization.GetTranslation("BossFightResultPopup_Text_SkillLevel", "level", skill.Level);
        SkillRewardTypeText.Text =
            Localization.GetTranslation(isNew ? "BossFightResultPopup_Text_SkillUnlocked" : "BossFightResultPopup_Text_SkillLevelUp");
        ShowRecord(skill.GetModelEntry(Model));
    }
}
