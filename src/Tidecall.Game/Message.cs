/// <summary>
/// Every message of the game's hub; each room adds its own. One without a payload is a signal: its receivers read the new state
/// from the service that owns it. The class stands in the global namespace because error rules in the configuration name its
/// nested types.
/// </summary>
public static partial class Message
{
    /// <summary>Requests to report an event to the install-attribution service.</summary>
    public static partial class AppsFlyer;

    /// <summary>The course of a battle in the scene.</summary>
    public static partial class Battle;

    /// <summary>Facts that the trackers turn into analytics events.</summary>
    public static partial class Tracking;

    public static partial class Ui;
}
