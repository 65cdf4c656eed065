/*
 * Builds a flat, winged fish around the Fish blob. The wings are a limb pair pivoting at the
 * shoulder and the tail a limb pivoting at the stern, each shape being moved to its own pivot.
 * Pose raises the wings for a sitter.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A flat silver flying fish that hovers over the water and slaps with its wings.</summary>
public sealed class Slapjack : Foe
{
    private static readonly Blob Fish = new(V(0, 1.15f, 0), V(0.72f, 0.44f, 0.95f));

    public Slapjack(Fineness fineness) : base(fineness, Fish.Center, new Motion(V(3, 0, 8), V(-14, 40, 18), V(8, -55, -20)))
    {
        var (silver, steel) = (Hex(0xF2F4FF), Hex(0x8F9CE8));
        Put(Ball(Fish, 6).Paint(point => Mix(silver, steel, (point.Y - 1.25f) * 2.6f - point.Z * 0.3f)).Wet(0.9f),
            Fan(0.62f, 30).Paint(steel, Hex(0xFF7FC8)).Turn(0, 0, 55).Turn(0, 90).Move(Fish.At(0, 85, -0.1f)));
        Glare(Body, Fish.At(27, 28, -0.08f), 0.23f, Hex(0x6F7FE0), slant: 24);
        Maw(Body, Fish, -6, new(0.24f, 0.09f), 3, Hex(0xF2497C));

        var shoulder = Fish.At(88, 12, -0.12f);
        // The lilac tint has weight 0 at X 0.35 and 1 at X 1.35, the fan's full length. The name
        // must match the one Pose turns.
        LimbPair("Wing", Body, shoulder, new Motion(V(0, 4, 22), V(0, 35, 35), V(0, -60, -8), Beats: 4),
            Fan(1.35f, 26, 4).PaintFaces((point, _) => Mix(silver, Hex(0xD9A8FF), point.X - 0.35f)).Turn(-48, 4, 16).Move(shoulder)
                .Wet(0.6f));
        // Bearing 180 is the back of the body, and the negative offset sinks the tail's root into
        // it.
        var stern = Fish.At(180, 0, -0.12f);
        Limb("Tail", Body, stern, new Motion(V(0, 22, 0), V(0, -30, 0), V(0, 40, 0), Beats: 2))
            .Put(Fan(0.75f, 40, 1, 0.09f).Paint(steel, Hex(0xFF7FC8)).Turn(0, 90).Move(stern));
    }

    protected override (Vector3, float)? Face => (V(0, 1.5f, 0), 2.7f);

    protected override void Pose(SceneObject sitter) => TurnPair(sitter, "Wing", V(0, 10, 35));

    protected override float Bob => 0.2f;

    protected override Vector2 Wash => new(0.7f, 0.7f);
}
