/*
 * Supplies LocalizationService with the texts of a locale. Initialize hands it LoadLocale, which
 * waits until Setup has stored the connection settings. It then either parses the override text
 * from those settings, or waits on currentLoad until OnContentLoaded delivers the server's texts.
 * Texts that arrive while no load is waiting go straight to the service.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Localization;

/// <summary>Fetches the session's texts: they arrive with the server's content, or stand in the connection settings.</summary>
public sealed class PhraseLocalizationService(
    LocalizationService service, Logger logger, GetMainScopeCancellationToken getCancellationToken, IContentLoader contentLoader)
    : PatchableJsonLoaderModule, IDisposable
{
    private readonly TaskCompletionSource<ConnectionConfig> configured = new();
    /// <summary>
    /// The latest load that LoadLocale began. It stays here after it has its result, so
    /// OnContentLoaded has to check whether it still takes one.
    /// </summary>
    private TaskCompletionSource<IReadOnlyDictionary<string, string>?>? currentLoad;
    private ConnectionConfig config = null!;
    /// <summary>
    /// Null until LoadContent has run once, which is how LoadLocale tells the first locale from a
    /// later one.
    /// </summary>
    private IConnectionManager? lastConnection;

    public void Initialize(LocalizationService.Parameters parameters) =>
        service.Initialize(parameters, LoadLocale, logger: new EngineLoggerAdapter(logger), cancellationToken: getCancellationToken());

    public override void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply)
    {
        this.config = config;
        DataType = DataType.Lockit;
        ManifestId = "lockit";
        SetupRequestsForLocale(service.CurrentLocaleCode);
        // Comes last, because a waiting LoadLocale may resume inside this call and reads the
        // config at once. A repeated Setup finds the result set already, which TrySetResult
        // tolerates.
        configured.TrySetResult(config);
    }

    public override Task<bool> LoadContent(
        IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation)
    {
        lastConnection = connection;
        // With overrides there is nothing to fetch, so the step reports success without a request.
        return config.NeedOverrideLocalizations ? Task.FromResult(true) : base.LoadContent(connection, manifest, discovery, cancellation);
    }

    public void Dispose() => contentLoader.Unsubscribe(this);

    protected override Task<bool> OnContentLoaded(string data, string? patch, CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        var texts = LocalizationUtils.ParseTexts(data);
        // Not true when no load was begun or the latest has its result already, as when content
        // arrives a second time.
        if (currentLoad?.TrySetResult(texts) != true)
            service.SetJsonLocalization(texts);
        return Task.FromResult(true);
    }

    /// <summary>
    /// For the locale "en" the query is $['en'], which selects that member of the document.
    /// </summary>
    private void SetupRequestsForLocale(string? localeCode) => (EntryId, Query) = (localeCode, $"$['{localeCode}']");

    private async Task<IReadOnlyDictionary<string, string>?> LoadLocale(string localeCode, CancellationToken cancellation)
    {
        await configured.Task.Shared(cancellation);
        if (config.NeedOverrideLocalizations)
            return LocalizationUtils.ParseTexts(config.OverrideLocalizationJson[localeCode].Text);

        SetupRequestsForLocale(localeCode);
        // Set before Fetch, since the content may arrive during it and must find this load. The
        // local variable ties this call to its own load even if a later call replaces the field.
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
            // Runs also when the load fails or is cancelled, so the manifest is saved after each
            // invalidation.
            manifest.Save();
        }
    }
}
