/*
 * Delivers messages to live items by name and holds those whose receiver can't take them yet.
 * SendMessageToItem tries states and popups first, then overlays, and otherwise passes the message
 * to Hold. SendPendingMessages later hands a receiver its held messages in the order they were
 * sent.
 */
namespace Tidecall.Game.Navigation;

public sealed partial class ScreenManager
{
    private readonly Dictionary<string, List<MessageDescription>> pendingMessages = [];

    /// <summary>Delivers now, or keeps the message until the item takes messages: at the latest when it comes to the front.</summary>
    public void SendMessageToItem(string receiverName, object messageContent, object? sender = null)
    {
        if (!Initialize())
            return;

        // Time and top item are read here, so a held message still tells when it was sent and from
        // where.
        var message = new MessageDescription(messageContent, sender, Clock.Time, screenStack.Top?.Name);
        if (currentActiveItems.GetValue(receiverName) is ILiveItem { AcceptsMessages: true } item)
            item.CallOnMessage(message);
        else if (currentOverlays.GetValue(receiverName) is ILiveItem { AcceptsMessages: true } overlay)
            overlay.CallOnMessage(message);
        else if (FindRecord(receiverName)?.ReceiverOption != MessageReceiverOption.Never)
            Hold(receiverName, message);
    }

    public ScreenManager EnqueueSendMessageToItem(string receiverName, object messageContent, object? sender = null)
    {
        // A fight sends many of these, and only one that has to wait needs a closure.
        if (MustQueue)
            return EnqueueMessage(receiverName, messageContent, sender);

        SendMessageToItem(receiverName, messageContent, sender);
        return this;
    }

    private ScreenManager EnqueueMessage(string receiverName, object messageContent, object? sender) =>
        Enqueue(() => SendMessageToItem(receiverName, messageContent, sender));

    /// <summary>
    /// A superseding message first removes the held ones it replaces. A passing message is not
    /// kept, yet may still clear older ones.
    /// </summary>
    private void Hold(string receiverName, MessageDescription message)
    {
        if (message.Content is ISupersedingMessage latest)
            pendingMessages.GetValue(receiverName)?.RemoveAll(held => latest.Supersedes(held.Content));
        if (message.Content is not IPassingMessage)
            (pendingMessages[receiverName] = pendingMessages.GetValue(receiverName) ?? []).Add(message);
    }

    private void SendPendingMessages(ILiveItem item)
    {
        // The list leaves the dictionary before delivery, so a callback that causes another
        // message to be held starts a new list and doesn't alter this one.
        if (item.AcceptsMessages && pendingMessages.Remove(item.Name, out var messages))
            messages.ForEach(item.CallOnMessage);
    }

    private ItemDescription? FindRecord(string name) =>
        allScreenStates.Find(name) ?? allPopups.Find(name) ?? (ItemDescription?)allUIOverlays.Find(name);
}
