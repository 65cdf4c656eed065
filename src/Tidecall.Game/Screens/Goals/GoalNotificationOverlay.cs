/*
 * Looks up the goal that the argument names among the current goals, shows the banner of its kind,
 * fills in the texts and schedules its own closing. OnArgument keeps the data in a field, and
 * OnWaiting publishes the acknowledgement from it. A goal that can't be found closes the overlay
 * at once, but its data stays in the field and is still acknowledged by the next OnWaiting.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The banner for a goal that was just completed. The next notification waits until it has gone.</summary>
public sealed class GoalNotificationOverlay : StandardFlowOverlay
{
    [Inject] private DailyGoalsService goalsService = null!;
    [Inject] private ILocalizationService localization = null!;
    private GoalCompleteNotificationData? data;

    /// <summary>One on each banner.</summary>
    public List<Label> GoalDescriptionTexts { get; init; } = [];

    public SceneObject NormalGoalBanner { get; init; } = null!;

    public SceneObject MainGoalBanner { get; init; } = null!;

    public float AutoCloseTime { get; init; } = 2;

    public float AutoCloseTimeMain { get; init; } = 3;

    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.Never;

    public override void OnArgument(object? argument)
    {
        base.OnArgument(argument);
        data = argument as GoalCompleteNotificationData;
        // An argument of another type leaves the data null, so no ID matches and the overlay
        // closes through the branch below.
        var goal = goalsService.CurrentGoals.FirstOrDefault(goal => goal.ID == data?.GoalId);
        (NormalGoalBanner.Active, MainGoalBanner.Active) = (goal is { IsMain: false }, goal is { IsMain: true });
        if (goal is null)
        {
            HandleBackPressed();
            return;
        }

        GoalDescriptionTexts.ForEach(label => label.Text = localization.GetTranslation(goal.DescriptionTag, "count", goal.Steps));
        ScheduleAutoClose(TimeSpan.FromSeconds(goal.IsMain ? AutoCloseTimeMain : AutoCloseTime));
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        if (data is not null)
            MessageHub.PublishMessage(new Message.State.NotificationAcknowledged(data));

        // Cleared so that another OnWaiting without a new argument publishes nothing.
        data = null;
    }
}
