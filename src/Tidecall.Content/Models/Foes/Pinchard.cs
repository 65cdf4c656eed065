/*
 * Builds a wide crab, and a larger boss made from it. SergeantPinchard lets the Pinchard
 * constructor finish the crab, then adds a buoy helmet as the Prize, a light and whiskers, and
 * grows the whole. Changes to the crab therefore show in both.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A red crab, arms wide.</summary>
public class Pinchard : Foe
{
    /// <summary>
    /// Protected because the derived class also fits its whiskers to this surface.
    /// </summary>
    protected static readonly Blob Shell = new(V(0, 0.5f, 0), V(1.02f, 0.62f, 0.8f));

    public Pinchard(Fineness fineness) : base(fineness, Shell.Center, new Motion(V(0, 5, 4), V(-12, 0, 0), V(12, 0, 0)))
    {
        var red = Hex(0xF5483C);
        // The cream underside gives way between heights 0.25 and 0.5, and red deepens from 0.6 to
        // 1.1, near the shell's top at 1.12.
        Put(Ball(Shell, 6).Paint(point => Mix(Hex(0xFFE3B0), Mix(Hex(0xFF7A52), red, point.Y * 2 - 1.2f), (point.Y - 0.25f) * 4))
            .Wet(0.4f));
        Pair(Rod(V(0.28f, 0.9f, 0), V(0.34f, 1.3f, 0.42f), 0.075f).Tone(red * 0.85f));
        Pair(new[] { 62f, 105, 150 }.Select(around => Shell.Plant(Cone(0.12f, 0.24f, 5), around, 36, -0.03f).Paint(red, Bone)));
        Glare(Body, V(0.34f, 1.42f, 0.45f), 0.27f, red);
        Maw(Body, Shell, 8, new(0.32f, 0.13f), 4, Hex(0xC22A3F));
        Claws([V(0.85f, 0.55f, 0.25f), V(1.2f, 0.55f, 0.45f), V(1.28f, 0.8f, 0.6f)], 0.95f, red, Hex(0xFFC9A0));
        Legs(V(0.85f, 0.4f, -0.05f), 0.85f, red * 0.85f);
    }

    protected override Vector2 Wash => new(1.7f, 1.2f);
}

/// <summary>A Pinchard promoted beyond its size, with a buoy for a helmet.</summary>
public sealed class SergeantPinchard : Pinchard
{
    public SergeantPinchard(Fineness fineness) : base(fineness)
    {
        var brim = V(0, 1.7f, 0.28f);
        // Modelled upright with its rim at Y 0, then tilted and moved to the brim shape by shape.
        Shape[] buoy =
        [
            Lathe(16, (0.66f, 0), (0.68f, 0.1f), (0.62f, 0.26f), (0.5f, 0.42f), (0.32f, 0.56f), (0.08f, 0.64f))
                .PaintFaces((point, _) => point.Y is > 0.1f and < 0.26f or > 0.42f and < 0.56f ? White : Coral).Wet(0.4f),
            Ring(0.67f, 0.055f).Paint(Gold),
            Rod(V(0, 0.6f, 0), V(0, 0.92f, 0), 0.05f).Tone(Hex(0x8C94C8)),
            Ball(0.15f, 3).Move(0, 1, 0).Paint(Lamp).Glow(0.8f),
        ];
        Part(Prize, Body, brim).Put(buoy.Select(shape => shape.Turn(-14).Move(brim)));
        // The lamp ball sits at height 1 before the 14 degree tilt, which takes it to about Y 0.97
        // and Z -0.24. Change this offset along with the tilt.
        Light("Beacon", brim + V(0, 0.97f, -0.24f), 0.55f, Lamp);
        // Selects Body again, since the buoy was put on the Prize part.
        At(Body).Pair(Shell.Wrap(Tube([V(0, 0, 0), V(0.25f, -0.02f, 0), V(0.55f, 0.12f, 0)], [0.06f, 0.1f, 0], 6, 6), 0, 28, 0.07f)
            .Tone(Bone));
        Grow(2.1f);
    }

    protected override (Vector3, float)? Face => (V(0, 1.5f, 0), 3.2f);

    protected override bool IsBoss => true;
}
