using Tidecall.Game.Shell;

namespace Tidecall.Game.Session;

/// <summary>A desktop has no games service. This stands in for one towards the mock server, and fails towards a real one.</summary>
public sealed class LocalGamesService(Logger logger) : IGamesService
{
    public bool IsAuthenticated => ServerAuthCode is not null;

    public string? UserId => IsAuthenticated ? "local-player" : null;

    public string? ServerAuthCode { get; private set; }

    public void Activate(bool debugLog) => logger.LogRelease(LogLevel.Log, "The games service is a local stand-in.");

    public Task<(bool Success, string Message)> Authenticate(bool silent)
    {
        if (BuildConfigurations.ConnectionBuildConfig.GetConfig() is not { UseMockServer: true })
            return Task.FromResult((false, "There is no games service on this device"));

        ServerAuthCode = $"{Guid.NewGuid()}";
        return Task.FromResult((true, "Signed in with the local stand-in"));
    }

    public void SignOut() => ServerAuthCode = null;
}
