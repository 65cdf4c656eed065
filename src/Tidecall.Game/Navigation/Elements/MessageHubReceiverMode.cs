namespace Tidecall.Game.Navigation;

/// <summary>When an element is subscribed to the hub, for all messages that it has a receiver for.</summary>
public enum MessageHubReceiverMode
{
    /// <summary>From its first foreground until it is hidden.</summary>
    OnlyWhenVisible,

    /// <summary>While it is in the foreground.</summary>
    OnlyWhenActive,

    Never,
}
