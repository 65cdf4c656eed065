using Tidecall.Game.Meta;

public static partial class Message
{
    public static class Time
    {
        /// <summary>Published after the event's own callback ran.</summary>
        public sealed record TimeEventTriggered(TimeEvent TimeEvent);

        public sealed record CoreTimeCrossed;
    }
}
