using Google.Protobuf;
using Tidecall.Game.Net;

namespace Tidecall.Testing;

/// <summary>The server's side of one client's session. It outlives its connections and replays what the client has missed.</summary>
internal sealed class ScriptedSession(string id, Action cut)
{
    private readonly List<byte[]> sent = [];
    private int lastSeqReceived;
    private Stream? stream;

    public string Id => id;

    /// <summary>The connection breaks when half of the next frame is written.</summary>
    public bool CutInsideNextFrame { get; set; }

    public void Attach(Stream connection, byte[] handshake, int lastSeqOfClient)
    {
        stream = connection;
        // In one write, so that the client meets frames directly behind the handshake.
        Write([.. handshake, .. sent.Skip(lastSeqOfClient).SelectMany(frame => frame)]);
    }

    /// <summary>False for a frame that the client has written again after a reconnect.</summary>
    public bool Admit(Frame frame)
    {
        if (frame.SequenceNo <= lastSeqReceived)
            return false;
        lastSeqReceived = frame.SequenceNo;
        return true;
    }

    public void Send(IMessage message, int requestNo) =>
        Send(MessageCodeMap.GetMessageCode(message.GetType()), message.ToByteArray(), requestNo);

    public void Send(int code, byte[] payload, int requestNo)
    {
        var bytes = FrameCodec.Encode(new Frame(code, sent.Count + 1, requestNo, payload));
        sent.Add(bytes);
        if (!CutInsideNextFrame)
        {
            Write(bytes);
            return;
        }

        CutInsideNextFrame = false;
        Write(bytes.AsSpan(0, bytes.Length / 2));
        stream = null;
        cut();
    }

    public void Write(ReadOnlySpan<byte> bytes)
    {
        try
        {
            stream?.Write(bytes);
        }
        catch (Exception failure) when (LoopbackListener.IsHangUp(failure))
        {
            stream = null;
        }
    }
}
