using Tidecall.Game.App;
using Tidecall.Game.Battles;
using Tidecall.Game.Meta;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests;

public sealed class WiringTests
{
    [Fact]
    public void TheGameLoadsThePlayerIntoServicesThatComeAfterThoseTheyRelyOn()
    {
        using var game = new TestGame().Start();
        game.LoadUntil(() => Env.Di.TryResolve<PlayerService>()?.State is not null);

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
    public void DeviceValuesReachTheDiskInTheNextFrame()
    {
        using var host = new TestHost();
        var (storage, file) = (new PreferencesClientDataStorage(), Path.Combine(host.Options.DataFolder, Preferences.FileName));
        storage.SetInt("count", 2);
        storage.SetObject("list", new[] { 1, 2 });
        Assert.False(File.Exists(file));
        host.Frames(2);
        Assert.Contains("count", File.ReadAllText(file));
        Assert.False(storage.GetBool("count", defaultValue: true));
        Assert.Equal([1, 2], storage.GetObject<int[]>("list")!);
    }
}
