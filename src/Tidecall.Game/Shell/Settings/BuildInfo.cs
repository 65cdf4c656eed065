/*
 * Joins the build number and configuration kept in an asset with the version strings read from the
 * current device on each access.
 */
namespace Tidecall.Game.Shell;

public sealed class BuildInfo : Asset
{
    public int BuildNumber { get; init; } = -1;

    public string BuildConfig { get; init; } = "undefined";

    public string Version => Device.Current.ProgramVersion;

    /// <summary>As the player reads it.</summary>
    public string FullVersion => $"{Version} ({BuildNumber})";

    public string EngineVersion => Device.Current.EngineVersion;
}
