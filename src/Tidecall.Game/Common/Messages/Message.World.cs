public static partial class Message
{
    /// <summary>
    /// These messages carry no data, so two of one type are equal.
    /// </summary>
    public static class World
    {
        public sealed record EnvironmentInitialized;

        public sealed record RegionChangeStarted;

        public sealed record RegionChangeFinished;
    }
}
