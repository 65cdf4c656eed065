namespace Tidecall.Game.Net;

/// <summary>One message on the wire. A sequence number of 0 means none; a request number of 0 marks a push or a notification.</summary>
public sealed record Frame(int Code, int SequenceNo, int RequestNo, byte[] Payload)
{
    /// <summary>Never on the wire: the client's own word that the request will not be answered.</summary>
    public const int Unanswered = -1;

    /// <summary>Never on the wire: the client's own word that the server has let go of the session, and so of the login.</summary>
    public const int SessionLost = -2;
}
