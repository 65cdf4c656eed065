/*
 * Moves a boat through a battle: it sails or jumps to its place, turns toward its focus on the way
 * there, and swings back to its initial heading at the end. A new focus records the distance and
 * angle against which UpdateOrientation measures later turns.
 */
using Tidecall.Battle;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

public sealed class BoatWrapper(Boat boat, string entityID) : EntityWrapper(boat.Object, entityID)
{
    private Vector3 focusPosition;
    private float distanceToFocusPosition, targetAngle;

    protected override HealthBarController.UIBarTypeEnum BarType => HealthBarController.UIBarTypeEnum.Player;

    private Vector3 WayToFocus => focusPosition - SceneNode.LocalPosition;

    public override void PrepareForCombat(Vector2d position, float timeToCombat)
    {
        if (timeToCombat > 0)
        {
            boat.MoveBoat(ToScene(position), timeToCombat);
            return;
        }

        // With no time left the boat is placed at once. The node moves first, because the turn is
        // worked out from where it stands.
        boat.StopBoat();
        SceneNode.LocalPosition = ToScene(position);
        OnPositionChanged(position);
    }

    public override void OnPositionChanged(Vector2d position)
    {
        base.OnPositionChanged(position);
        UpdateOrientation();
    }

    public override void OnFocusPositionChanged(Vector2d position)
    {
        focusPosition = ToScene(position);
        distanceToFocusPosition = WayToFocus.Length();
        targetAngle = Rotations.Angle(SceneNode.LocalRotation, Rotations.Look(WayToFocus));
        UpdateOrientation();
    }

    public override void EndCombat()
    {
        base.EndCombat();
        Tween.KillAllOf(SceneNode);
        var angle = Rotations.Angle(SceneNode.LocalRotation, boat.InitialRotation);
        SceneNode.TweenLocalRotation(boat.InitialRotation, angle / boat.ResumeBoatingRotationSpeed);
    }

    // The turn is bounded by the boat's speed of turning and by the share of the way it has come: a boat at rest keeps its heading.
    private void UpdateOrientation()
    {
        // Either zero, as before the first focus, would be a divisor below.
        if (distanceToFocusPosition == 0 || targetAngle == 0)
            return;

        var look = Rotations.Look(WayToFocus);
        var step = MathF.Min(Rotations.Angle(SceneNode.LocalRotation, look), Clock.DeltaTime * boat.RotationSpeedDEG);
        // From 10 away, a boat now at 6 gets at most 0.4; a step of 2 degrees out of a first angle
        // of 80 lowers that to 0.025. Straight after a new focus the share is 0, and a boat
        // farther off than it began is clamped to 0.
        var share = MathF.Min(1 - WayToFocus.Length() / distanceToFocusPosition, step / targetAngle);
        SceneNode.LocalRotation = Quaternion.Slerp(SceneNode.LocalRotation, look, Math.Clamp(share, 0, 1));
    }
}
