/*
 * Gets the configuration document and parses it into the shared Model. Setup must run before
 * LoadContent, since it stores the settings that choose the source and names the document for the
 * base class. Normally the base class fetches the document and calls back OnContentLoaded, which
 * applies the patch and parses. With NeedOverrideModel set, the text in the settings goes straight
 * to ParseModel, past both server and cache.
 */
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>Fills the session's <see cref="Model"/> from the server's document, or from the one in the connection settings.</summary>
public sealed class ModelLoaderModule(Model model, Logger logger) : PatchableJsonLoaderModule
{
    private ConnectionConfig config = null!;

    public override void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply)
    {
        this.config = config;
        // EntryId and Query keep their defaults, so the request has an empty query and the cache
        // files the document under its default entry.
        DataType = DataType.Model;
        ManifestId = "model";

        // Whoever waits for the configuration must not take that of an attempt before.
        model.IsReady = false;
    }

    public override Task<bool> LoadContent(
        IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation)
    {
        if (!config.NeedOverrideModel)
            return base.LoadContent(connection, manifest, discovery, cancellation);
        if (config.OverrideModelJson is { Text: { Length: > 0 } text })
            return ParseModel(text, cancellation);

        PlatformLog.Error("The connection settings ask for the mock server but hold no configuration document.");
        return Task.FromResult(false);
    }

    protected override Task<bool> OnContentLoaded(string data, string? patch, CancellationToken cancellation)
    {
        try
        {
            // False for a patch that doesn't fit makes the base class call again with a null
            // patch, and then the bare document is parsed.
            return ParseModel(string.IsNullOrEmpty(patch) ? data : JsonPatch.Patch(data, patch), cancellation);
        }
        catch (Exception failure) when (failure is FormatException or ArgumentException)
        {
            PlatformLog.Error($"Error while trying to apply patch on Model json: {failure.Message}");
            return Task.FromResult(false);
        }
    }

    private async Task<bool> ParseModel(string json, CancellationToken cancellation)
    {
        using var check = new PerformanceCheck("ParseModel");
        var logging = Model.GetModelLoaderLoggingSettings();
        ParseResult result;
        try
        {
            // The parser stops by itself when cancelled. Waiting for that keeps it from writing to the model afterwards.
            result = await Task.Run(
                () => new ModelParser().Parse(json, Model.GetSettings(), model, logging, cancellation), cancellation);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            logger.LogRelease(LogLevel.Error, $"The configuration document cannot be parsed: {failure.Log()}");
            return false;
        }

        // A parser that was stopped early may still return a result; throwing here keeps a
        // half-filled model from counting as loaded.
        cancellation.ThrowIfCancellationRequested();
        if (result.Errors.Count > 0)
        {
            // One critical error among many raises the whole report to Error. Collected errors are
            // reported without failing the load; an exception from the parser does fail it.
            var level = result.Errors.Any(error => error.Critical) ? LogLevel.Error : LogLevel.Warning;
            logger.LogRelease(level, $"Parsing errors ({result.Errors.Count}): {result.ErrorsSummary}");
        }

        return true;
    }
}
