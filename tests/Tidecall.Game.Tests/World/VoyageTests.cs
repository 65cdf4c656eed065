using Tidecall.Content.Tables;
using Tidecall.Content.World;
using Tidecall.Game.App;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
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
        newcomer.SetClass(ClassType.Dps1.GetClass(game.Service<Model>()));
        newcomer.SetGender(Gender.Female);
        game.Finish(game.Service<StartupFlow>().InitializeNewCharacter());

        game.Finish(Scenes.Add(game.Service<ScenesList>().Boating));
        var world = game.Service<WorldManager>();
        world.Initialize().Forget();
        game.RunInRealTimeUntil(
            () => world.IsInitialized && world.Player.ListAllBoats.All(boat => boat is { Animator: not null, RideRoot: not null }));
        Assert.Equal("hero_harpooner_female", world.Player.BoatPlayer.CharacterRoot!.Name);
        Assert.Equal(SeaLook.LullabyBay.Air.Haze, RenderWorld.Current.Atmosphere!.Haze);

        game.Service<MainStageService>().MoveToStage(Sea.StageCount + 1, NumberingType.Positive);
        Assert.True(world.IsInRegionTransition);
        game.RunUntil(() => world.IsCurrentRegionEnvironmentLoaded, seconds: 60);

        Assert.Equal(SeaLook.ParasolAtolls.Air.Haze, RenderWorld.Current.Atmosphere!.Haze);
        Assert.InRange(Scenes.Find<TintScreenHandler>()!.TargetImage.Alpha, 0.9f, 1);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void TheLastLighthouseShinesOnceItsBossHasFallenAndTheHeroRemembersIt()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        var (world, last) = (game.Service<WorldManager>(), game.Service<Model>().StagesSorted[^1]);
        game.Service<MainStageService>().MoveToStage(last);
        game.RunUntil(() => world.IsCurrentRegionEnvironmentLoaded, seconds: 60);
        var lighthouses = world.TileContainer.GetAllBelow<Lighthouse>();
        Assert.NotEmpty(lighthouses);

        foreach (var (isWithBoss, isWon) in new[] { (false, true), (true, false), (true, true) })
        {
            var battle = new BattleMetaData { StageId = last.Id, IsWithBoss = isWithBoss, IsWon = isWon };
            game.Service<Voyage>().OnMessageReceived(new(new StartBattleInfo { MetaData = battle, Data = new() }), consumed: false);
            game.Frames();
            Assert.All(lighthouses, lighthouse => Assert.Equal(isWithBoss && isWon, lighthouse.Light.Active));
        }

        game.Service<Voyage>().Initialize();
        Assert.Equal(last.StageNumber, game.Service<IVoyage>().StagesBeaten);
    }
}
