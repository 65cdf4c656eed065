/*
 * Follows the voyage through whole game sessions: a new hero's first sailing, changes of sea
 * during battles and team changes, and the last lighthouse. The tests drive the services of a
 * running game, or a SeaRig that plays battles against a server, and step time until a state is
 * reached. Conditions are waited for instead of fixed times wherever loading or a fight decides
 * how long something takes.
 */
using Tidecall.Content.Tables;
using Tidecall.Content.World;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.Tests.Battles;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.World;

public sealed class VoyageTests
{
    [Fact]
    public void InASessionTheTeamSailsOnItsBundledModelsAndFollowsThePlotToTheNextSea()
    {
        using var game = new TestGame().Start().ToTitle();
        var newcomer = game.Service<NewCharacterService>();
        newcomer.SetName("Marina");
        // Class and gender together choose the model: Dps1 and Female must lead to
        // hero_harpooner_female below.
        newcomer.SetClass(ClassType.Dps1.GetClass(game.Service<Model>()));
        newcomer.SetGender(Gender.Female);
        game.Finish(game.Service<StartupFlow>().InitializeNewCharacter());

        game.Finish(Scenes.Add(game.Service<ScenesList>().Boating));
        var world = game.Service<WorldManager>();
        // Only started here. The run that follows goes on until the world is ready and each boat
        // has its animator and ride, because the models may arrive after the world itself.
        world.Initialize().Forget();
        game.RunInRealTimeUntil(
            () => world.IsInitialized && world.Player.ListAllBoats.All(boat => boat is { Animator: not null, RideRoot: not null }));
        Assert.Equal("hero_harpooner_female", world.Player.BoatPlayer.CharacterRoot!.Name);
        Assert.Equal(SeaLook.LullabyBay.Air.Haze, RenderWorld.Current.Atmosphere!.Haze);

        // The stage after the last one of the first sea belongs to the next sea, so this call must
        // begin the region change at once.
        game.Service<MainStageService>().MoveToStage(Sea.All[0].LastStage + 1, NumberingType.Positive);
        Assert.True(world.IsInRegionTransition);
        game.RunUntil(() => world.IsCurrentRegionEnvironmentLoaded, seconds: 60);

        Assert.Equal(SeaLook.ParasolAtolls.Air.Haze, RenderWorld.Current.Atmosphere!.Haze);
        // The new sea has just been loaded, and the white screen must still hide the swap almost
        // fully.
        Assert.InRange(Scenes.Find<TintScreenHandler>()!.TargetImage.Alpha, 0.9f, 1);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void ThePortalWaitsForTheBattleThatTheServerIsAskedFor()
    {
        using var sea = new SeaRig(overSocket: true);
        var (game, server) = (sea.Game, sea.Socket!.Server);
        // Keeps the request unanswered, so that the region change falls between asking for a
        // battle and getting it.
        server.Hold<GetCurrentBattleRequest>();
        sea.Until(() => game.Service<BattleService>().IsAsking);
        game.Service<MainStageService>().MoveToStage(Sea.All[0].LastStage + 1, NumberingType.Positive);
        game.Run(8);
        // Single also proves that only one request was held. Its answer brings a fight, which must
        // be shown and over before the portal appears.
        server.Otherwise(server.Held.OfType<GetCurrentBattleRequest>().Single());
        sea.Until(() => game.Service<MainBattleManager>().IsFightShown);
        Assert.False(game.Service<PortalController>().Portal.Active);
        sea.Until(() => game.Service<PortalController>().Portal.Active, seconds: 40);
        Assert.False(game.Service<MainBattleManager>().IsFightShown);
    }

    [Theory]
    [InlineData("waiting for the fight's end")]
    [InlineData("sailing to the portal")]
    [InlineData("behind the white screen")]
    [InlineData("in the new sea")]
    public void ATeamThatChangesDuringARegionChangeSailsOnInTheNewSeaAndFightsThere(string moment)
    {
        using var sea = new SeaRig();
        var (game, tint) = (sea.Game, Scenes.Find<TintScreenHandler>(includeInactive: true)!.TargetImage);
        // A won boss fight on the sea's last stage is what sends the team to the next sea.
        var battle = sea.PlanFirst(new(BattleType.Boss) { Stage = Sea.All[0].LastStage, CrewAttack = 400 });
        var (old, coins) = (sea.World, sea.Coins);
        // The transition flag is needed in each case. For the fight's end it is enough by itself,
        // so that case falls to the last arm.
        sea.Until(() => old.IsInRegionTransition && moment switch
        {
            "sailing to the portal" => game.Service<PortalController>().Portal.Active,
            "behind the white screen" => tint is { Object.Active: true, Alpha: 1 },
            "in the new sea" => old.IsCurrentRegionEnvironmentLoaded,
            _ => true,
        });

        // The change trades one crew mate for another and leaves the player in place, so it takes
        // at least two mates.
        var mates = game.Service<TeamService>().TeamCharacters.Where(member => !member.IsPlayerCharacter).ToList();
        game.Service<IMessageHub>().PublishMessage(new Message.State.TeamChanged(TeamChangeData.TeamUpdate(mates[0], mates[1])));
        // A team change replaces the world. The old one must be gone and the change finished
        // before the popup can be answered, and from here on sea.World must be read anew.
        sea.Until(() => old.IsDestroyed && !game.Service<MechanicsAvailabilityService>().TeamChangesInProgress.Value);
        game.AwaitFront(SMItem.SMPopup.TeamChangePopup);
        game.Tap("Ahoy!");
        // Waits for a different battle, on the stage after the boss, to end. This shows that
        // fights go on in the new sea.
        sea.Until(() => sea.Ended[^1].Battle.BattleId != battle.Id && sea.Ended[^1].Battle.StageId == battle.NextStageId);

        Assert.False(tint.Object.Active, "The screen stays white.");
        Assert.Equal((Sea.All[0].LastStage + 1, SeaLook.ParasolAtolls.Air.Haze), (sea.Stage, RenderWorld.Current.Atmosphere!.Haze));
        Assert.Equal((false, true, 1), (sea.World.IsInRegionTransition, sea.Ended[^1].Agrees, Scenes.FindAll<Sky>().Count));
        // At least one full reward and less than two: the boss fight is paid once, however the
        // region change was interrupted.
        Assert.InRange(sea.Coins - coins, BattleScript.Coins, 2 * BattleScript.Coins - 1);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void TheLastLighthouseShinesOnceItsBossHasFallenForTheHeroWhoBeatHim()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        var (world, last) = (game.Service<WorldManager>(), game.Service<Model>().StagesSorted[^1]);
        game.JumpToStage(last.StageNumber);
        var lighthouses = world.TileContainer.GetAllBelow<Lighthouse>();
        Assert.NotEmpty(lighthouses);

        var voyage = game.Service<Voyage>();
        // A win without the boss and a defeat by the boss must leave the light off. Even in the
        // third case it stays dark until BattleEndTime, so that the result does not show before
        // the fight is over.
        foreach (var (isWithBoss, isWon) in new[] { (false, true), (true, false), (true, true) })
        {
            var facts = new BattleMetaData { StageId = last.Id, IsWithBoss = isWithBoss, IsWon = isWon };
            var battle = new StartBattleInfo { MetaData = facts, Data = new() };
            voyage.OnMessageReceived(new Message.Battle.BattleInfoReceived(battle), consumed: false);
            AssertShining(false);
            voyage.OnMessageReceived(new Message.Battle.BattleEndTime(battle), consumed: false);
            AssertShining(isWithBoss && isWon);
        }

        // Who quits during the fight hears only of its beginning.
        var won = new BattleMetaData { StageId = last.Id, IsWithBoss = true, IsWon = true };
        // The victory belongs to a hero: under another id, Initialize must find the lighthouses
        // dark again.
        game.Hero.Id = "another";
        voyage.Initialize();
        AssertShining(false);
        voyage.OnMessageReceived(new Message.Battle.BattleInfoReceived(new() { MetaData = won, Data = new() }), consumed: false);
        // No BattleEndTime was sent for this hero, so the win must have been noted when the battle
        // info came in. Initialize then lights the lamps, as it would for somebody who returns.
        voyage.Initialize();
        AssertShining(true);

        void AssertShining(bool expected)
        {
            // The frames let the lighthouses take up the new state before it is read.
            game.Frames();
            Assert.All(lighthouses, lighthouse => Assert.Equal(expected, lighthouse.Light.Active));
        }
    }
}
