namespace Tidecall.Game.UI;

/// <summary>When a standard page, popup or overlay is subscribed to the hub.</summary>
public enum MessageHubReceiverMode
{
    /// <summary>From its first foreground until it is hidden.</summary>
    OnlyWhenVisible,

    /// <summary>While it is in the foreground.</summary>
    OnlyWhenActive,

    Never,
}
