public static partial class Message
{
    public static partial class ScreenManager
    {
        /// <summary>The loading indicator turned on.</summary>
        public sealed record ElementStartedLoading(object Requestor);

        /// <summary>The loading indicator turned off.</summary>
        public sealed record ElementFinishedLoading(object Requestor);
    }
}
