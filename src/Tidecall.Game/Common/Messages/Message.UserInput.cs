public static partial class Message
{
    public static class UserInput
    {
        /// <summary>The primary pointer went down.</summary>
        public sealed record Click;

        public sealed record OnBackButtonPressed;

        public sealed record ApplicationFocus(bool HasFocus);

        public sealed record ApplicationPause(bool Pause);

        public sealed record ItemSelected<T>(T Item)
        {
            /// <summary>
            /// Declared by hand to be settable, where a record's own property would be init-only.
            /// Equality and hash code follow the current value, so a change makes the message
            /// unequal to its former copy.
            /// </summary>
            public T Item { get; set; } = Item;
        }

        public sealed record ItemSelected<T1, T2>(T1 Item1, T2 Item2)
        {
            public T1 Item1 { get; set; } = Item1;
            public T2 Item2 { get; set; } = Item2;
        }
    }
}
