using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>
/// Decides when the next login may go out, whatever asks for it: a refused one, a restart, the player. It outlasts the sessions.
/// The pause grows with each login and is forgotten once a session has lasted, or was ended by the player's wish for another hero.
/// </summary>
public sealed class LoginPacing(ICharacterSelectionRedirectionService redirection)
{
    private const double LongestPause = 12, LastingSession = 60;
    private const int LoginsWithoutThePlayer = 6;

    private int logins, wishesGranted;
    private double latestLogin, sessionStart = double.PositiveInfinity;

    /// <summary>False when the logins of late led to nothing that lasted: then the player should be asked first.</summary>
    public bool AllowsAutomaticRestart => HasSessionLasted || logins < LoginsWithoutThePlayer;

    private static double Now => Clock.Seconds(TimeBase.Real);

    private bool HasSessionStarted => Now >= sessionStart;

    private bool HasSessionLasted => Now - sessionStart >= LastingSession;

    public async Task AwaitTurn(CancellationToken token)
    {
        // Only a wish that ended a session counts, and only once: the server may end several sessions before the heroes are shown.
        var isNewWish = HasSessionStarted && redirection.Wishes > wishesGranted;
        if (HasSessionLasted || isNewWish)
            logins = 0;
        if (isNewWish)
            wishesGranted = redirection.Wishes;
        sessionStart = double.PositiveInfinity;

        // Clients that a server has turned away together must not come back together.
        var pause = logins == 0 ? 0 : Math.Min(Math.Pow(2, logins), LongestPause) * Rng.Range(1, 1.25f);
        var turn = latestLogin + pause;
        if (Now < turn)
            await Wait.Until(() => Now >= turn, token);
        (latestLogin, logins) = (Now, logins + 1);
    }

    public void NoteSessionStart() => sessionStart = Now;
}
