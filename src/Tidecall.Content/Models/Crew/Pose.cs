using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>
/// A sailor at one moment, at ease unless told otherwise. Positive x leans forward, so a hanging arm rises with negative x.
/// </summary>
public sealed record Pose
{
    /// <summary>Of the whole figure, in metres.</summary>
    public Vector3 Shift { get; init; }

    /// <summary>Of the whole figure.</summary>
    public Vector3 Spin { get; init; }

    /// <summary>Above 1 tall and thin, below 1 squat.</summary>
    public float Stretch { get; init; } = 1;

    public Vector3 Hips { get; init; }

    public Vector3 Chest { get; init; }

    public Vector3 Head { get; init; }

    public Vector3 ArmL { get; init; } = V(-10, 0, -10);

    public Vector3 ArmR { get; init; } = V(-28, 0, 24);

    public Vector3 LegL { get; init; } = V(0, -8, -3);

    public Vector3 LegR { get; init; } = V(0, 8, 3);

    /// <summary>Against the chest, however the arm is held.</summary>
    public Vector3 Weapon { get; init; } = V(8, 0, -12);

    /// <summary>How far plait and cape fly backwards, in degrees.</summary>
    public float Wind { get; init; }

    /// <summary>How far they swing to the side.</summary>
    public float Swish { get; init; }

    /// <summary>How far round the body the shield has slid from the back: 90 is at the left arm, 180 in front.</summary>
    public float Shield { get; init; }

    /// <summary>How far the hat has left the head, in metres.</summary>
    public float HatLift { get; init; }

    /// <summary>0 smiles, 1 shouts, -1 sulks.</summary>
    public float Mouth { get; init; }
}
