/*
 * Shows a goal's text, progress and reward, and turns a tap on its button into a claim or a jump.
 * Setup stores the goal and the callbacks and then calls Refresh, which derives the status from
 * the goal; UpdateStatus switches the objects that belong to it. HandleClick decides by the goal
 * itself, not by the status shown.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>One goal. Its button claims it once it is done, and until then leads to where it can be done.</summary>
public sealed class GoalView : Component
{
    [Inject] private ILocalizationService localization = null!;
    [Inject] private DailyGoalsService goalsService = null!;
    private Action<GoalView>? onClaim;
    private Action? link;
    /// <summary>
    /// The goal is kept with its request, so a view that is set up for another goal meanwhile isn't
    /// blocked by the old request.
    /// </summary>
    private (Goal Goal, Task Request)? lastClaim;

    public enum Status { Normal, CanClaim, Claimed }

    public GoalRewardItemView? RewardItem { get; init; }

    public Label DescriptionText { get; init; } = null!;

    public Label ProgressText { get; init; } = null!;

    /// <summary>The fills of the bar: each status may show another.</summary>
    public List<Image> ProgressBars { get; init; } = [];

    public UberUiComponent Button { get; init; } = null!;

    public TimelinePlayer ClaimingEffect { get; init; } = null!;

    public SceneObject VfxTransform { get; init; } = null!;

    public List<SceneObject> ObjectsStatusNormal { get; init; } = [];

    public List<SceneObject> ObjectsStatusClaim { get; init; } = [];

    public List<SceneObject> ObjectsStatusClaimed { get; init; } = [];

    /// <summary>Shown for an unfinished goal that has a link.</summary>
    public List<SceneObject> ObjectsButtonNormal { get; init; } = [];

    public Goal CurrentGoal { get; private set; } = null!;

    public Status CurrentStatus { get; private set; }

    public bool CanLink => link is not null;

    public Vector3 ClaimingVfxPosition => VfxTransform.Position;

    private bool IsClaiming => lastClaim is ({ } goal, { IsCompleted: false }) && goal == CurrentGoal;

    public void Setup(Goal goal, Action<GoalView> onClaim, Action? link)
    {
        (CurrentGoal, this.onClaim, this.link) = (goal, onClaim, link);
        RewardItem?.Setup(goal);
        DescriptionText.Text = localization.GetTranslation(goal.DescriptionTag, "count", goal.Steps);
        // Comes last because UpdateStatus reads the link, through CanLink, to choose the objects.
        Refresh();
    }

    public void Refresh()
    {
        var goal = CurrentGoal;
        ProgressText.Text = $"{goal.Progress}/{goal.Steps}";
        // The cast comes before the division: 3 of 4 steps fill 0.75, where whole numbers would
        // give 0. A goal without steps shows a full bar instead of dividing by zero.
        ProgressBars.ForEach(bar => bar.FillAmount = goal.Steps == 0 ? 1 : (float)goal.Progress / goal.Steps);
        ClaimingEffect.Stop();
        // Claimed is tested first, so it wins for a goal that is completed as well.
        UpdateStatus(goal.Claimed ? Status.Claimed : goal.Completed ? Status.CanClaim : Status.Normal);
    }

    /// <summary>
    /// Changes only what is shown. The goal stays as it is, and the next Refresh derives the status
    /// from it again.
    /// </summary>
    public void UpdateStatus(Status status)
    {
        CurrentStatus = status;
        List<SceneObject> shown = status switch
        {
            Status.CanClaim => ObjectsStatusClaim,
            Status.Claimed => ObjectsStatusClaimed,
            _ => CanLink ? [.. ObjectsStatusNormal, .. ObjectsButtonNormal] : ObjectsStatusNormal,
        };
        // Each object is set by whether it is in the chosen list, so one that stands in several
        // lists stays on if any chosen list has it.
        foreach (var item in ObjectsStatusNormal.Concat(ObjectsStatusClaim).Concat(ObjectsStatusClaimed).Concat(ObjectsButtonNormal))
            item.Active = shown.Contains(item);
    }

    public void DoLink() => link?.Invoke();

    protected override void OnCreated() => Button.OnClick += HandleClick;

    private void HandleClick()
    {
        if (CurrentGoal.Claimed || goalsService.IsAnimationLocked || IsClaiming)
            return;

        if (!CurrentGoal.Completed)
        {
            DoLink();
            return;
        }

        // Runs before the claim is requested, so the receiver still finds the view as it was when
        // tapped.
        onClaim?.Invoke(this);
        lastClaim = (CurrentGoal, goalsService.ClaimGoal(CurrentGoal));
        lastClaim.Value.Request.Forget();
    }
}
