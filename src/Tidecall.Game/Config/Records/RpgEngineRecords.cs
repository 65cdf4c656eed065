/*
 * Ties a class or an enemy to its slot, collider size, regular attack and behaviours in battle.
 * Behaviours and the player formation are carried as plain text, which these records neither parse
 * nor check, so a mistake in them shows only where the text is read.
 */
using Tidecall.Battle;

namespace Tidecall.Game.Config;

/// <summary>What the battle engine needs to know of a class or an enemy.</summary>
public sealed class RpgEngineEntityDataEntry : BaseModelItem
{
    public SlotType SlotType { get; init; }
    public float ColliderRadiusSize { get; init; }

    /// <summary>
    /// This key begins with a capital letter, unlike the other keys in the class; keep the spelling
    /// in step with the document.
    /// </summary>
    [ModelProperty("RegularAttackSkillDefinitionId")]
    public SkillDefinitionEntry RegularAttackSkillDefinition { get; init; } = null!;

    [ModelProperty(Ignore = true)]
    public string RegularAttackActionId { get; init; } = "";

    [ModelProperty("listOfFocusBehavioursIds")]
    public List<RpgEngineJsonEntry> ListOfFocusBehaviours { get; init; } = [];

    [ModelProperty("moveBehaviourId")]
    public RpgEngineJsonEntry MoveBehaviour { get; init; } = null!;
}

public sealed class RpgEngineJsonEntry : BaseModelItem
{
    public string BehaviourJson { get; init; } = "";
}

public sealed class RpgEnginePlayerLayouters : BaseModelItem
{
    public string PlayerFormation { get; init; } = "";
}
