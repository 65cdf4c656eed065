public static partial class Message
{
    public static class Network
    {
        /// <summary>The connected session is about to be made anew.</summary>
        public sealed record Reconnection(string Reason);

        /// <summary>The server has failed several times to give the game what it needs.</summary>
        public sealed record ServiceFailing;

        /// <summary>The server has answered what the player asked for, but with something that can't be used.</summary>
        public sealed record UnusableAnswer;
    }
}
