/*
 * Checks where fighters stand, how they move and whom they strike. Formations are read after
 * Run(0), before anything has moved, and movement is read as a position after a set number of
 * ticks. Focus and reach are judged by damage, because a blow names its target and shows that the
 * attacker got close enough. Layouts and behaviours are JSON texts put into the arena's data
 * before its first Run.
 */
using System.Globalization;
using static Tidecall.Battle.Tests.Arena;

namespace Tidecall.Battle.Tests;

public sealed class PlacementTests
{
    /// <summary>A member of the team is written as its archetype's and its slot's first letter.</summary>
    [Theory]
    [InlineData("'type':'LineLayouter','spread':8,'distance':1", "DM DM DM", "-2,1 0,1 2,1")]
    [InlineData("'type':'GridLayouter','gridDefinition':[['P0','','P1'],['P2','P3','P4']]", "DM DM DM DM DM DM",
        "-7,17 7,17 -7,7 0,12 7,7 0,0")]
    [InlineData("'type':'GridLayouter','gridDefinition':[['P0',''],[]]", "DM", "-3.5,17")]
    [InlineData("'type':'EnemyLayouter'", "DR DM DR", "-5,1.5 -5,4.5 0,1.5")]
    [InlineData("'type':'EnemyLayouter'", "DM DM DM", "-5,3 0,3 5,3")]
    [InlineData("'type':'PlayerLayouter'", "TM DR DM SR", "0,-3 0,-7 -6,-3 6,-9")]
    [InlineData("'type':'PlayerLayouter'", "DM DM DM DM DB DM", "-1,-6 -6,-6 6,-6 1,-6 -12,-6 12,-6")]
    public void FormationsPlaceTheTeam(string layouter, string team, string expected)
    {
        var arena = new Arena();
        arena.Data.SharedActionsData[Entity.FrenzyBuildupAction] = new ActionSequenceData();
        arena.Data.PlayerTeamData.TeamLayouterJSON = Json($"{{{layouter}}}");
        foreach (var (index, member) in team.Split(' ').Index())
        {
            var entity = arena.Add($"P{index}", 1);
            // Picks the first value, in numeric order, whose name starts with the letter, so a new
            // value with the same initial could change what a row means.
            entity.Archetype = Enum.GetValues<ClassArchetype>().First(archetype => archetype.ToString()[0] == member[0]);
            entity.SlotType = Enum.GetValues<SlotType>().First(slot => slot.ToString()[0] == member[1]);
        }

        // In the first row three members cut a spread of 8 into four parts of 2, which gives -2, 0
        // and 2. A member that the grid does not name, such as P5 in the second row, lands on 0,0.
        var places = arena.Run(0).Data.PlayerTeamData.Entities.Select(entity => arena.Engine.GetEntityPosition(entity.ID));

        // Adding 0.0 turns a negative zero into 0, which would otherwise be printed as -0.
        Assert.Equal(expected, string.Join(' ', places.Select(at => string.Create(CultureInfo.InvariantCulture, $"{at.X + 0.0},{at.Y}"))));
    }

    /// <summary>
    /// The way is what P1 covers along Y from its start at -6, with the enemy 10 away at 4, and the
    /// rows count the ticks after the first. MeleeMove with a speed of 2.125 gathers pace: 8.5 / 8
    /// after one second, but four times as much after two. It ends 1.5 short of the enemy,
    /// RangedMove 8 short and BoidsMove 4 short.
    /// </summary>
    [Theory]
    [InlineData("'type':'MeleeMove','speed':2.125", 30, 8.5 / 8)]
    [InlineData("'type':'MeleeMove','speed':2.125", 60, 8.5 / 2)]
    [InlineData("'type':'MeleeMove'", 128, 8.5)]
    [InlineData("'type':'RangedMove'", 200, 2)]
    [InlineData("'type':'BoidsMove'", 1, 5.0 / 30)]
    [InlineData("'type':'BoidsMove'", 600, 6)]
    [InlineData("'type':'StaticMove'", 60, 0)]
    public void FightersCloseIn(string move, int ticks, double way)
    {
        var arena = Duel();
        // Only the layout text is taken from the new line; the member that Duel added stays in the
        // team.
        arena.Data.EnemyTeamData.TeamLayouterJSON = Line(0, 4).TeamLayouterJSON;
        arena.Data.PlayerTeamData.Entities[0].MoveBehaviourJSON = Json($"{{{move}}}");

        Assert.Equal(way - 6, arena.Run(1 + ticks).Engine.GetEntityPosition("P1").Y, 1e-9);
    }

