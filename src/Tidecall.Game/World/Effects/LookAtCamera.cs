/*
 * Faces the main camera each frame; without one, the rotation stays.
 */
namespace Tidecall.Game.World;

public sealed class LookAtCamera : Component
{
    protected override void OnUpdate()
    {
        if (Camera.Main is { } camera)
            Object.LookAt(camera.Object.Position);
    }
}
