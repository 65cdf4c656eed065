/*
 * Checks the camera's projection, the blending between virtual cameras, shakes and following a
 * constrained object. Every test shares one real camera with a CameraBrain that blends over one
 * second. Tests add virtual cameras, run frames and read the pose that the brain gave to the
 * camera's object.
 */
namespace Tidecall.Engine.Tests.Rendering;

public sealed class CameraTests : IDisposable
{
    private readonly TestHost host = new();
    /// <summary>
    /// With 90 degrees, half the screen height covers as many units as the point is deep, which
    /// keeps the expected pixels easy to compute.
    /// </summary>
    private readonly Camera camera = new() { FieldOfView = 90 };

    public CameraTests() => host.Add(new SceneObject("Camera") { camera, new CameraBrain { BlendDuration = 1 } });

    public void Dispose() => host.Dispose();

    [Fact]
    public void RightAndUpOfTheWorldAreRightAndUpOfTheScreenAndARayFindsTheWayBack()
    {
        var box = host.Add(new SceneObject("Box") { new BoxCollider() });
        box.Position = new Vector3(2.5f, 5, 10);

        var pixel = camera.WorldToScreen(box.Position);

        // At depth 10 the half height of 960 pixels covers 10 units, so 2.5 gives 240 and 5 gives
        // 480, counted from the centre (540, 960). Z carries the depth.
        Assert.True(Vector3.Distance(new Vector3(540 + 240, 960 + 480, 10), pixel) < 0.01f);
        Assert.NotNull(box.Require<BoxCollider>().Raycast(camera.ScreenToRay(pixel.AsVector2())));
        Assert.Null(box.Require<BoxCollider>().Raycast(camera.ScreenToRay(new Vector2(540, 960))));
    }

    [Fact]
    public void TheBrainEasesToTheHighestPriorityAndABlendOutOfABlendStartsWhereThePictureIs()
    {
        Place(0, priority: 1);
        Place(50, priority: 0);
        host.Frames();
        Assert.Equal(0, camera.Object.Position.X);

        var second = Place(10, priority: 2);
        host.Run(0.5f);
        // Half of the one-second blend from 0 to 10 has passed, and the easing is at its midpoint
        // there.
        Assert.Equal(5, camera.Object.Position.X, 0.01f);

        second.Active = false;
        host.Frames();
        // The way back starts from 5, where the picture is. Starting from the second camera's own
        // place would make it jump to 10.
        Assert.Equal(5, camera.Object.Position.X, 0.01f);
        host.Run(1.1f);
        Assert.Equal(0, camera.Object.Position.X);
    }

    [Fact]
    public void AShakeMovesThePictureAlongItsVelocityAndLeavesNothingBehind()
    {
        Place(0, priority: 0);
        var shake = new ImpulseDefinition().CreateEvent(Vector3.Zero, Vector3.UnitY);

        host.Frames();
        Assert.True(camera.Object.Position is { X: 0, Y: > 0.1f } && !shake.IsExpired);

        host.RunUntil(() => shake.IsExpired, 1);
        // The shake is an offset on top of the pose, so the camera must return to exactly zero
        // once it has expired.
        Assert.Equal(Vector3.Zero, camera.Object.Position);
    }

    [Fact]
    public void AParentConstraintKeepsThePoseItWasUpdatedInAndCarriesItBeforeTheCameraLooks()
    {
        var (ride, rider) = (host.Add(new SceneObject("Ride")), host.Add(new SceneObject("Rider")));
        (ride.Euler, rider.Position, rider.Euler) = (new Vector3(0, 90, 0), Vector3.UnitX, new Vector3(20, 0, 0));
        var constraint = rider.Add(new ParentConstraint());
        constraint.Follow(ride);
        // This update fixes the rider's offset in the ride's own frame: with the ride turned by 90
        // degrees, world X is the ride's forward, (0, 0, 1).
        constraint.Update();
        host.Add(new SceneObject("Follower") { new VirtualCamera { Body = new CameraFollow { Target = rider } } });

        host.Frames();
        Assert.True(Vector3.Distance(Vector3.UnitX, rider.Position) < 1e-4f);
        Assert.Equal(0, Rotations.Angle(Rotations.Euler(20, 0, 0), rider.Rotation));

        ride.Euler = Vector3.Zero;
        host.Frames();
        // With the ride turned back, that offset points along world Z. The camera is there after a
        // single frame, so the constraint must have moved the rider before the camera followed it.
        Assert.True(Vector3.Distance(Vector3.UnitZ, camera.Object.Position) < 1e-4f);
    }

    private SceneObject Place(float x, int priority)
    {
        var place = host.Add(new SceneObject("Virtual") { new VirtualCamera { Priority = priority } });
        // The place is set before any frame runs, so the brain never sees the new camera at the
        // origin.
        place.Position = Vector3.UnitX * x;
        return place;
    }
}
