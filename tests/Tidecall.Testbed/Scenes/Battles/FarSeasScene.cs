/*
 * Carries one game through two sea changes, with a lost boss fight between them and a last boss
 * fight after. Each battle is a variation on Mobs or Boss, planned just before it is needed.
 * EnterSea follows a change of sea from transition to first fight, and LookUpBoss opens the codex
 * for the current stage, so it has to run while the fleet is still in the sea it names.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>Through both portals: each new sea with its popup, a fight, a boss and the codex.</summary>
public sealed class FarSeasScene : SeaBattleScene
{
    /// <summary>
    /// Boss copies Mobs, crew health included, and changes the type. Static initializers run in the
    /// order written, so Mobs must stay first.
    /// </summary>
    private static readonly PlannedBattle Mobs = new() { CrewHealth = 50_000 }, Boss = Mobs with { Type = BattleType.Boss };

    private MainStageService Stages => Game.Service<MainStageService>();

    protected override void Play()
    {
        Begin(Boss with { Stage = 10, CrewAttack = 400 });
        EnterSea("second", Mobs with { CrewAttack = 60 });

        // Crew health drops from 50,000 to 120 and attack to 6, so that the crew is beaten and the
        // defeat can be pictured.
        Plan(Boss with { HasIntro = true, Lead = 12, CrewHealth = 120, CrewAttack = 6 });
        At(-4.5, "second-title");
        At(Duration * 0.7, "second-boss");
        At(Duration + 0.3, "sunk");
        At(Duration + 1.5, "beaten");
        Game.AwaitFront(SMItem.SMPopup.BossFightResultPopup);
        Game.Run(0.8f);
        Picture("defeat");
        Game.ClosePopups();
        Picture("revived");
        LookUpBoss("second");

        Plan(Boss with { Stage = 20, CrewAttack = 2000 });
        EnterSea("third", Mobs with { CrewAttack = 200 });

        Plan(Boss with { HasIntro = true, Lead = 12, Stage = 29, CrewAttack = 800 });
        At(-4.5, "third-title");
        At(Duration * 0.6, "third-boss");
        Game.AwaitFront(SMItem.SMPopup.BossFightResultPopup, seconds: 120);
        Game.ClosePopups();
        LookUpBoss("third");
    }

    private void EnterSea(string name, PlannedBattle firstFight)
    {
        Step($"enter the {name} sea");
        var world = Game.Service<WorldManager>();
        Game.RunUntil(() => world.IsInRegionTransition, seconds: 150);
        // Planned while the transition is still under way, so that the first fight is ready in the
        // new sea. From here on Duration means this fight, not the boss fight just won.
        Plan(firstFight with { Lead = 20 });
        Game.AwaitFront(SMItem.SMPopup.BossFightResultPopup);
        Game.ClosePopups().Run(4.5f);
        Picture($"{name}-portal");
        Game.AwaitFront(SMItem.SMPopup.RegionUnlockedPopup);
        Game.Run(0.5f);
        Picture($"{name}-sea");
        Game.ClosePopups().Run(2);
        // Closes whatever came up during the two seconds before, so that the fight is pictured
        // from the boating page.
        Game.ClosePopups();
        // If the fight lasts 30 s, this is 12 s after its start.
        At(Duration * 0.4, $"{name}-mobs");
    }

    private void LookUpBoss(string name)
    {
        Step($"the codex of the {name} sea");
        var (stage, screens) = (Stages.CurrentStage, Game.Service<ScreenManager>());
        // The same mob may be listed more than once in a stage; the codex gets each one once.
        var (boss, mobs) = (stage.BossTemplate.Boss!, stage.BossTemplate.Mobs.Distinct().ToList());
        screens.EnqueueGoToState(
            SMItem.SMScreen.EnemyDisplayPage, new EnemyDisplayPage.Argument(stage, boss, mobs, boss), TransitionType.Default);
        Game.AwaitFront(SMItem.SMScreen.EnemyDisplayPage);
        Game.Run(0.5f);
        Picture($"{name}-codex");

        // Looked up after the page has come to the front, since both must exist by then.
        var (page, enemy) = (Scenes.Find<EnemyDisplayPage>()!, Scenes.Find<EnemyDisplayWorldElement>()!.Enemy!);
        var (facing, middle) = (enemy.Rotation, Device.Current.ScreenSize * new Vector2(0.5f, 0.62f));
        // Drags along X by an eighth of the screen's Y size: 1600 gives 200.
        Game.Drag(middle, middle + new Vector2(Device.Current.ScreenSize.Y / 8, 0));
        Check("a drag turns the enemy", Rotations.Angle(facing, enemy.Rotation) > 10);
        Game.Tap(page.PerformEnemyAttackButton);
        Game.Run(0.35f);
        Picture($"{name}-attack");
        // The codex is a page, and ClosePopups presses back just for popups. Without this press it
        // would wait for the boating page in vain and throw.
        Game.PressBack();
        Game.ClosePopups();
    }
}
