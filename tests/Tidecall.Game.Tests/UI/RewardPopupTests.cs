/*
 * Shows the same reward in a popup twice and checks that it is consumed at the first closing and
 * not again at the second. The popup passes its argument on as reward data, which is how the
 * rewards service can learn what was shown. Page lies underneath, so its return to the front marks
 * the end of each closing.
 */
using Tidecall.Content;
using Tidecall.Content.UI;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.UI;

public sealed class RewardPopupTests
{
    [Fact]
    public void ClosingThePopupConsumesItsRewardOnce()
    {
        using var game = new TestGame().Start().ToTitle();
        var (screens, content) = (game.Service<ScreenManager>(), new ContentWriter());
        var rewards = game.Service<RewardsService>();
        rewards.Init(new PlayerState { Character = new CharacterState() });
        rewards.OnReady();
        var reward = new RewardData { Id = "chest", RewardContext = new(default) };
        screens.AddStatesData([content.Page("Page", Kit.Screen("Page").Add(new StandardFlowPage()))]);
        screens.AddPopupsData([content.Popup("Reward", Kit.Screen("Reward").Add(new Popup()))]);
        screens.EnqueueGoToState("Page");
        rewards.AddReward(reward, usingRewardBuffer: false);

        // While the popup is open the reward is still held in the first pass; in the second it is
        // already gone, though the popup still opens and closes normally.
        foreach (var isPending in new[] { true, false })
        {
            screens.EnqueueShowPopup("Reward", new Prize(reward), TransitionType.Default);
            game.RunUntil(() => screens.IsForegroundItem("Reward"));
            Assert.Equal(isPending, rewards.HasReward("chest"));
            game.PressBack();
            game.RunUntil(() => screens.IsForegroundItem("Page"));
            Assert.True(reward.ConsumedReward);
        }

        // A second attempt to consume would show up in the log and nowhere else in this test.
        Assert.DoesNotContain(game.Log, line => line.ToString().Contains("already consumed"));
    }

    private sealed record Prize(RewardData? Reward) : IRewardPopupData;

    private sealed class Popup : StandardFlowPopup<Prize>, IRewardPopup
    {
        /// <summary>
        /// The argument given to EnqueueShowPopup, here a Prize, comes out as the reward data.
        /// </summary>
        public IRewardPopupData RewardData => CurrentArgument;
    }
}
