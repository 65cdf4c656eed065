namespace Tidecall.Game.Attic;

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
