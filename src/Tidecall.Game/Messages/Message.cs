/// <summary>
/// Every message of the game's hub. One without a payload is a signal: its receivers read the new state from the service
/// that owns it. The class stands in the global namespace because error rules in the configuration name its nested types.
/// </summary>
public static partial class Message;
