using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>Which of the waiting popups may open now, which of them comes first, and what the player gets without one.</summary>
public sealed class PopupRules(ScreenManager screens, BattleService battles, SeaTurns turns, ITimeProvider time)
{
    private enum Kind { Catch, BossResult, CutShortBoss, Welcome, Treasure, NewSea, News, Answer }

    private bool IsSeaInFront => screens.IsVisible(
        SMItem.SMScreen.BoatingScreen, considerBackgroundAsVisibility: false, considerAnimatingExitAsVisibility: false);

    // Be it under a popup.
    private bool IsAtSea => screens.IsVisible(SMItem.SMScreen.BoatingScreen, considerAnimatingExitAsVisibility: false);

    /// <summary>One of these is told between two battles. Others belong to what is seen at sea, or answer what the player has done.</summary>
    public static bool TakesTurn(ShowPopupRequest request) => KindOf(request) is Kind.News;

    public static int GetPriority(ShowPopupRequest request) => (request.SmItemName, request.Source) switch
    {
        (nameof(SMItem.SMPopup.TeamChangePopup), _) => 10000,
        (nameof(SMItem.SMPopup.BossFightResultPopup), _) => 30,
        (nameof(SMItem.SMPopup.LevelUpPopup), _) => 10,
        (not null, _) => 0,
        (_, RewardSource.Smelt or RewardSource.AccountLinking) => 1000,
        (_, RewardSource.Afk) => 100,
        (_, RewardSource.QuickBattle) => 20,
        (_, not null) => -1,
        _ => -100,
    };

    public bool IsHeld(ShowPopupRequest request) => KindOf(request) switch
    {
        Kind.Catch => true,
        Kind.BossResult or Kind.Welcome => !IsSeaInFront,
        Kind.NewSea => !turns.MayTell && !(IsSeaInFront && IsInPortal()),
        Kind.Treasure => !turns.MayTell,
        Kind.News => !turns.MayTellNews,
        _ => false,
    };

    public bool NeedsNoPopup(ShowPopupRequest request) => KindOf(request) switch
    {
        Kind.Catch => true,
        Kind.BossResult => !IsAtSea || IsOutdated(request),
        Kind.CutShortBoss => !IsSeaInFront,
        Kind.Welcome or Kind.Treasure => !IsAtSea,
        _ => false,
    };

    /// <summary>Nobody wants to hear of a boss when the next fight has begun.</summary>
    public bool IsOutdated(ShowPopupRequest request) =>
        request.Argument is IBattleResult { Battle.MetaData.BattleId: var told }
        && battles.CurrentBattle?.MetaData is { } latest && latest.BattleId != told && time.GetTime() >= latest.StartDateTime;

    private static Kind KindOf(ShowPopupRequest request) => (request.SmItemName, request.Source) switch
    {
        (nameof(SMItem.SMPopup.BossFightResultPopup), _) => Kind.BossResult,
        (nameof(SMItem.SMPopup.RegionUnlockedPopup), _) => Kind.NewSea,
        (nameof(SMItem.SMPopup.LevelUpPopup) or nameof(SMItem.SMPopup.PromoTriggerPopup), _) => Kind.News,
        (null, RewardSource.MobsBattle) => Kind.Catch,
        (null, RewardSource.BossBattle) => Kind.CutShortBoss,
        (null, RewardSource.QuickBattle) => Kind.Treasure,
        (null, RewardSource.Afk) => Kind.Welcome,
        (null, RewardSource.QorvGift) => Kind.News,
        _ => Kind.Answer,
    };

    private static bool IsInPortal() => Env.Di.TryResolve<WorldManager>() is { IsInRegionTransition: true };
}
