/*
 * Connects skills to action sequences and to the values that override them. Progression entries
 * give a class its skills by level, boss entries are set by stage, and visual entries add texts
 * and an image to a definition. The first two inherit SkillParamsModelItem, which merges their
 * overrides into one dictionary.
 */
using Tidecall.Battle;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>An action sequence of the battle engine.</summary>
public class ActionSequenceEntry : BaseModelItem
{
    public ActionSequenceData Definition { get; init; } = null!;
}

public sealed class SkillDefinitionEntry : ActionSequenceEntry;

public sealed class OverwrittenParamsData
{
    public string Bonus { get; init; } = "";
    public string Multiplier { get; init; } = "";
    public Dictionary<string, string> Extra { get; init; } = [];
}

/// <summary>Values that win over those of a skill's definition.</summary>
public abstract class SkillParamsModelItem : BaseModelItem
{
    public OverwrittenParamsData OverwrittenParams { get; init; } = new();

    /// <summary>
    /// Built on the first read from a copy of Extra plus the two named values, then kept, so a
    /// caller that alters the result alters it for later readers. Extra must not contain "Bonus" or
    /// "Multiplier": the initializer uses Add, which throws on a duplicate key. An Extra with one
    /// entry gives three, as both named values are added even when empty.
    /// </summary>
    public Dictionary<string, string> OverwrittenParamsDictionary =>
        field ??= new(OverwrittenParams.Extra) { { "Bonus", OverwrittenParams.Bonus }, { "Multiplier", OverwrittenParams.Multiplier } };
}

public sealed class SkillProgressionEntry : SkillParamsModelItem
{
    /// <summary>
    /// Not init-only: code in this assembly can assign the class after the row has been created.
    /// </summary>
    public ClassType ClassType { get; internal set; }
    public int Level { get; init; }
    public int LevelUpWeight { get; init; }

    [ModelProperty("skillId")]
    public SkillItemEntry SkillItem { get; init; } = null!;
}

public sealed class BossSkillEntry : SkillParamsModelItem
{
    [ModelProperty("definitionId")]
    public SkillDefinitionEntry SkillDefinition { get; init; } = null!;

    public int StageNumber { get; init; }
}

public sealed class BossSkillVisualEntry : BaseModelItem, IBundleEntry
{
    [ModelProperty("definitionId")]
    public SkillDefinitionEntry SkillDefinition { get; init; } = null!;

    [TextKey]
    public string Name { get; init; } = "";

    [TextKey]
    public string Description { get; init; } = "";

    public string AssetBundle { get; init; } = "";
    public string AssetName { get; init; } = "";
}
