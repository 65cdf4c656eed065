/*
 * Each update the component copies its object's position into one report that the host hands out,
 * and the static members read from there, so callers need no reference to the fleet.
 */
namespace Tidecall.Game.World;

/// <summary>Tells scene content where the fleet is.</summary>
public sealed class PlayerPosition : Component
{
    public static Vector3 Position => Latest.Position;

    public static SceneObject? Obj => Latest.Obj;

    private static Report Latest => Host.Current.Get<Report>();

    protected override void OnStarted() => Latest.Obj = Object;

    protected override void OnUpdate() => Latest.Position = Object.Position;

    protected override void OnDestroyed()
    {
        // Another object may have registered itself meanwhile, and its entry has to stay.
        if (Latest.Obj == Object)
            Latest.Obj = null;
    }

    private sealed class Report
    {
        public Vector3 Position { get; set; }

        public SceneObject? Obj { get; set; }
    }
}
