/*
 * Checks the geometry of scene objects and rectangles with hand-computed numbers and needs no
 * running host. The tests set local values and read the world values straight away, with no frame
 * in between. Near allows for rounding in rotated vectors, while rectangle results are compared
 * exactly.
 */
namespace Tidecall.Engine.Tests;

public sealed class PlacementTests
{
    /// <summary>
    /// In the last row a pitch of 330 is -30, which lifts forward to (0, 0.5, 0.866); the yaw of
    /// 180 flips its Z, and the roll of 45 leaves forward alone.
    /// </summary>
    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(90, 0, 0, 0, -1, 0)]
    [InlineData(330, 180, 45, 0, 0.5f, -0.866f)]
    public void Euler_angles_turn_left_handed_and_read_back(float x, float y, float z, float aheadX, float aheadY, float aheadZ)
    {
        var thing = new SceneObject { LocalEuler = new Vector3(x, y, z) };
        Near(new Vector3(aheadX, aheadY, aheadZ), thing.Forward);
        // Different angles can describe the same turn, so the rotations are compared and not the
        // three numbers.
        Assert.Equal(0, Rotations.Angle(thing.Rotation, Rotations.Euler(thing.LocalEuler)));
        Assert.Equal(0, Rotations.Angle(thing.Rotation, Rotations.Look(thing.Forward, thing.Up)));
    }

    [Fact]
    public void A_child_follows_its_parent_and_can_keep_its_place_in_the_world()
    {
        var child = new SceneObject { LocalPosition = Vector3.UnitZ };
        var parent = new SceneObject { child };
        Near(Vector3.UnitZ, child.Position);

        (parent.LocalPosition, parent.LocalEuler, parent.LocalScale) = (Vector3.UnitY, new Vector3(0, 90, 0), new Vector3(2));
        // The child's (0, 0, 1) is scaled to (0, 0, 2), turned by 90 degrees to (2, 0, 0) and
        // lifted by 1.
        Near(new Vector3(2, 1, 0), child.Position);

        child.SetParent(new SceneObject { LocalEuler = new Vector3(10, 20, 30), LocalScale = new Vector3(3) }, keepWorldPlacement: true);
        Near(new Vector3(2, 1, 0), child.Position);
        Near(Vector3.UnitX, child.Forward);
        Near(new Vector3(2), child.WorldScale);
    }

    [Fact]
    public void A_rectangle_follows_its_anchors_at_once_even_while_inactive()
    {
        var corner = new UiRect { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Pivot = Vector2.One, AnchoredPosition = new(-10, -20) };
        var sheet = new UiRect { corner }.Stretch(50);
        var page = new UiRect { sheet };
        (page.Active, page.Pivot, page.Size) = (false, Vector2.Zero, new Vector2(1000, 2000));

        Assert.Equal(new Vector2(900, 1900), sheet.Size);
        // The sheet spans 50 to 950 by 50 to 1950. The corner's pivot lies at (950, 1950) plus
        // (-10, -20), that is (940, 1930), and a size of 100 puts its origin at (840, 1830).
        Assert.Equal(new Rect(840, 1830, 100, 100), corner.WorldRect);
        corner.SetPivotInPlace(Vector2.Zero);
        Assert.Equal(new Rect(840, 1830, 100, 100), corner.WorldRect);
        // Local points count from the pivot, which now sits at (840, 1830), so (850, 1850) becomes
        // (10, 20).
        Assert.Equal(new Vector2(10, 20), corner.ScreenToLocal(new Vector2(850, 1850)));
    }

    private static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual}");
}
