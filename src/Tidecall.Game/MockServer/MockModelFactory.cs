/*
 * Hands out the configuration as raw text and as a parsed model. Parsing fills the one Model
 * instance held here, so all callers share the same object and its entries.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Net;

namespace Tidecall.Game.MockServer;

/// <summary>The mock server's own copy of the configuration, parsed when it is first needed.</summary>
public sealed class MockModelFactory(ConnectionConfig config, Logger logger)
{
    private readonly Model model = new();

    public string GetModelRaw() =>
        config.OverrideModelJson?.Text ?? throw new InvalidOperationException("The mock server has no configuration document.");

    public Model GetModel()
    {
        if (model.IsReady)
            return model;

        // Critical errors are logged rather than thrown, and the model is returned even so. Until
        // it reports that it is ready, each call parses again.
        var result = new ModelParser().Parse(GetModelRaw(), Model.GetSettings(), model, Model.GetMockLoggingSettings());
        if (result.Errors.Any(error => error.Critical))
            logger.LogRelease(LogLevel.Error, $"Parsing errors ({result.Errors.Count}): {result.ErrorsSummary}");
        return model;
    }
}
