using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Meta;

/// <summary>
/// At sea one thing happens at a time. No card and no lesson begins over a battle, a portal or the number of a new stage. After them one
/// may, and when the player looks at the sea again, the next battle is asked for.
/// </summary>
public sealed class SeaTurns(MechanicsAvailabilityService mechanics) : ITickable
{
    // All in seconds. Whoever has something to tell begins in the first moment of a calm sea.
    private const double FirstMoment = 0.7;

    // A card or a page that is left open doesn't keep the fleet from earning. A boss waits longer, but not for somebody who has gone away.
    private const double LongestLook = 30, LongestAbsence = 600;

    // Some servers send the next battle before the last one has ended.
    private const double LongestWait = 60;

    private double now, lookingAwaySince, lastBusy, lastTurn;
    private string? item;
    private bool isAtSea, wasTold;

    /// <summary>Whether a card or a lesson may begin.</summary>
    public bool MayTell { get; private set; }

    /// <summary>Whether the next battle may be asked for, when the last one has ended.</summary>
    public bool MayFight(bool isBoss) =>
        isAtSea ? now > lastBusy + FirstMoment : now > lookingAwaySince + (isBoss ? LongestAbsence : LongestLook);

    /// <summary>A card takes the turn. A lesson need not say so.</summary>
    public void Tell() => (MayTell, wasTold) = (false, true);

    public void Tick()
    {
        MayTell = false;
        if (!mechanics.Game.Value)
            return;

        now = Clock.Seconds(TimeBase.Real);
        var (screens, sights) = (Env.Di.TryResolve<ScreenManager>(), Env.Di.TryResolve<ISeaSights>());
        isAtSea = !mechanics.IsTeaching && screens?.IsVisible(
            SMItem.SMScreen.BoatingScreen, considerBackgroundAsVisibility: false, considerAnimatingExitAsVisibility: false) != false;

        // Each card has its own time.
        var formerItem = item;
        item = screens?.GetTopmostItemName();
        if (isAtSea || (item != formerItem && screens!.IsVisible(SMItem.SMScreen.BoatingScreen)))
            lookingAwaySince = now;

        var isTaken = sights is { IsSeaTaken: true };
        if (!isAtSea || isTaken)
            lastBusy = now;

        wasTold = mechanics.IsTeaching || (wasTold && !isTaken);
        var isTurn = isAtSea && !isTaken && !wasTold;
        if (!isAtSea || isTurn)
            lastTurn = now;
        MayTell = isTurn || (now > lastTurn + LongestWait && sights is not { IsSeaTaken: true, IsFightAhead: false });
    }
}
