/*
 * Passes the component's frame callbacks on to registered objects through three lists, one for
 * each update type and indexed by its enum value. Fixed steps are paid out of accumulated frame
 * time and run before the same frame's per-frame updates.
 */
namespace Tidecall.Game;

public enum UpdateType { PerFrame, LateFrame, FixedStep }

/// <summary>Hands the frame's updates on to objects that are no components. They must unregister themselves.</summary>
public sealed class UpdateManager : Component
{
    public const float FixedStepSeconds = 0.02f;

    private readonly CompositeUpdatable[] lists = [new(), new(), new()];
    private float unsteppedTime;

    public void Register(IUpdatable updatable, UpdateType updateType = UpdateType.PerFrame) => ListOf(updateType)?.Register(updatable);

    public void Unregister(IUpdatable updatable, UpdateType updateType) => ListOf(updateType)?.Unregister(updatable);

    public void Unregister(IUpdatable updatable)
    {
        foreach (var list in lists)
            list.Unregister(updatable);
    }

    protected override void OnUpdate()
    {
        unsteppedTime += Clock.DeltaTime;
        // A long frame runs several steps and the remainder carries over: 0.05 s gives two steps
        // and leaves 0.01 s.
        while (unsteppedTime >= FixedStepSeconds)
        {
            unsteppedTime -= FixedStepSeconds;
            ListOf(UpdateType.FixedStep)!.OnUpdate(FixedStepSeconds);
        }

        ListOf(UpdateType.PerFrame)!.OnUpdate(Clock.DeltaTime);
    }

    protected override void OnLateUpdate() => ListOf(UpdateType.LateFrame)!.OnUpdate(Clock.DeltaTime);

    private CompositeUpdatable? ListOf(UpdateType updateType) => lists.TryGet((int)updateType);
}
