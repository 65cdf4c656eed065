using Tidecall.Battle;

namespace Tidecall.Game.Screens;

/// <summary>Follows the player's own fighter in the simulation: which skill it charges, how far, and when it uses one.</summary>
public sealed class PlayerSkillsHighlighter(string entityId, List<PlayerSkillView> views)
    : IEntityEnergyObserver, IMessageReceiver<SkillUsedEvent>
{
    private IBattleManager? observed;
    private int maxEnergy, skillIndex;
    private bool skillHighlighted;

    public string EntityID => entityId;

    public bool HighlightingActive => observed is not null;

    /// <summary>In the simulation, a skill's id is that of its definition followed by "__" and its level.</summary>
    public static string? DefinitionOf(string skillId) =>
        skillId.IndexOf("__", StringComparison.Ordinal) is >= 0 and var end ? skillId[..end] : null;

    public void StartHighlighting(IBattleManager simulation)
    {
        if (HighlightingActive || views.TrueForAll(view => view.SkillItemEntry is null))
            return;

        (observed, skillHighlighted) = (simulation, false);
        simulation.SubscribeEntityObserver(this);
        simulation.SubscribeMessageListener<SkillUsedEvent>(this);
    }

    public void StopHighlighting()
    {
        observed?.UnsubscribeEntityObserver(this);
        observed?.UnsubscribeMessageListener<SkillUsedEvent>(this);
        (observed, skillIndex, skillHighlighted) = (null, 0, false);
        foreach (var view in views.Where(view => view.Exists()))
        {
            view.SetSkillCharge(0);
            view.EnableHighlight(false);
        }
    }

    public void OnMaxEnergyModified(int value) => maxEnergy = value;

    public void OnEnergyModified(int energy)
    {
        if (views.ElementAtOrDefault(skillIndex) is not { } view)
            return;

        view.SetSkillCharge(maxEnergy == 0 ? 0 : (float)energy / maxEnergy);
        if (skillHighlighted)
            return;

        skillHighlighted = true;
        foreach (var other in views)
            other.EnableHighlight(other == view);
    }

    public void OnSkillIndexChanged(int index)
    {
        views.ElementAtOrDefault(skillIndex)?.SetSkillCharge(0);
        skillIndex = index;
    }

    public MessageAction OnMessageReceived(SkillUsedEvent message, bool consumed)
    {
        if (message.Entity.ID == EntityID && !message.IsRegularAttack && DefinitionOf(message.Skill.ID) is { } definition)
            Flash(definition).Forget();
        return MessageAction.Ignored;
    }

    private async Task Flash(string definition)
    {
        if (views.Find(view => view.SkillItemEntry?.SkillDefinition.Id == definition) is not { } used)
            return;

        await used.UseSkillHighlight();
        skillHighlighted = false;
    }
}
