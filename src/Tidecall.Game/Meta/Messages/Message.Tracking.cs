/*
 * Declares the message for an item shortage, with an optional purchase.
 */
using Tidecall.Game.Meta;

public static partial class Message
{
    public static partial class Tracking
    {
        public sealed record NotEnoughItems(StackableInventoryItem Item, Purchase? Purchase, object? Metadata);
    }
}
