using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>A desktop has no games service. This stands in for one, but only the mock server takes its word.</summary>
public sealed class LocalGamesService(Logger logger) : IGamesService
{
    public bool IsAvailable { get; } = BuildConfigurations.ConnectionBuildConfig.GetConfig() is { UseMockServer: true };

    public bool IsAuthenticated => ServerAuthCode is not null;

    public string? UserId => IsAuthenticated ? "local-player" : null;

    public string? ServerAuthCode { get; private set; }

    public void Activate(bool debugLog) => logger.LogRelease(LogLevel.Log, "The games service is a local stand-in.");

    public Task<(bool Success, string Message)> Authenticate(bool silent)
    {
        ServerAuthCode = $"{Guid.NewGuid()}";
        return Task.FromResult((true, "Signed in with the local stand-in"));
    }

    public void SignOut() => ServerAuthCode = null;
}
