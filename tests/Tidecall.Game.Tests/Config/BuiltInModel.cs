using Tidecall.Content.Tables;
using Tidecall.Game.Config;

namespace Tidecall.Game.Tests;

/// <summary>The configuration that comes with the game, parsed once for all tests.</summary>
public static class BuiltInModel
{
    public static Model Instance { get; } = ConfigurationCheck.Parse(ConfigurationDocument.Json);
}
