using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>What a sailor stands on: 3 to 4 m long, with y = 0 as its waterline. Its body keeps still, so the rider stays on it.</summary>
public abstract class Ride : Creature
{
    public const string SeatName = "Seat";

    protected Ride(Fineness fineness, float seat) : base(fineness)
    {
        SeatHeight = seat;
        Part(Body, Flinch, Vector3.Zero).Marker(SeatName, V(0, seat, 0));
    }

    public float SeatHeight { get; }

    /// <summary>A golden rim around a cushion, which shows where to stand.</summary>
    protected IEnumerable<Shape> Saddle(float radius, Vector3 cushion) =>
    [
        Lathe(16, (radius * 0.8f, -0.3f), (radius, -0.1f), (radius, -0.02f), (radius * 0.86f, -0.01f)).Move(0, SeatHeight, 0).Tone(Gold)
            .Wet(0.4f),
        Lathe(16, (radius * 0.86f, -0.02f), (radius * 0.8f, 0), (0, 0)).Move(0, SeatHeight, 0).Paint(cushion).Ink(0),
    ];

    protected override void Complete(SceneObject template, Bounds bounds)
    {
    }

    protected override ControllerBuilder Moves(SceneObject template) => new ControllerBuilder("Ride")
        .Triggered(Swaying(new ClipBuilder(Move.Idle, 2.8f).Looping(), strength: 0.6f), fade: 0.4f)
        .Triggered(Swaying(new ClipBuilder(Move.Surfing, 1.2f).Looping()), fade: 0.4f);

    protected override ClipBuilder Flinching(ClipBuilder clip) =>
        clip.Turn(Flinch, (0, 0, 0, 0), (0.08f, -5, 0, 7), (0.25f, 2, 0, -4), (0.45f, 0, 0, 0));
}
