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
        if (Latest.Obj == Object)
            Latest.Obj = null;
    }

    private sealed class Report
    {
        public Vector3 Position { get; set; }

        public SceneObject? Obj { get; set; }
    }
}

/// <summary>Switches an effect on when the collider of this name enters the trigger on its object.</summary>
public sealed class DetectPlayer : Component
{
    public SceneObject ParticlesObject { get; init; } = null!;

    public string RigidBodyName { get; init; } = "";

    protected override void OnCreated() =>
        Object.Require<BoxCollider>().Entered += collider => ParticlesObject.Active |= collider.Object.Name == RigidBodyName;

    protected override void OnStarted() => ParticlesObject.Active = false;
}

/// <summary>A marker without behaviour.</summary>
public sealed class MoveToPlayer : Component
{
    public Vector3 Offset { get; init; }
}
