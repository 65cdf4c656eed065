public static partial class Message
{
    public static partial class Tracking
    {
        /// <summary>The loader scope is built.</summary>
        public sealed record GamePreloaded;

        /// <summary>The main scene is loaded.</summary>
        public sealed record GameLoaded;

        public sealed record GdprAccepted;

        /// <param name="IsNewLaunch">The player has no character yet.</param>
        public sealed record BundlesDownloaded(bool IsNewLaunch);

        /// <summary>How long each step of the start took, in seconds.</summary>
        public sealed record GameStarted(float PreloadTime, float LoadTime, float GdprTime, float DownloadTime, bool IsNew);

        /// <param name="Data">The attribution service's conversion data, as JSON.</param>
        public sealed record AppFlyerData(string Data);

        public sealed record KickTeammateClick;
    }
}
