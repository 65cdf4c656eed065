/*
 * Turns its object to the main camera each frame, if one exists.
 */
namespace Tidecall.Game.Attic;

public sealed class LookAtCamera : Component
{
    protected override void OnUpdate()
    {
        if (Camera.Main is { } camera)
            Object.LookAt(camera.Object.Position);
    }
}
