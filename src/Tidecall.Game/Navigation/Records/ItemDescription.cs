namespace Tidecall.Game.Navigation;

/// <summary>When an item takes messages. One that it cannot take yet is kept for it, except with <see cref="Never"/>.</summary>
public enum MessageReceiverOption { Always, ForegroundAndBackground, ForegroundOnly, Never }

/// <summary>The record of a state, popup or overlay, known by its name.</summary>
public abstract class ItemDescription(MessageReceiverOption receiverOption) : Asset
{
    public TransitionType DefaultTransition { get; init; }

    public MessageReceiverOption ReceiverOption { get; init; } = receiverOption;
}

public abstract class StackItemDescription(MessageReceiverOption receiverOption) : ItemDescription(receiverOption)
{
    /// <summary>The transition that a default transition of type Custom stands for.</summary>
    public string DefaultCustomTransition { get; init; } = "";

    /// <summary>It hides what lies under it in the stack.</summary>
    public bool IsOpaque => this is ScreenStateDescription { IsTransparent: false };
}
