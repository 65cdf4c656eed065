using Tidecall.Game.Net;

namespace Tidecall.Content.Tables;

/// <summary>The connection settings that the game comes with: the mock server, playing by the built-in configuration.</summary>
public sealed class ConnectionSettings : IContentModule
{
    /// <summary>Each locale adds its document to <see cref="ConnectionConfig.OverrideLocalizationJson"/> during the build.</summary>
    public static ConnectionConfig Live { get; } = new()
    {
        Name = "MockServer",
        UseMockServer = true,
        MockServerDelayMin = 0.05f,
        MockServerDelayMax = 0.15f,
        OverrideModelJson = new TextAsset { Name = "Configuration", Text = ConfigurationDocument.Json },
        CheckForMaintenance = false,
    };

    /// <summary>A real server, chosen by starting the game with <c>-connection dev</c>. It sends the configuration and the texts.</summary>
    private static ConnectionConfig Dev { get; } = new()
    {
        Name = "dev",
        Host = "localhost",
        HardcodedTimeSyncHost = "http://localhost:8080",
        TimeSyncEndpoint = "/time",
        MaintenanceUrl = "http://localhost:8080/maintenance",
    };

    public void Build(ContentWriter content)
    {
        ConfigurationCheck.Parse(ConfigurationDocument.Json);
        content.Resource($"ServerConnectionConfigurations/Live/{Live.Name}", Live);
        content.Resource($"ServerConnectionConfigurations/Dev/{Dev.Name}", Dev);
    }
}
