namespace Tidecall.Game.Net;

/// <summary>One message on the wire. A sequence number of 0 means none; a request number of 0 marks a push or a notification.</summary>
public sealed record Frame(int Code, int SequenceNo, int RequestNo, byte[] Payload);
