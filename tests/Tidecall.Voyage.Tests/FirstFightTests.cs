/*
 * Sails a hero of each of three classes into a fight twice, the second time after a change of
 * crew, and checks all along both approaches that the boats keep more than Width apart.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

/// <summary>Each class has its place in a fight, and a crew that has just come aboard gets there without running through each other.</summary>
public sealed class FirstFightTests
{
    private const float Width = 2.9f;

    [Theory]
    [InlineData(ClassType.Tank1)]
    [InlineData(ClassType.Dps1)]
    [InlineData(ClassType.Support1)]
    public void Boats_keep_apart_on_their_way_into_line(ClassType hero)
    {
        using var game = new TestGame();
        using var server = new CrewServer(game);
        game.CreateHero("Marlow", hero);
        SailIntoFight(game);
        var fleet = game.Service<Player>();
        server.ChangeCrew(0);
        // The change of crew shows in the container as another Player instance, so the wait
        // compares with the one kept in fleet.
        game.RunUntil(() => Env.Di.TryResolve<Player>() is { } other && other != fleet, seconds: 30);
        game.AwaitFront(SMItem.SMPopup.TeamChangePopup);
        game.Tap("Ahoy!");
        SailIntoFight(game);
    }

    /// <summary>
    /// The distances are checked inside the condition, so boats that meet halfway fail the test
    /// even if they part again before the fight is shown.
    /// </summary>
    private static void SailIntoFight(TestGame game) => game.RunUntil(
        () =>
        {
            var boats = game.Service<Player>().ListAllBoats;
            Assert.All(boats, boat => Assert.True(boat.GetClosestDistanceToAnotherBoat() > Width));
            return game.Service<MainBattleManager>().IsFightShown;
        },
        seconds: 60, step: 1 / 30f);
}
