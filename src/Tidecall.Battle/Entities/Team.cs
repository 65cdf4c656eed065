/*
 * Builds one side's entities from its data, lays them out and ticks them in list order, so that an
 * earlier entity's blow counts before a later one acts.
 */
namespace Tidecall.Battle;

public sealed class Team(BattleContext battleContext)
{
    public List<Entity> Entities { get; private set; } = [];
    /// <summary>
    /// Must be set before the first tick, in which entities look here for a focus.
    /// </summary>
    public Team OpponentTeam { get; set; } = null!;
    public ITeamLayouter? TeamLayouter { get; private set; }

    public void Init(TeamData data)
    {
        Entities = [];
        foreach (var entity in data.Entities)
            Entities.Add(new Entity(battleContext, this, entity));

        // Runs only when the whole team exists.
        TeamLayouter = battleContext.JsonSettings.TryDeserialize<ITeamLayouter>(data.TeamLayouterJSON) ?? new LineLayouter();
        TeamLayouter.Layout(battleContext, this);
    }

    public void Tick(double dt)
    {
        foreach (var entity in Entities)
            entity.Tick(dt);
    }

    public Entity? GetEntityWithId(string id)
    {
        foreach (var entity in Entities)
        {
            if (entity.ID == id)
                return entity;
        }

        return null;
    }
}
