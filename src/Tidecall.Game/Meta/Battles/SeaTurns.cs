using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Meta;

/// <summary>
/// At sea one thing happens at a time. What is there is seen to its end: a fight with its result and its coins, the way into the next sea,
/// the number of a new stage. Then cards are told in the order of their rules, with one lesson or one piece of news between two fights, and
/// at last comes the next fight.
/// </summary>
public sealed class SeaTurns(MechanicsAvailabilityService mechanics) : ITickable
{
    // All in seconds. In a calm sea a card or a lesson may begin at once, news a little later, and a fight last.
    private const double NewsDelay = 0.3, FightDelay = 0.7;

    // Whoever comes back to the sea can call a boss before the next ordinary battle is asked for.
    private const double ChanceToCallBoss = 2.5;

    // A card or a page that is left open doesn't keep the fleet from earning. A boss waits longer, but not for somebody who has gone away.
    private const double LongestLookAway = 30, LongestAbsence = 600;

    // Some servers send the next battle before the last one has ended.
    private const double LongestWaitForTurn = 60;

    // For how many seconds it has been so. A sleeping computer leaves no card open.
    private double calm, watched, unwatched, waiting, tellable, resultless;
    private bool wasTold, isNewsNext;
    private string? cardOrPage;

    /// <summary>Whether a card or a lesson may begin.</summary>
    public bool MayTell => tellable > 0;

    /// <summary>Every victory brings news. Lessons are few and would never come if they didn't go first, but not twice in a row.</summary>
    public bool MayTellNews => MayTell && (isNewsNext || tellable > NewsDelay);

    /// <summary>A fight is on or asked for, whose end may bring a boss's result.</summary>
    public bool MayBringResult => Sights is { IsSeaBusy: true };

    private ISeaSights? Sights => mechanics.Game.Value ? Env.Di.TryResolve<ISeaSights>() : null;

    /// <summary>The end of a fight brings its own result with it. Any other comes in its turn.</summary>
    public bool MayTellOf(StartBattleInfo? battle) => MayTell || IsEndOf(battle);

    /// <summary>The player looks at another page, or a lesson or an open card has kept the fight's result away for too long.</summary>
    public bool CannotWaitFor(StartBattleInfo battle, bool isAtSea) => IsEndOf(battle) && (!isAtSea || resultless > LongestLookAway);

    /// <summary>Whether the next battle may be asked for, when the last one has ended.</summary>
    public bool MayFight(bool isBoss) => watched > 0
        ? calm > FightDelay && (isBoss || watched > ChanceToCallBoss)
        : unwatched > (isBoss ? LongestAbsence : LongestLookAway);

    /// <summary>News says so when it opens. Nothing more is told until something else has happened at sea.</summary>
    public void Tell() => (tellable, waiting, wasTold, isNewsNext) = (0, 0, true, false);

    public void Tick()
    {
        static double Count(double seconds, bool isSo) => isSo ? seconds + Clock.UnscaledDeltaTime : 0;

        var screens = Env.Di.TryResolve<ScreenManager>();
        var isWatched = mechanics.Notifications.Value && screens?.IsInFront(SMItem.SMScreen.BoatingScreen) != false;
        var isAtSea = screens?.IsVisible(SMItem.SMScreen.BoatingScreen) != false;
        var sights = Sights;
        var isTaken = mechanics.TeamChangesInProgress.Value || sights is { IsSeaTaken: true };
        calm = Count(calm, isWatched && !isTaken);
        watched = Count(watched, isWatched);
        resultless = Count(resultless, sights is { FightWithoutResult: not null });

        // Each card over the sea has its own time.
        var former = cardOrPage;
        cardOrPage = screens?.GetTopmostItemName();
        var isNewCard = cardOrPage != former && isAtSea;
        unwatched = Count(unwatched, mechanics.Game.Value && !isWatched && !isNewCard);

        isNewsNext |= mechanics.IsTeaching;
        wasTold = mechanics.IsTeaching || (wasTold && !isTaken);
        var isTurn = isWatched && !isTaken && !wasTold && mechanics.Game.Value;
        if (isWatched || !isAtSea)
            waiting = Count(waiting, isWatched && !isTurn);
        var isOverdue = isWatched && waiting > LongestWaitForTurn
            && sights is { IsSeaBusy: false } and ({ IsSeaTaken: false } or { HasTimeForCard: true });
        tellable = Count(tellable, isTurn || isOverdue);
    }

    private bool IsEndOf(StartBattleInfo? battle) => battle is not null && Sights?.FightWithoutResult == battle;
}
