namespace Tidecall.Game.Attic;

/// <summary>Notes kept while an environment is authored. The running game does not read them.</summary>
public sealed class EnvironmentInfo : Asset
{
    public int NumberOfTiles { get; init; } = 3;

    public string EnvironmentName { get; init; } = "";

    public string TilesFolder { get; init; } = "";

    public string MaterialsFolder { get; init; } = "";

    public string ScenesFolder { get; init; } = "";
}
