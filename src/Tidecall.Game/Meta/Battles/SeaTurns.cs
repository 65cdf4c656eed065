using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Meta;

/// <summary>
/// At sea one thing happens at a time. No card and no lesson begins over a battle, a portal or the number of a new stage. After them one
/// may, lessons and other news in turn, and when the player looks at the sea again, the next battle is asked for.
/// </summary>
public sealed class SeaTurns(MechanicsAvailabilityService mechanics) : ITickable
{
    // All in seconds. Whoever has something to tell begins in the first moment of a calm sea, news a little later than a lesson.
    private const double FirstMoment = 0.7, LessonsLead = 0.3;

    // Whoever comes back to the sea can call a boss before the next ordinary battle is asked for.
    private const double ChanceToCallBoss = 2.5;

    // A card or a page that is left open doesn't keep the fleet from earning. A boss waits longer, but not for somebody who has gone away.
    private const double LongestLookAway = 30, LongestAbsence = 600;

    // Some servers send the next battle before the last one has ended.
    private const double LongestWaitForTurn = 60;

    private double now, calmSince, lookingSince, lookingAwaySince, waitingSince, turnSince;
    private bool isWatched, wasTold, isNewsNext;
    private string? item;

    /// <summary>Whether a card or a lesson may begin.</summary>
    public bool MayTell { get; private set; }

    /// <summary>Every victory brings news. Lessons are few and would never come if they didn't go first, but not twice in a row.</summary>
    public bool MayTellNews => MayTell && (isNewsNext || now > turnSince + LessonsLead);

    /// <summary>Whether the next battle may be asked for, when the last one has ended.</summary>
    public bool MayFight(bool isBoss) => isWatched
        ? now > calmSince + FirstMoment && (isBoss || now > lookingSince + ChanceToCallBoss)
        : now > lookingAwaySince + (isBoss ? LongestAbsence : LongestLookAway);

    /// <summary>News takes the turn. A lesson need not say so.</summary>
    public void Tell() => (MayTell, wasTold, isNewsNext) = (false, true, false);

    public void Tick()
    {
        now = Clock.Seconds(TimeBase.Real);
        Watch();
        var sights = mechanics.Game.Value ? Env.Di.TryResolve<ISeaSights>() : null;
        var isTaken = sights is { IsSeaTaken: true };
        if (isTaken || !isWatched)
            calmSince = now;
        if (!isWatched)
            lookingSince = now;

        isNewsNext |= mechanics.IsTeaching;
        wasTold = mechanics.IsTeaching || (wasTold && !isTaken);
        var isTurn = isWatched && !isTaken && !wasTold && mechanics.Game.Value;
        if (isTurn || !isWatched)
            waitingSince = now;
        MayTell = isTurn || (now > waitingSince + LongestWaitForTurn && sights is not { IsSeaTaken: true, IsFightAhead: false });
        if (!MayTell)
            turnSince = now;
    }

    private void Watch()
    {
        var (screens, page, formerItem) = (Env.Di.TryResolve<ScreenManager>(), SMItem.SMScreen.BoatingScreen, item);
        isWatched = !mechanics.IsTeaching
            && screens?.IsVisible(page, considerBackgroundAsVisibility: false, considerAnimatingExitAsVisibility: false) != false;

        // Each card has its own time.
        item = screens?.GetTopmostItemName();
        if (isWatched || (item != formerItem && screens?.IsVisible(page) == true))
            lookingAwaySince = now;
    }
}
