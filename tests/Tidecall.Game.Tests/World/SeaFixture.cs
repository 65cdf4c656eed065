using Tidecall.Game.Bundles;
using Tidecall.Game.World;

namespace Tidecall.Game.Tests.World;

/// <summary>The real boating scene with bare tiles and models.</summary>
public abstract class SeaFixture : IDisposable
{
    protected SeaFixture()
    {
        // Host's initializer has already run by now, so the test host exists before the voyage is
        // read.
        Voyage = PracticeVoyage.Current;
        Voyage.EnvironmentShelf.Find = PlainEnvironment;
        Voyage.EntityShelf.Find = PlainModel;
    }

    protected TestHost Host { get; } = new();

    protected PracticeVoyage Voyage { get; }

    protected WorldManager World => Voyage.World;

    /// <summary>
    /// A new list from rear to front on each read. Inactive tiles, which wait for reuse, are left
    /// out.
    /// </summary>
    protected List<SceneObject> Tiles => [.. World.TileContainer.Children.Where(tile => tile.Active).OrderBy(tile => tile.Position.Z)];

    public void Dispose() => Host.Dispose();

    /// <summary>
    /// Tile names begin with the environment's name and end in A, B or C, and the water carries the
    /// name too. Tests rely on this to tell which sea is in place.
    /// </summary>
    protected static EnvironmentBundleData PlainEnvironment(string name) => new()
    {
        Name = name,
        AvailableTiles = [.. "ABC".Select(letter => new SceneObject($"{name} {letter}").Add(new Tile { Length = 100 }))],
        TileSpawnMode = EnvironmentBundleData.SpawnMode.Sequence,
        WaterMaterial = new Material { Name = name },
        EnvironmentScene = $"{name}_sky",
    };

    protected static EntityBundleData PlainModel(string name)
    {
        // The seat is both a child of the model and the place where the character is put.
        var seat = new SceneObject("Seat") { LocalPosition = Vector3.UnitY };
        return new EntityBundleData { EntityTemplate = new SceneObject(name) { seat, new CharacterOffset { CharacterPosition = seat } } };
    }

    protected void Launch() => Voyage.Launch(Host);
}
