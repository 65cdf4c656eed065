/*
 * Fills a grid with one UrlSelector per available configuration and keeps at most one pick.
 * Populate copies the template and ties each tile's OnSelected to Pick, which moves the highlight,
 * updates PendingConfigSelection and then raises OnSelectionChanged. The two sealed grids only
 * choose which BuildConfig feeds the tiles.
 */
using Tidecall.Game.Net;
using Tidecall.Game.Shell;

namespace Tidecall.Game.DevTools;

/// <summary>A tile for each flavour of a settings asset. Applying the pick is the caller's business; a release offers none.</summary>
public abstract class ConfigurationsGrid<T> : Component where T : Asset
{
    private readonly List<UrlSelector> tiles = [];

    public event Action? OnSelectionChanged;

    public UrlSelector ItemTemplate { get; init; } = null!;

    public GridLayout Grid { get; init; } = null!;

    public int MaxColumns { get; init; } = 4;

    public IReadOnlyList<UrlSelector> InstantiatedItems => tiles;

    /// <summary>The name of the picked asset, unless that is the one in use.</summary>
    public string? PendingConfigSelection { get; private set; }

    protected abstract BuildConfig<T> BuildConfig { get; }

    public void Populate()
    {
        // Reset before the early return, so that no earlier pick outlives a call that makes no
        // tiles.
        PendingConfigSelection = null;
        if (!Development.IsOn || BuildConfig.GetAllConfigs() is not { Count: > 0 } configurations)
            return;

        Clear();
        // Rounds up: 9 configurations in 4 columns give (9 + 3) / 4 = 3 rows. MaxColumns must not
        // be zero.
        var rows = (configurations.Count + MaxColumns - 1) / MaxColumns;
        Grid.CellSize = Grid.UiRect.Size / new Vector2(MaxColumns, rows) - Grid.Spacing;
        foreach (var configuration in configurations)
        {
            var tile = ItemTemplate.Copy(Grid.Object);
            tile.Setup(configuration, BuildConfig.IsInUseConfig(configuration));
            tile.OnSelected += () => Pick(tile, configuration);
            tiles.Add(tile);
        }
    }

    public void Clear()
    {
        tiles.ForEach(tile => tile.Object.Destroy());
        tiles.Clear();
    }

    private void Pick(UrlSelector picked, T configuration)
    {
        tiles.ForEach(tile => tile.IsSelected = tile == picked);
        // Picking the one in use withdraws the pending change. It is set before the event, which
        // carries no value, so handlers can read it.
        PendingConfigSelection = BuildConfig.IsInUseConfig(configuration) ? null : configuration.Name;
        OnSelectionChanged?.Invoke();
    }
}

public sealed class ConnectionConfigurationGrid : ConfigurationsGrid<ConnectionConfig>
{
    protected override BuildConfig<ConnectionConfig> BuildConfig => BuildConfigurations.ConnectionBuildConfig;
}

public sealed class AssetBundleConfigurationGrid : ConfigurationsGrid<AssetBundleConfig>
{
    protected override BuildConfig<AssetBundleConfig> BuildConfig => BuildConfigurations.AssetBundlesBuildConfig;
}
