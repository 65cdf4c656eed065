namespace Tidecall.Engine;

/// <summary>The steps of one frame, in their order. Queued continuations run after each.</summary>
public enum Phase
{
    SceneChanges,
    Input,
    PointerEvents,
    Start,
    Update,
    Routines,
    Tweens,
    UpdateWaits,
    Animators,
    Timelines,
    Particles,
    BeforeLateWaits,
    LateStart,
    LateUpdate,
    LateWaits,
    LateTicks,
    Constraints,
    Cameras,
    Layout,
    Meshes,
    Drawing,
    EndOfFrame,
    Destruction,
}
