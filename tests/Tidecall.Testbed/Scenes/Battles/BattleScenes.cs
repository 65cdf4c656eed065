/*
 * Plays the real game through planned battles and takes pictures at set times around each battle's
 * start and end. Begin sails out, creates the script and plans the first battle; At and Duration
 * then refer to whichever battle was planned last. The quick battle scene plans none and follows
 * the state of the game's own controllers instead.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The whole game at sea, in a battle that the scene has planned.</summary>
public abstract class SeaBattleScene : TestScene
{
    private BattleScript script = null!;
    /// <summary>
    /// Null until the first Plan, so At and Duration can't be used before it.
    /// </summary>
    private GetCurrentBattleReply battle = null!;

    protected TestGame Game { get; private set; } = null!;

    /// <summary>
    /// Seconds from millisecond stamps: a span of 12,500 gives 12.5.
    /// </summary>
    protected double Duration => (battle.EndTime - battle.StartTime) / 1000.0;

    protected void SetSail() => Game = Use(new TestGame()).Start().ToSea().ClosePopups();

    protected void Begin(PlannedBattle plan)
    {
        // The script is built on Game, which SetSail creates.
        SetSail();
        script = new BattleScript(Game);
        Plan(plan);
    }

    /// <summary>
    /// Replaces the current battle, so later calls to At count from the new start.
    /// </summary>
    protected void Plan(PlannedBattle plan) => battle = script.Plan(plan);

    /// <summary>Plays on to so many seconds after the battle's start.</summary>
    protected void At(double seconds, string picture)
    {
        Step(picture);
        // A fixed moment on the game's clock, with negative seconds lying before the battle. Calls
        // must ascend: if the moment has passed, there is nothing left to wait for and the picture
        // comes late.
        var due = TimeUtils.UtcTimeMs(battle.StartTime).AddSeconds(seconds);
        Game.RunUntil(() => Game.Service<ITimeProvider>().GetTime() >= due, seconds: 120);
        Picture(picture);
    }
}

public sealed class BattleScene : SeaBattleScene
{
    protected override void Play()
    {
        Begin(new PlannedBattle { Stage = 4 });
        At(-3.2, "spot");
        At(-1.5, "approach");
        At(2.5, "blows");
        // Fractions of Duration keep the picture at the same stage of the fight, however long the
        // plan makes it.
        At(Duration * 0.5, "skills");
        At(Duration * 0.8, "late");
        At(Duration + 0.7, "won");
        At(Duration + 2.2, "onward");
        Check("the fleet sails on", Game.Service<Player>().CurrentState == Player.State.Sailing);
    }
}

public sealed class BossBattleScene : SeaBattleScene
{
    protected override void Play()
    {
        Begin(new PlannedBattle(BattleType.Boss) { HasIntro = true, Lead = 12, Stage = 8 });
        At(-8.9, "banner");
        At(-6.4, "rising");
        At(-4.5, "title");
        At(-1.5, "approach");
        At(4.5, "countdown");
        At(9, "frenzy");
        At(Duration + 1, "end");
        At(Duration + 4, "result");

        Step("close the result");
        // Returns once the boating page is in front, so the stage text isn't hidden by the result.
        Game.ClosePopups();
        Game.RunUntil(() => Scenes.Find<StageProgressionTextController>()!.Text.Object.Active);
        Game.Run(0.6f);
        Picture("stage");
    }
}

public sealed class QuickBattleScene : SeaBattleScene
{
    protected override void Play()
    {
        // SetSail without Begin: the battle comes from the service, not from a script.
        SetSail();
        var world = Game.Service<WorldManager>();
        var waves = Scenes.Find<QuickBattleController>()!;

        Step("buy a quick battle");
        Game.Service<QuickBattleService>().RequestQuickBattle(autoChallengeBosses: false, skipAnimation: false, autoCleanInventory: false);
        // The setup state has to be caught before the fighting state awaited further down, as the
        // pictures show one after the other.
        Game.RunUntil(() => waves.CurrentState == QuickBattleController.State.BattleSetup, seconds: 90);
        Game.Run(1.5f);
        Check("the world rushes", world.CurrentSpeed == world.QuickBattleSpeed);
        Picture("wave");

        Game.RunUntil(() => waves.CurrentState == QuickBattleController.State.QuickBattle);
        Game.Run(0.2f);
        Picture("flung");

        Step("wait for its end");
        // The return to normal speed is taken as the end; until then the rush checked above goes
        // on.
        Game.RunUntil(() => world.CurrentSpeed == world.NormalSpeed, seconds: 90);
        Check("the locks are free", !Game.Service<QuickBattleService>().ScheduledQuickBattle);
    }
}
