/*
 * Checks a button against the services of a started TestGame: a red dot fed by senders and a lock
 * fed by a mechanic's availability. The constructor waits for the services and the model and then
 * builds one button. Each test sets that button up before Show injects it and puts it on a canvas,
 * then changes the service's state and reads the button.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Scripted;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Game.Tests.UI;

/// <summary>Buttons that lean on the services of a running game.</summary>
public sealed class GameButtonTests : IDisposable
{
    private readonly TestGame game = new TestGame().Start();
    private readonly UiRect screen = Screen("Buttons");
    private readonly UberUiComponent button;

    public GameButtonTests()
    {
        // The first half keeps the model from being asked for before the game has its services.
        game.LoadUntil(() => Env.Di.TryResolve<SystemUtilsService>() != null && game.Service<Model>().IsReady);
        button = screen.Porthole("icon-goals", Around(540, 960, 136));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void ARedDotAddsUpItsCategoriesAndHasNoFigureForOne()
    {
        var dot = button.WithRedDot(RedDotCategory.Goal_Weekly, RedDotCategory.Goal_Monthly).RedDot!.RedDot;
        var (weekly, monthly) = (new Sender(), new Sender());
        game.Service<RedDotService>().RegisterSender(weekly, RedDotCategory.Goal_Weekly);
        game.Service<RedDotService>().RegisterSender(monthly, RedDotCategory.Goal_Monthly);
        Show();
        Assert.False(dot.Content.Active);

        weekly.Report(1);
        // A sum of 1 + 0 shows the dot with an empty text; 1 + 1 below is the first to show a
        // figure.
        Assert.Equal((true, ""), (dot.Content.Active, dot.Counter!.Text));
        monthly.Report(1);
        Assert.Equal("2", dot.Counter.Text);
    }

    [Fact]
    public void ALockedButtonFollowsItsMechanicAndNamesItsCondition()
    {
        // The mechanic and its condition are given by member name, so both must match real
        // members.
        button.UnlockedBy(nameof(MechanicsAvailabilityService.Skills), nameof(Settings.SkillsUnlockCondition), "key");
        var skills = game.Service<MechanicsAvailabilityService>().Skills;
        skills.SetValue(false, 100);
        Show();

        var tooltip = Assert.IsType<AvailabilityConditionTooltipData>(button.Activity.GetInactivityTooltip());
        Assert.Same(game.Service<Model>().Settings.SkillsUnlockCondition, tooltip.AvailabilityCondition);
        Assert.False(button.Activity.Active);
        // Written at the same priority, 100, this replaces the false from above, and the button
        // follows without a frame in between.
        skills.SetValue(true, 100);
        Assert.True(button.Activity.Active);
    }

    private void Show()
    {
        Env.Di.InjectTree(screen);
        game.Add(new UiRect { new Canvas(), screen });
        game.Frames();
    }

    private sealed class Sender : IRedDotSender
    {
        private int count;

        public event Action? OnRedDotNotificationUpdateOccurred;

        public int GetNumberOfRedDotNotifications(RedDotCategory category) => count;

        /// <summary>
        /// The count is stored before the event is raised, so a listener that asks during the event
        /// gets the new number.
        /// </summary>
        public void Report(int waiting)
        {
            count = waiting;
            OnRedDotNotificationUpdateOccurred?.Invoke();
        }
    }
}
