/*
 * Models the stone ring that SeaPortal sets around its whirl: sixteen blocks with runes, then
 * boulders and horns at the sides and a crystal on top. All of it is built in the constructor, so
 * a new instance is ready for ToProp.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>The gate between two seas: a ring of carved stones, 14 m across, with glowing runes and golden horns.</summary>
internal sealed class StoneGate : Land
{
    /// <summary>
    /// Height of the ring's centre above the water. SeaPortal places the whirl by it too, so both
    /// stay concentric.
    /// </summary>
    public const float Middle = 6;

    private const int Stones = 16;

    public StoneGate() : base(Fineness.Boss)
    {
        for (var stone = 0; stone < Stones; stone++)
        {
            // Every fourth stone is larger, which puts the large ones at top, bottom and both
            // sides; shades alternate between 0.85 and 1.05.
            var (isLarge, shade) = (stone % 4 == 0, 0.85f + 0.2f * (stone % 2));
            Shape[] block =
            [
                Box(2.55f, isLarge ? 1.9f : 1.5f, isLarge ? 2.1f : 1.7f, 0.18f).Taper(1.12f, 1).Tone(Hex(0x5B5FB0) * shade),
                Box(0.55f, 0.62f, 0.2f, 0.08f).Turn(0, 0, 45).Move(0, 0, isLarge ? -1.05f : -0.86f).Paint(Hex(0x5CF2FF)).Glow(1).Ink(0),
            ];
            // The order matters: out by 7.6, turned about the origin, then up by Middle. The top
            // stone lands at y 13.6 and the lowest at -1.6, under water.
            Put(block.Select(shape => shape.Move(0, 7.6f, 0).Turn(0, 0, stone * 360f / Stones).Move(0, Middle, 0)));
        }

        Pair(
            Boulder(2.4f, 2.6f, 2.4f, 5, top: Grass).Move(7.9f, 0.2f, 0.2f),
            Boulder(1.7f, 1.3f, 1.5f, 9).Move(10, 0.1f, -0.8f),
            Tube([V(7.8f, 8.5f, 0), V(9.8f, 10.2f, 0), V(9.7f, 12.6f, 0), V(8.5f, 14, 0)], [0.65f, 0.52f, 0.34f, 0.02f], 7, 8)
                .Paint(Gold * 0.85f, Hex(0xFFF0A0)).Wet(0.6f));
        Put(Plate(0.7f, 0.15f, new(0, -1), new(0.9f, 0.1f), new(0.5f, 1.1f), new(0, 1.9f), new(-0.5f, 1.1f), new(-0.9f, 0.1f))
            .Move(0, 15.3f, -0.3f).Paint(Hex(0x1FB8E0), Hex(0xD8FFFF)).Glow(0.8f).Wet(0.8f));
    }
}
