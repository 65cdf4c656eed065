using System.Text.RegularExpressions;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Localization;

/// <summary>The session's texts: they arrive with the server's content, or stand in the connection settings.</summary>
public sealed class PhraseLocalizationService(
    Logger logger, GetMainScopeCancellationToken getCancellationToken, IContentLoader contentLoader)
    : PatchableJsonLoaderModule, ILocalizationService, IDisposable
{
    private readonly LocalizationService service = new();
    private readonly TaskCompletionSource<ConnectionConfig> configured = new();
    private TaskCompletionSource<IReadOnlyDictionary<string, string>?>? currentLoad;
    private ConnectionConfig config = null!;
    private IConnectionManager? lastConnection;

    public event Action? OnTranslationsChanged
    {
        add => service.OnTranslationsChanged += value;
        remove => service.OnTranslationsChanged -= value;
    }

    public bool Ready => service.Ready;

    public string? CurrentLocaleCode => service.CurrentLocaleCode;

    public IReadOnlyList<string> AvailableLocalesCodes => service.AvailableLocalesCodes;

    public void Initialize(LocalizationService.Parameters parameters) =>
        service.Initialize(parameters, LoadLocale, logger: new EngineLoggerAdapter(logger), cancellationToken: getCancellationToken());

    public override void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply)
    {
        this.config = config;
        DataType = DataType.Lockit;
        ManifestId = "lockit";
        SetupRequestsForLocale(CurrentLocaleCode);
        configured.TrySetResult(config);
    }

    public override Task<bool> LoadContent(
        IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation)
    {
        lastConnection = connection;
        return config.NeedOverrideLocalizations ? Task.FromResult(true) : base.LoadContent(connection, manifest, discovery, cancellation);
    }

    public void Dispose() => contentLoader.Unsubscribe(this);

    public bool? HasTranslation(string keyName) => service.HasTranslation(keyName);

    public string GetTranslation(string keyName, params ReadOnlySpan<(string Name, object? Value)> parameters) =>
        service.GetTranslation(keyName, parameters);

    public Task<string> RequestTranslation(string keyName, params (string Name, object? Value)[] parameters) =>
        service.RequestTranslation(keyName, parameters);

    public Task SwitchLocale(string localeCode, CancellationToken cancellationToken = default) =>
        service.SwitchLocale(localeCode, cancellationToken);

    public void ResetFormatters() => service.ResetFormatters();

    public void RegisterFormatter(string format, LocalizationFormatter.FormatAction formatter) =>
        service.RegisterFormatter(format, formatter);

    public void RegisterFormatter(Regex format, LocalizationFormatter.FormatAction formatter) =>
        service.RegisterFormatter(format, formatter);

    public string Format(string? format, object? arg) => service.Format(format, arg);

    protected override Task<bool> OnContentLoaded(string data, string? patch, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        var texts = LocalizationUtils.ParseTexts(data);
        if (currentLoad?.TrySetResult(texts) != true)
            service.SetJsonLocalization(texts);
        return Task.FromResult(true);
    }

    private void SetupRequestsForLocale(string? localeCode) => (EntryId, Query) = (localeCode, $"$['{localeCode}']");

    private async Task<IReadOnlyDictionary<string, string>?> LoadLocale(string localeCode, CancellationToken cancellation)
    {
        await configured.Task.Shared(cancellation);
        if (config.NeedOverrideLocalizations)
            return LocalizationUtils.ParseTexts(config.OverrideLocalizationJson[localeCode].Text);

        SetupRequestsForLocale(localeCode);
        var load = currentLoad = new();

        // The first locale comes with the rest of the content; a later one has to be asked for.
        if (lastConnection is not null && contentLoader.Manifest is { } manifest && !await Fetch(lastConnection, manifest, cancellation))
            load.TrySetResult(null);
        return await load.Task.Shared(cancellation);
    }

    private async Task<bool> Fetch(IConnectionManager connection, Manifest manifest, CancellationToken cancellation)
    {
        manifest.InvalidateCurrentManifest();
        try
        {
            return await LoadContent(connection, manifest, null, cancellation);
        }
        finally
        {
            manifest.Save();
        }
    }
}
