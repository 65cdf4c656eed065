using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>Which of the waiting popups comes first, when it may open, and what the player gets without one.</summary>
public sealed class PopupRules(ScreenManager screens, MainStageService stages, MechanicsAvailabilityService mechanics, SeaTurns turns)
{
    /// <summary>That of a request which is held back.</summary>
    public const int PriorityThresholdToShow = -10000;

    private enum Moment
    {
        /// <summary>Over anything: it answers what the player has done, or can't wait.</summary>
        AtOnce,

        /// <summary>At the end of its own fight, or else in its turn.</summary>
        EndOfFight,

        /// <summary>When nothing happens at sea. Several may follow one another.</summary>
        Turn,

        /// <summary>The same, but a player who looks at another page has it at once.</summary>
        TurnOrOtherPage,

        /// <summary>One between two fights, and lessons have their turn as well.</summary>
        News,

        /// <summary>A boss's reward comes with his result. Without one, it is paid without a popup, but not during a fight.</summary>
        WithResult,

        /// <summary>It is paid without a popup.</summary>
        Never,
    }

    /// <summary>Their rewards go first, over anything and even while notifications are off.</summary>
    public HashSet<RewardSource> ForcedSources { get; } = [];

    // Be it under a popup.
    private bool IsAtSea => screens.IsVisible(SMItem.SMScreen.BoatingScreen, considerAnimatingExitAsVisibility: false);

    public static bool IsNews(in ShowPopupRequest request) => RuleFor(request).Moment == Moment.News;

    public int GetPriority(in ShowPopupRequest request)
    {
        var (priority, moment) = RuleFor(request);
        if (request.Source is { } source && ForcedSources.Contains(source))
            return priority - PriorityThresholdToShow;
        return mechanics.Notifications.Value && MayOpen(request, moment) ? priority : PriorityThresholdToShow;
    }

    public bool NeedsNoPopup(in ShowPopupRequest request) => (RuleFor(request).Moment, request) switch
    {
        (Moment.Never, _) => true,
        (Moment.WithResult, { Reward: var reward }) => reward!.ForceRedeem || !turns.MayBringResult,
        (Moment.EndOfFight, { Argument: IBattleResult { Battle: var battle } }) => turns.CannotWaitFor(battle, IsAtSea),
        (Moment.Turn, { Source: RewardSource.Afk }) => !IsAtSea,
        (Moment.Turn, { Argument: RegionUnlockedPopup.Argument sea }) => sea.Region != stages.CurrentRegion,
        _ => false,
    };

    // From the first to the last.
    private static (int Priority, Moment Moment) RuleFor(in ShowPopupRequest request) => (request.SmItemName, request.Source) switch
    {
        (nameof(SMItem.SMPopup.TeamChangePopup), _) => (10000, Moment.AtOnce),
        (null, RewardSource.Smelt or RewardSource.AccountLinking) => (1000, Moment.AtOnce),
        (null, RewardSource.Afk) => (100, Moment.Turn),
        (nameof(SMItem.SMPopup.BossFightResultPopup), _) => (30, Moment.EndOfFight),
        (nameof(SMItem.SMPopup.RegionUnlockedPopup), _) => (25, Moment.Turn),
        (null, RewardSource.QuickBattle) => (20, Moment.TurnOrOtherPage),
        (null, RewardSource.QorvGift) => (15, Moment.TurnOrOtherPage),
        (nameof(SMItem.SMPopup.LevelUpPopup), _) => (10, Moment.News),
        (nameof(SMItem.SMPopup.PromoTriggerPopup), _) => (0, Moment.News),
        (not null, _) => (0, Moment.AtOnce),
        (null, RewardSource.BossBattle) => (-1, Moment.WithResult),
        (null, RewardSource.MobsBattle) => (-1, Moment.Never),
        (null, not null) => (-1, Moment.AtOnce),
        _ => (-100, Moment.AtOnce),
    };

    private bool MayOpen(in ShowPopupRequest request, Moment moment) => moment switch
    {
        Moment.AtOnce => true,
        Moment.EndOfFight =>
            screens.IsInFront(SMItem.SMScreen.BoatingScreen) && turns.MayTellOf((request.Argument as IBattleResult)?.Battle),
        Moment.Turn => turns.MayTell,
        Moment.TurnOrOtherPage => turns.MayTell || !IsAtSea,
        Moment.News => turns.MayTellNews,
        _ => false,
    };
}
