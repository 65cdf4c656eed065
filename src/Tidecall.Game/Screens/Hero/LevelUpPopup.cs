/*
 * Presents a level change from a Message.State.CharacterLevelChanged. OnArgument hands the message
 * to Show, which fills the texts and stat lines and starts the effect and sound, while
 * ContentLoadingTask loads the hero's model and plans its cheer. OnForeground schedules the
 * automatic close, and OnWaiting stops the cheer and the effect and resets the model. Level and
 * gains come from the message, but the totals are worked out anew from the active hero.
 */
using Tidecall.Battle;
using Tidecall.Game.Audio;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The hero cheers over the new level and what it has brought. It closes by itself.</summary>
public sealed class LevelUpPopup : StandardFlowPopup<Message.State.CharacterLevelChanged>
{
    private static readonly TimeSpan IdleDuration = TimeSpan.FromSeconds(1);

    private readonly LatestCall cheer = new();
    [Inject] private CharacterService characterService = null!;
    [Inject] private ILocalizationService localizationService = null!;
    [Inject] private AudioService audioService = null!;
    [Inject] private Logger logger = null!;

    public Label LevelText { get; init; } = null!;

    public Character3DUI Character3DUI { get; init; } = null!;

    public Dictionary<StatType, LevelUpStatView> AllStatViews { get; init; } = [];

    public Label PowerText { get; init; } = null!;

    public Label PowerIncreaseText { get; init; } = null!;

    public TimelinePlayer VfxPlayable { get; init; } = null!;

    public AudioTrack? Sound { get; init; }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        if (CurrentArgument is not null)
            Show(CurrentArgument);
        else if (goingForward)
            logger.LogRelease(LogLevel.Error, "LevelUpPopup was called without an argument");
    }

    public override async Task ContentLoadingTask()
    {
        await Character3DUI.ShowCharacter(characterService.ActiveCharacter, withRide: false);
        // With no model loaded there is nothing to animate, so neither the idle pose nor the cheer
        // is begun.
        if (Character3DUI.LoadedCharacters.Count == 0)
            return;

        Character3DUI.SetCharactersAnimator(Character3DUI.AnimationType.IdlePopup);
        // The hero idles for a second before cheering. OnWaiting must cancel this call, or it
        // could still fire after the models were reset.
        cheer.Start(
            IdleDuration, () => Character3DUI.SetCharactersAnimator(Character3DUI.AnimationType.LevelUp), GetMainScopeCancellationToken());
    }

    public override void OnForeground(bool goingForward)
    {
        base.OnForeground(goingForward);
        ScheduleAutoClose(Model.Settings.ExploreRewardAutoCloseThreshold);
    }

    public override void OnWaiting()
    {
        base.OnWaiting();
        cheer.Cancel();
        Character3DUI.Reset();
        VfxPlayable.Stop();
        VfxPlayable.Object.Active = false;
    }

    private void Show(Message.State.CharacterLevelChanged change)
    {
        // The card may have waited, and the hero has other gear by now.
        var stats = CharacterHelper.GetAllStats(characterService.ActiveCharacter, Model);
        // The old value is today's total less what the level brought, so gear changed since then
        // is not shown as a gain. If the message says 100 to 110 and the hero now has 130, the
        // line gets 120 and 130.
        foreach (var (stat, line) in AllStatViews)
            line.Setup(stat, stats[stat] - (change.NewStats[stat] - change.PreviousStats[stat]), stats[stat]);

        // The gain is that of the level alone, while PowerText is scored from the present stats,
        // so the power shown may differ from change.NewPower.
        var gain = change.NewPower - change.PreviousPower;
        LevelText.Text = localizationService.GetTranslation("LevelUpPopup_Text_LevelValue", "level", change.NewLevel);
        PowerText.SetNumber(CharacterHelper.GetPowerScore(stats, Model.StatPowers));
        PowerIncreaseText.Text = localizationService.GetTranslation("LevelUpPopup_Text_PowerIncrease", "power", gain);
        VfxPlayable.Object.Active = true;
        VfxPlayable.Play();
        audioService.Play(Sound);
    }
}
