using Tidecall.Game.Net;

namespace Tidecall.Game.Session;

public enum FailConnectionAttemptReason { ConnectionError, ServerError, Abort, CannotLoadContent, Unknown }

/// <param name="AttemptNumber">From 1.</param>
public sealed record OnConnectionAttemptEventArgs(ConnectionConfig ConnectionConfig, int AttemptNumber);

/// <param name="MaxConnectionTimeExpired">Attempts were repeated until the reconnect window ran out.</param>
public sealed record OnConnectionFailedEventArgs(
    FailConnectionAttemptReason LastFailReason,
    string? CustomErrorCode = null,
    bool MaxConnectionTimeExpired = false,
    bool NetworkReachable = true);
