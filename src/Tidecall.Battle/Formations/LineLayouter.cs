/*
 * Declares how a team is placed, with a simple evenly spaced line, centred on x = 0, as one form.
 */
namespace Tidecall.Battle;

/// <summary>Places a team once, when the battle starts.</summary>
[RPGEngineObject]
public interface ITeamLayouter
{
    void Layout(BattleContext battleContext, Team team);
}

public sealed class LineLayouter : ITeamLayouter
{
    [ExposedObject] public double Distance { get; init; }
    [ExposedObject] public double Spread { get; init; }

    public void Layout(BattleContext battleContext, Team team)
    {
        // One gap more than entities: a spread of 12 for three gives x = -3, 0 and 3.
        var step = Spread / (team.Entities.Count + 1);
        var x = Spread * -0.5;
        foreach (var entity in team.Entities)
        {
            x += step;
            entity.Position = new Vector2d(x, Distance);
        }
    }
}
