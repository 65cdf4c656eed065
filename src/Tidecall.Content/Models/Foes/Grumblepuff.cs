/*
 * Builds a round, spiked figure wholly in its constructor. The body, spikes, eyes, mouth and fins
 * all take their places from the one Belly blob, so a change to it carries them along.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A yellow puffer, all spikes and grievance.</summary>
public sealed class Grumblepuff : Foe
{
    private static readonly Blob Belly = new(V(0, 0.78f, 0), V(1.12f, 1.04f, 1.05f));

    public Grumblepuff(Fineness fineness) : base(fineness, Belly.Center, new Motion(V(4, 0, 5), V(-16, 0, 0), V(22, 0, 0)))
    {
        var yellow = Hex(0xFFD83A);
        Put(Ball(Belly, 7).Paint(point => Mix(Bone, Mix(yellow, Hex(0xFFB82E), point.Y - 1), (point.Y - 0.3f) * 3)).Wet(0.4f));
        // Drops downward directions, and those with Z of 0.55 or more unless Y exceeds 0.74, which
        // keeps spikes off the face.
        Put(Scatter(52).Where(way => way.Y > -0.3f && (way.Z < 0.55f || way.Y > 0.74f))
            .Select(way =>
                Cone(0.13f, 0.44f, 5).Paint(Hex(0xFF9A2E), Bone).Aim(way).Move(Belly.Center + way * Belly.Radii * 0.96f).Ink(0.7f)));
        Glare(Body, Belly.At(25, 22, -0.1f), 0.31f, Hex(0xF5901E), slant: 24);
        Maw(Body, Belly, -10, new(0.4f, 0.16f), 4, Hex(0xF2643C));
        Fins(Belly, 0.72f, Hex(0xFFA23E), Coral);
    }

    protected override float Puff => 1.3f;
}
