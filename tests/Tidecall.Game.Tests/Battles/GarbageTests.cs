using Tidecall.Game.Meta;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Battles;

/// <summary>The whole game with its HUD, and the lists that the window would draw.</summary>
public sealed class GarbageTests
{
    [Fact]
    public void AFightLeavesLittleGarbageAndSailingNoneUnlessAServerIsSpokenTo()
    {
        using var game = new TestGame().Start().ToSea().ClosePopups();
        var (script, world, hud) = (new BattleScript(game), new WorldDrawList(), new UiDrawList());
        var meter = new GarbageMeter(game) { Draw = Describe };

        // The first fight makes what later ones use again.
        Fight();
        var fight = Fight();
        Assert.InRange(fight.Average(frame => frame.Bytes), 0, 1000);

        var next = script.Plan(new() { Lead = 150 });
        game.ClosePopups();

        // By then the new stage has been announced, and the next battle is set up and waits.
        meter.Until(next.StartTime - 140_000);
        var sailing = meter.Until(next.StartTime - 6000);
        Assert.InRange(sailing.Count(frame => frame.HasTraffic), 1, 40);
        Assert.DoesNotContain(sailing, frame => frame is { HasTraffic: false, Bytes: > 0 });

        List<MeasuredFrame> Fight()
        {
            var battle = script.Plan(new(BattleType.Boss) { Stage = 8, Lead = 12 });
            meter.Until(battle.StartTime - 8000);
            game.ClosePopups();

            // It waits for its turn.
            game.Service<RewardsService>().AddReward(
                new RewardData { Id = battle.Id, RewardContext = new(RewardSource.QorvGift) }, usingRewardBuffer: false);
            meter.Until(battle.StartTime);
            var frames = meter.Until(battle.EndTime - 500);
            meter.Until(battle.NextBattleRequestTime - 1000);
            return frames;
        }

        void Describe()
        {
            world.Fill(RenderWorld.Current, Camera.Main!, 9 / 16f);
            hud.Collect();
        }
    }
}
