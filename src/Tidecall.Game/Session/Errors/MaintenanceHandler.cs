using System.Text.Json;
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Net;

namespace Tidecall.Game.Session;

/// <summary>Asks the status file whether the server is down on purpose. Once it is, that holds for the rest of the session.</summary>
public sealed class MaintenanceHandler(Logger logger, IMessageHub messageHub, GetMainScopeCancellationToken sessionToken)
    : IInitializable, IDisposable, IMessageReceiver<Message.UserInput.ApplicationFocus>
{
    private const string StatusFile = "Maintenance/status.json";

    /// <summary>Raised with <see cref="StatusText"/>.</summary>
    public event Action<string>? OnMaintenance;

    /// <summary>A JSON object from locale code to the text for the player; null without maintenance.</summary>
    public string? StatusText { get; private set; }

    public bool IsMaintenance => StatusText is not null;

    public void Initialize()
    {
        logger.LogRelease(LogLevel.Debug, "MaintenanceHandler.Initialize");
        messageHub.Subscribe(this);
    }

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.UserInput.ApplicationFocus message, bool consumed)
    {
        logger.LogRelease(LogLevel.Log, "MaintenanceHandler.OnMessageReceived(ApplicationFocus)");
        return MessageAction.Ignored;
    }

    /// <summary>A status that cannot be fetched means no maintenance.</summary>
    public async Task AwaitForMaintenanceCheck(ConnectionConfig config)
    {
        var error = await DownloadHelper.WaitForDownloadedFile(StatusFile, config.MaintenanceUrl, token: sessionToken());
        if (error is not null || IsMaintenance)
            return;

        var status = DataFolder.Files.ReadText(StatusFile);
        if (status.Trim() is "" or "{}")
            return;
        if (!IsJsonObject(status))
        {
            // A hotel's network, for one, answers every address with a page of its own.
            logger.LogRelease(LogLevel.Warning, "The maintenance status is no JSON object and is ignored.");
            return;
        }

        StatusText = status;
        OnMaintenance?.Invoke(status);
    }

    private static bool IsJsonObject(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            return document.RootElement.ValueKind == JsonValueKind.Object;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
