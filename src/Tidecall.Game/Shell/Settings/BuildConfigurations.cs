using Tidecall.Game.Net;

namespace Tidecall.Game.Shell;

/// <summary>Where the settings that differ between the flavours of the game are found.</summary>
public static class BuildConfigurations
{
    public static BuildConfig<ConnectionConfig> ConnectionBuildConfig { get; } =
        new("ServerConnectionConfigurations", "debug_connection_config", option: "-connection");

    public static BuildConfig<AppConfig> AppBuildConfig { get; } = new("AppConfigurations", "debug_app_config", option: "-app");

    public static BuildConfig<AssetBundleConfig> AssetBundlesBuildConfig { get; } =
        new("AssetBundlesConfigurations", "debug_ab_config");
}
