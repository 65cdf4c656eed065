using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.World;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Battles;

/// <summary>At sea one thing happens at a time.</summary>
public sealed class SeaTurnsTests : IDisposable
{
    private readonly SeaRig sea = new();

    private BattleService Battles => sea.Game.Service<BattleService>();

    public void Dispose()
    {
        Assert.Empty(sea.Game.Problems);
        sea.Dispose();
    }

    [Fact]
    public void BetweenTwoBattlesOneCardIsToldAndTheNextBattleWaitsForIt()
    {
        AwaitFight();
        Announce();
        GainLevel();
        foreach (var card in (ReadOnlySpan<string>)[SMItem.SMPopup.LevelUpPopup, SMItem.SMPopup.RegionUnlockedPopup])
        {
            var fights = sea.Ended.Count;
            sea.Game.AwaitFront(card, seconds: 60);
            Assert.Equal(fights + 1, sea.Ended.Count);
            sea.Game.Run(8);
            Assert.Null(Battles.CurrentBattle);
            sea.Game.PressBack();
            sea.Game.RunUntil(() => Battles.CurrentBattle is not null, seconds: 12);
        }
    }

    [Theory]
    [InlineData(false, 25, 35)]
    [InlineData(true, 590, 610)]
    public void BehindACardThatIsLeftOpenFightsGoOnButABossWaitsForThePlayer(bool isBossCalled, float earliest, float latest)
    {
        AwaitFight();
        Announce();
        if (isBossCalled)
            Battles.RequestFightBoss();
        sea.Game.AwaitFront(SMItem.SMPopup.RegionUnlockedPopup, seconds: 60);

        var opened = Clock.Time;
        sea.Game.RunUntil(() => Battles.CurrentBattle is not null, seconds: 1000, step: 0.1f);
        Assert.InRange(Clock.Time - opened, earliest, latest);
        Assert.Equal(isBossCalled, Battles.CurrentBattle!.IsBossBattle);

        // From then on nobody is waited for.
        var fights = sea.Ended.Count;
        sea.Game.Run(180, step: 0.1f);
        Assert.InRange(sea.Ended.Count - fights, 5, 8);
    }

    [Fact]
    public void AServerThatSendsEachBattleBeforeTheLastHasEndedDoesNotKeepACardAwayForEver()
    {
        var early = new PlannedBattle { Lead = 9, Tamper = reply => reply.NextBattleRequestTime = reply.EndTime - 1000 };
        sea.UntilSecond(sea.PlanFirst(early), 1);
        GainLevel();
        var asked = Clock.Time;
        while (!sea.Game.IsInFront(SMItem.SMPopup.LevelUpPopup))
        {
            var next = sea.Script.Plan(early);
            sea.Game.RunUntil(
                () => sea.Game.IsInFront(SMItem.SMPopup.LevelUpPopup) || Battles.LastBattle!.MetaData.BattleId == next.Id, seconds: 60);
        }

        Assert.InRange(Clock.Time - asked, 50, 100);
        Assert.False(sea.Game.Service<MainBattleManager>().IsFightShown);
    }

    private void AwaitFight()
    {
        var started = sea.Started.Count;
        sea.Until(() => sea.Started.Count > started);
    }

    private void Announce() => sea.Game.Service<IVoyage>().AnnounceRegion();

    private void GainLevel()
    {
        var missing = sea.Game.Service<CharacterService>().GetRemainingExpNeededForLevelUp();
        sea.Game.Service<InventoryService>().AddItem(sea.Game.Service<Model>().Settings.ExperienceItem.ToInventoryItem(missing));
    }
}
