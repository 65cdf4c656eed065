namespace Tidecall.Game.Net;

/// <summary>Where the game server and its services are, or that the mock server stands in for them. Times are in seconds.</summary>
public sealed class ConnectionConfig : Asset
{
    public bool UseMockServer { get; init; }

    public float MockServerDelayMin { get; init; }

    public float MockServerDelayMax { get; init; } = 1;

    /// <summary>A configuration document to use in place of the server's.</summary>
    public TextAsset? OverrideModelJson { get; init; }

    /// <summary>Translation documents by locale, to use in place of the server's.</summary>
    public Dictionary<string, TextAsset> OverrideLocalizationJson { get; init; } = [];

    /// <summary>The hosts come from the discovery service instead of <see cref="Host"/> and <see cref="HardcodedTimeSyncHost"/>.</summary>
    public bool UseOndrel { get; init; }

    public string OndrelUrl { get; init; } = "";

    public string Host { get; init; } = "";

    public ushort Port { get; init; } = 8404;

    public bool IsEncrypted { get; init; }

    /// <summary>The limit of discovery, and again of connecting and logging in.</summary>
    public float ConnectionTimeout { get; init; } = 12;

    public float ContentLoadTimeout { get; init; } = 40;

    /// <summary>Counted from the first attempt: how long failed attempts are repeated.</summary>
    public float ReconnectAttemptsMaxTime { get; init; } = 60;

    /// <summary>Appended to the time host as it stands, with nothing between them.</summary>
    public string TimeSyncEndpoint { get; init; } = "";

    public string HardcodedTimeSyncHost { get; init; } = "";

    public bool CheckForMaintenance { get; init; } = true;

    public string MaintenanceUrl { get; init; } = "";

    public bool NeedOverrideModel => UseMockServer || !string.IsNullOrEmpty(OverrideModelJson?.Text);

    public bool NeedOverrideLocalizations => UseMockServer || OverrideLocalizationJson.Count > 0;
}
