/*
 * Draws the state of quick battles on a button with a bar and a caption. UpdateState refreshes the
 * whole button, while OnUpdate redoes only the bar and caption, which depend on the time. Both go
 * through UpdateButtonProgress, which picks locked, ready or under way from the scheduled request,
 * the last granted battle and the current one.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Battles;

/// <summary>Its bar is empty while quick battles are locked, full when one can be bought, and fills while one is under way.</summary>
public sealed class QuickBattleButton : BattleButton
{
    private const float CatchUp = 0.3f;

    [Inject] private readonly QuickBattleService quickBattles = null!;
    private string? shownKey;

    public Image ProgressBar { get; init; } = null!;

    public Label Text { get; init; } = null!;

    protected override ValueStack<bool> Mechanic => Mechanics.QuickBattle;

    protected override AvailabilityConditionEntry UnlockCondition => Model.Settings.QuickBattleUnlockCondition;

    protected override string UnavailableKey => "BoatingScreen_Unavailable_QuickBattle";

    public override void UpdateState()
    {
        base.UpdateState();
        UpdateButtonProgress();
    }

    protected override void OnUpdate() => UpdateButtonProgress();

    private void UpdateButtonProgress()
    {
        var granted = Battles.LastQuickBattleInfo?.MetaData;
        var isScheduled = quickBattles.ScheduledQuickBattle;
        // Locked needs all four conditions, so a battle that is scheduled or granted is not shown
        // as locked.
        if (!isScheduled && granted is null && !Mechanic.Value && !IsAvailable)
        {
            ProgressBar.FillAmount = 0;
            Say("BoatingScreen_Button_QuickBattleLocked");
        }
        else if (!isScheduled && Battles.CurrentBattle is not { IsQuickBattle: true })
        {
            ProgressBar.FillAmount = 1;
            Say("BoatingScreen_Button_QuickBattle");
        }
        else
        {
            var now = Time.GetTime();
            // A scheduled time goes before the granted start. If the start or the end is unknown
            // the bar stays as it was, and only the caption changes.
            if ((quickBattles.ScheduledQuickBattleTime ?? granted?.StartDateTime) is { } start
                && (granted?.EndDateTime ?? EstimateEnd()) is { } end)
            {
                // 15 seconds into a battle of 30 gives 0.5. An end that isn't after the start
                // counts as done, which also avoids dividing by zero.
                var progress = end > start ? (float)Math.Clamp((now - start) / (end - start), 0, 1) : 1;
                var shown = ProgressBar.FillAmount;
                // A bar left full by the ready state drops to 0 first. After that each call closes
                // 0.3 of the gap: towards 0.5 it goes 0, 0.15, 0.255.
                ProgressBar.FillAmount = progress < 1 && shown >= 1 ? 0 : float.Lerp(shown, progress, CatchUp);
            }

            // With no granted battle the comparison with null is false, so the caption says
            // preparing.
            Say(now > granted?.StartDateTime ? "BoatingScreen_Button_QuickBattleFighting" : "BoatingScreen_Button_QuickBattlePreparing");
        }
    }

    /// <summary>
    /// Without a last battle the whole sum is null.
    /// </summary>
    private DateTime? EstimateEnd() =>
        Battles.LastBattle?.NextBattleRequestTime + Model.Settings.BattleRequestStartTimeDelta + Model.Settings.QuickBattleDuration;

    private void Say(string key)
    {
        // Called every frame, so it translates only when the key changes.
        if (shownKey != key)
            (shownKey, Text.Text) = (key, Localization.GetTranslation(key));
    }
}
