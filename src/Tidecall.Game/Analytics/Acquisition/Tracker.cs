namespace Tidecall.Game.Analytics;

/// <summary>The player's permission to be tracked, which no desktop system asks for.</summary>
public static class Tracker
{
    public enum Status { Unknown, Authorized, Denied }

    public static Status GetStatus() => Status.Authorized;

    public static void SendStatusEvent() => new TrackingStatusEvent((int)GetStatus()).Send();
}