    // Rounding stops the first a last digit short of its range, and leaves the second no way to go in no time.
    [Theory]
    [InlineData("'type':'RangedMove','attackDistance':6", -3, 5, 0.6, 0.6)]
    [InlineData("'type':'RangedMove','attackDistance':7.3", -3.58, 17.94, 1.24, 2.13)]
    [InlineData("'type':'BoidsMove','chaseBrakingDistance':0", -3, 5, 0.6, 0.6)]
    [InlineData("'type':'BoidsMove','avoidanceDistance':0", -3, 5, 0.6, 0.6)]
    public void WhoeverHasClosedInStrikesBesideANeighbour(string move, double start, double goal, double size, double goalSize)
    {
        var arena = Duel(Hit(1));
        arena.Add("P2", 1);
        var (player, enemy) = (arena.Data.PlayerTeamData, arena.Data.EnemyTeamData);
        // A spread of 1 sets P1 and P2 a third apart, on either side of the enemy's X. The
        // invariant culture keeps the point in numbers such as -3.58, where a decimal comma would
        // break the JSON.
        player.TeamLayouterJSON = Json(string.Create(CultureInfo.InvariantCulture, $"{{'type':'LineLayouter','spread':1,'distance':{start}}}"));
        enemy.TeamLayouterJSON = Json(string.Create(CultureInfo.InvariantCulture, $"{{'type':'LineLayouter','spread':0,'distance':{goal}}}"));
        (player.Entities[0].MoveBehaviourJSON, player.Entities[0].Size, enemy.Entities[0].Size) = (Json($"{{{move}}}"), size, goalSize);

        // P2 and E1 have the idle skill, which has no actions, so any blow is P1's. The 600 ticks
        // give it 20 seconds to get there.
        Assert.NotEmpty(arena.Run(600).Damage);
    }

    [Fact]
    public void NeighboursPushEachOtherAwayUnlessTheyShareAPoint()
    {
        var arena = new Arena();
        // A spread of 3 sets the two players 1 apart, while a spread of 0 puts both enemies on the
        // same point.
        arena.Data.PlayerTeamData = Line(3, 0);
        arena.Data.EnemyTeamData = Line(0, 50);
        foreach (var id in (string[])["P1", "P2", "E1", "E2"])
            arena.Add(id, 1).MoveBehaviourJSON = Json("{'type':'BoidsMove'}");

        arena.Run(1);

        // One tick pushes P1 from -0.5 outwards by 1/30. E1 stays, as a neighbour at distance zero
        // gives no direction to move away in.
        Assert.Equal(new Vector2d(-0.5 - 1.0 / 30, 0), arena.Engine.GetEntityPosition("P1"));
        Assert.Equal(new Vector2d(0, 50), arena.Engine.GetEntityPosition("E1"));
    }

    /// <summary>
    /// E1 and E3 are tanks, and E2 stands nearest. FocusOnArchetype leaves both tanks and the next
    /// strategy settles on E1; alone it leads to no blow, hence the null. With MeleeMove, E2 is
    /// struck first because it stands in the way.
    /// </summary>
    [Theory]
    [InlineData("FocusOnClosest", "StaticMove", "E2")]
    [InlineData("FocusOnSlotType FocusOnClosest", "StaticMove", "E2")]
    [InlineData("FocusOnArchetype FocusOnClosest", "StaticMove", "E1")]
    [InlineData("FocusOnArchetype FocusOnClosest", "MeleeMove", "E2")]
    [InlineData("FocusOnArchetype FocusOnAttackingMe", "StaticMove", "E1")]
    [InlineData("FocusOnArchetype", "StaticMove", null)]
    public void StrategiesAndWhoStandsInTheWayDecideTheFocus(string strategies, string move, string? expected)
    {
        var arena = Duel(Hit(1));
        var player = arena.Data.PlayerTeamData.Entities[0];
        player.ListFocusBehaviours = [.. strategies.Split(' ').Select(type => Json($"{{'type':'{type}'}}"))];
        player.MoveBehaviourJSON = Json($"{{'type':'{move}'}}");
        arena.Data.EnemyTeamData.TeamLayouterJSON = Json("{'type':'GridLayouter','gridDefinition':[['E3'],['E1'],['E2']]}");
        // The left side is found before Add runs, so Entities[0] is E1, and E3 then becomes
        // Entities[1].
        arena.Data.EnemyTeamData.Entities[0].Archetype = arena.Add("E3", 9).Archetype = ClassArchetype.Tank;
        // E3 gets no focus, so of the two tanks only E1 can be attacking P1.
        arena.Data.EnemyTeamData.Entities[1].ListFocusBehaviours = [];
        arena.Add("E2", 9);
        arena.Add("P2", 9);

        Assert.Equal(expected, arena.Run(200).All<DamageDealtEvent>().FirstOrDefault()?.DefenderID);
    }
}
