namespace Tidecall.Game.Navigation;

/// <summary>A screen message that is news for a moment only: it is dropped when its receiver can't take it at once.</summary>
public interface IPassingMessage;

/// <summary>A screen message that makes some of those pointless which still wait for the same receiver.</summary>
public interface ISupersedingMessage
{
    bool Supersedes(object earlier);
}

/// <summary>The messages for items that can't take them yet, by the item's name and in the order in which they were sent.</summary>
internal sealed class HeldMessages
{
    private readonly Dictionary<string, List<MessageDescription>> messages = [];

    public void Hold(string receiverName, MessageDescription message)
    {
        if (message.Content is ISupersedingMessage latest)
            messages.GetValue(receiverName)?.RemoveAll(held => latest.Supersedes(held.Content));
        if (message.Content is not IPassingMessage)
            (messages[receiverName] = messages.GetValue(receiverName) ?? []).Add(message);
    }

    /// <summary>To be called whenever the item may have begun to take messages.</summary>
    public void DeliverTo(ILiveItem item)
    {
        if (item.AcceptsMessages && messages.Remove(item.Name, out var held))
            held.ForEach(item.CallOnMessage);
    }
}
