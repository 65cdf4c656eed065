/*
 * Keeps the session and cookie between handshakes of one client. BuildRequest sends them once an
 * accepted answer has supplied a session, and Judge alone changes them, when it accepts. So a
 * refused, unusable or undecided answer leaves the next request able to resume the same session.
 */
using System.Globalization;

namespace Tidecall.Game.Net;

/// <summary>Writes the upgrade request and judges the answer. It remembers what a later handshake needs to resume the session.</summary>
internal sealed class UpgradeHandshake(string host, string path)
{
    private const string SessionHeader = "pylon-session";

    private string? session;
    private string? cookie;

    public enum Verdict { Accepted, Refused, Unusable, Undecided }

    /// <summary>Whether the last accepted answer goes on with the session of an earlier one.</summary>
    public bool HasResumed { get; private set; }

    public byte[] BuildRequest(int lastSeqReceived, IReadOnlyDictionary<string, string> extraHeaders)
    {
        var request = new HttpRequest("GET", path);
        request.SetHeader("host", host);
        request.SetHeader("connection", "upgrade");
        request.SetHeader("upgrade", "pylon");
        if (session is not null)
        {
            request.SetHeader(SessionHeader, session);
            if (cookie is not null)
                request.SetHeader("cookie", cookie);
            request.SetHeader("pylon-last-seq-received", lastSeqReceived.ToString(CultureInfo.InvariantCulture));
        }

        foreach (var (name, value) in extraHeaders)
            request.SetHeader(name, value);
        return request.FormatBytes();
    }

    /// <summary>
    /// The checks run from the least usable answer to the best. Any readable answer that is neither
    /// this exact 400 nor a full upgrade is Undecided.
    /// </summary>
    public Verdict Judge(string answer)
    {
        if (HttpResponse.Parse(answer) is not { } response)
            return Verdict.Unusable;
        if (response.ResponseLine == "HTTP/1.1 400 Bad Request")
            return Verdict.Refused;
        if (!IsUpgrade(response))
            return Verdict.Undecided;

        var answeredSession = response.GetHeader(SessionHeader);
        // A session that was asked for must come back unchanged: after "a1", an answer with "b2"
        // or with none is Refused.
        if (session is not null && answeredSession != session)
            return Verdict.Refused;

        // Must be read before the next line overwrites the session, or a first handshake would
        // count as resumed.
        HasResumed = session is not null;
        session = answeredSession;
        cookie = response.GetHeader("set-cookie") ?? cookie;
        return Verdict.Accepted;
    }

    /// <summary>
    /// All three values are compared whole and by case.
    /// </summary>
    private static bool IsUpgrade(HttpResponse response) =>
        response.ResponseLine == "HTTP/1.1 101 Switching Protocols"
        && response.GetHeader("connection") == "upgrade"
        && response.GetHeader("upgrade") == "pylon";
}
