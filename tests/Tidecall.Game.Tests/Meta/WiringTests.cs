/*
 * Runs the assembled game, or just its host, to check what only shows once the parts are wired
 * together: the order of services, the rebuilding of the world after team changes, and the storing
 * of device values. The first two tests start a TestGame and resolve services from it. The last
 * needs no game and works on a bare TestHost with its data folder.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests;

public sealed class WiringTests
{
    [Fact]
    public void TheGameLoadsThePlayerIntoServicesThatComeAfterThoseTheyRelyOn()
    {
        using var game = new TestGame().Start();
        game.LoadUntil(() => Env.Di.TryResolve<PlayerService>()?.State is not null);

        // Higher priority comes first. Only the relative order of these eight is checked, so
        // another service may stand between them.
        Type[] order =
        [
            typeof(TimeEventService), typeof(InventoryService), typeof(RewardsService), typeof(MainStageService),
            typeof(EquipmentService), typeof(MechanicsAvailabilityService), typeof(BattleService), typeof(QuickBattleService),
        ];
        var services = game.Service<IReadOnlyList<IStateService>>().OrderByDescending(service => service.ExecutionPriority);
        Assert.Equal(order, services.Select(service => service.GetType()).Where(order.Contains));
        using (game.Service<CompositeBlocker>().DoLock(this))
            Assert.False(game.Service<MechanicsAvailabilityService>().BackButton.Value);
        Assert.False(game.Service<IsGameReady>()());
    }

    [Fact]
    public void TeamChangesRebuildTheSeaOneAfterTheOtherWithInputBlocked()
    {
        using var game = new TestGame().Start().ToTitle();
        var (characters, mechanics) = (game.Service<CharacterService>(), game.Service<MechanicsAvailabilityService>());
        var hero = game.Finish(characters.CreateCharacter(Gender.Male, "Bo", game.Service<Model>().CharacterClasses[0]))!;
        game.Finish(characters.SelectCharacter(hero.Id));
        game.Finish(Scenes.Add(game.Service<ScenesList>().Boating));
        game.Frames();
        var firstWorld = game.Service<WorldManager>();
        Await(firstWorld.Initialize());

        var (hub, input, rebuilds) = (game.Service<IMessageHub>(), game.Service<ScreenClickBlocker>(), 0);
        var worlds = new MessageReceiver<Message.World.EnvironmentInitialized>();
        worlds.OnMessage += _ => rebuilds += input.Locked ? 1 : 0;
        // Subscribed after the first world is initialised, so that only rebuilds count. A rebuild
        // with input unlocked adds nothing and makes the total fall short of 2.
        hub.Subscribe(worlds);
        Await(game.Service<TeamChangeService>().LeaveTeam(default));
        hub.PublishMessage(new Message.State.TeamChanged(TeamChangeData.TeamUpdate(hero, hero)));
        game.RunInRealTimeUntil(() => !mechanics.TeamChangesInProgress.Value);
        // One more second, in which a surplus rebuild or a lock that was not released would show.
        game.Run(1);

        Assert.Equal(2, rebuilds);
        Assert.False(firstWorld.Exists() || input.Locked);
        Assert.True(mechanics.Game.Value);
        Assert.Empty(game.Problems);

        void Await(Task task) => game.RunInRealTimeUntil(() => task.IsCompleted);
    }

    [Fact]
    public void DeviceValuesReachTheDiskInTheNextFrame()
    {
        using var host = new TestHost();
        var (storage, file) = (new PreferencesClientDataStorage(), Path.Combine(host.Options.DataFolder, Preferences.FileName));
        storage.SetInt("count", 2);
        storage.SetObject("list", new[] { 1, 2 });
        Assert.False(File.Exists(file));
        host.Frames(2);
        // The frames hand the values over for writing; the flush makes sure the file is complete
        // before it is read.
        Preferences.Flush();
        Assert.Contains("count", File.ReadAllText(file));
        // The stored 2 is no bool, yet the key exists, so the result is false and not the given
        // default.
        Assert.False(storage.GetBool("count", defaultValue: true));
        Assert.Equal([1, 2], storage.GetObject<int[]>("list")!);
        storage.SetObject("pair", (1, 2));
        // A stored pair cannot be read as an int, so here the default 7 comes back.
        Assert.Equal(((1, 2), 7), (storage.GetObject<(int, int)>("pair"), storage.GetObject("pair", 7)));
    }
}
