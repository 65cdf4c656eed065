/*
 * Gives a player three heroes, looks at two of them and then asks for a fourth. The last two steps
 * turn on the number of free slots, which is 1 at first and is set to 0 before "New hero" is
 * tapped again.
 */
using Tidecall.Game.Meta;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>A returning player's road: three heroes, the portal, and the panel for a new one.</summary>
public sealed class SelectionScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().ToTitle();
        // The heroes are given at the title, before ToSelection opens the screen that shows them.
        game.GiveHero("Odelia", ClassType.Dps2, Gender.Female);
        game.GiveHero("Finn", ClassType.Dps1, Gender.Male);
        game.GiveHero("Marigold", ClassType.Support2, Gender.Female);
        var player = game.Service<PlayerState>();
        player.FreeUnlockedCharacterSlotsCount = 1;

        Step("the first hero");
        game.ToSelection().Run(2.5f);
        Picture("first");

        Step("another hero");
        game.Tap("Marigold");
        // After 0.2 seconds the change of heroes is still under way; the 2.5 seconds after that
        // let it finish.
        game.Run(0.2f);
        Picture("swallowed");
        game.Run(2.5f);
        Picture("another");

        Step("the panel for a new hero");
        game.Tap(game.Selection.AddSlotsPanel);
        game.Run(0.5f);
        game.Tap("New hero");
        game.Run(0.3f);
        Picture("add");

        Step("no free place");
        player.FreeUnlockedCharacterSlotsCount = 0;
        game.Tap("New hero");
        game.Tap("Create");
        game.Run(0.5f);
        Check("it says why", game.Shows("No free place yet"));
        Picture("locked");
    }
}
