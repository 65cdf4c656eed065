/*
 * Models the warm reefs' scenery from parametric shapes: each public method adds one finished
 * piece to the Land it is called on through Put and returns nothing. SeaScenery therefore makes a
 * fresh instance for each piece and calls one method on it, once at near and once at far fineness.
 * Positions are plain constants or come from a Random with a fixed seed, so both runs lay a piece
 * out alike. PalmIsle, Stack and Reef take a seed to give variants.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>The pieces of the reefs under the noon sun.</summary>
internal sealed class ParasolAtolls(Fineness fineness) : Land(fineness)
{
    /// <summary>
    /// Reef walks this palette from its seed and wraps around: seed 1 takes entries 1, 2, 3 and
    /// seed 3 takes 3, 4, 0.
    /// </summary>
    private static readonly Vector3[] Corals = [Hex(0xFF6F91), Hex(0xFFA23E), Hex(0xB06BFF), Hex(0xFF4F7B), Hex(0xFFD24A)];

    public void PalmIsle(int seed)
    {
        // The last two shapes are one chest: the lathe is a barrel 1.12 long, laid on its side by
        // the 90 degree turn, then given the box's own turn and x and z so that it forms the lid.
        // Its gold band is picked by Y before the turns, while Y still runs along the barrel.
        Put(
            Beach(5.6f, 1.5f, 4.8f, seed),
            Meadow(3.7f, 2.35f, 3.1f, seed + 4).Move(0.2f, 0.05f, 0.2f),
            Boulder(1.3f, 1.2f, 1.1f, seed).Move(2.9f, 1, -1.9f),
            Boulder(0.9f, 0.8f, 0.7f, seed + 7).Move(-3.5f, 0.7f, -1.6f),
            Box(1.1f, 0.6f, 0.75f, 0.06f).Turn(0, 20).Move(-1.6f, 1.2f, -3).Paint(Hex(0x9A5B34)),
            Lathe(8, (0, -0.56f), (0.38f, -0.56f), (0.38f, -0.1f), (0.38f, 0.1f), (0.38f, 0.56f), (0, 0.56f))
                .PaintFaces((at, _) => MathF.Abs(at.Y) < 0.1f ? Gold : Hex(0xC0703C)).Turn(0, 0, 90).Turn(0, 20).Move(-1.6f, 1.5f, -3));
        // Headings step by 83 degrees, so seed 1 puts the four bushes at 50, 133, 216 and 299.
        Put(Enumerable.Range(0, 4).Select(bush => Bush(Toward(seed * 50 + bush * 83) * 2 + V(0, 1.9f, 0), bush)));
        Palm(V(-0.9f, 2.1f, 0.2f), 4.8f, 1.7f, 263, seed);
        Palm(V(1.1f, 2, 0.6f), 3.9f, 1.6f, 69, seed + 1);
        Palm(V(0.3f, 2.1f, -0.8f), 3, 1.2f, 166, seed + 2);
    }

    public void Arch()
    {
        // Grass grows only on faces that look upwards and lie above y 2. The mix runs from 0.26 at
        // a normal of 0.55 to 0.8 on level ground.
        Put(
            Span(rough: 0.55f).PaintFaces((at, normal) => normal.Y > 0.55f && at.Y > 2
                ? Mix(Grass, LightGrass, normal.Y * 1.2f - 0.4f)
                : Mix(DarkRock, Rock, at.Y / 6 + normal.X * 0.15f)),
            Boulder(2, 1.5f, 1.8f, 5).Move(-5.6f, 0.3f, -0.8f),
            Boulder(1.6f, 2, 1.5f, 6).Move(5.9f, 0.3f, 0.8f));
        // Four vines hang from y 5.6, alternately 1.6 and 2.6 long. The factor (1 - v) narrows the
        // sheet to a point at its lower end.
        Put(Enumerable.Range(0, 4).Select(vine =>
            Sheet(1, 4, (u, v) =>
                V(-1.6f + vine * 1.1f + (u - 0.5f) * 0.35f * (1 - v), 5.6f - v * (1.6f + vine % 2), -0.7f - 0.1f * v), 0.05f)
                .Paint(LightGrass * 0.8f, Grass).Windy(0.3f)));
        Palm(V(1.6f, 7, 0.2f), 2.4f, 1, 57, 4);
    }

    /// <summary>
    /// Ledges are piled from below the water upwards, with top and radius carried from one to the
    /// next. All draws come from one Random, so an added or reordered draw changes every ledge
    /// after it.
    /// </summary>
    public void Stack(int seed)
    {
        var (random, top, radius) = (new Random(seed), V(0, -0.8f, 0), 2.6f);
        foreach (var (height, widening) in new[] { (1.5f, 0.8f), (2.3f, 0.74f), (1.1f, 1.3f), (1.5f, 1.06f) })
        {
            Put(Ledge(radius, height, random.Next(20)).Turn(random.Next(-4, 5), random.Next(360), random.Next(-4, 5)).Move(top));
            // The climb is 0.94 of the ledge's height rather than all of it, which leaves some
            // overlap for the tilts of up to 4 degrees.
            top += V(random.NextSingle() * 0.6f - 0.3f, height * 0.94f, random.NextSingle() * 0.4f - 0.2f);
            radius *= widening;
        }

        // After the loop top is at about y 5.2 and radius is about 2.12, so turf and palm follow
        // any change to the ledges.
        Put(Turf(radius, seed).Move(top), Ledge(1.3f, 1.5f, seed + 3).Move(2.5f, -0.6f, -0.9f),
            Ledge(0.9f, 1.1f, seed + 5).Move(-2.4f, -0.6f, -1));
        Palm(top + V(0.2f, 0.3f, 0), 3, 1.2f, seed * 57, seed);
    }

    public void Reef(int seed)
    {
        Put(Boulder(1.9f, 0.9f, 1.5f, seed, Hex(0xC79AC8)), Boulder(1, 0.7f, 0.9f, seed + 2, Hex(0xC79AC8)).Move(1.8f, 0, 0.6f));
        for (var i = 0; i < 3; i++)
        {
            var paint = Corals[(i + seed) % Corals.Length];
            // The first coral stands in the middle and the other two 1.25 out, each thinner than
            // the last. The lathe's profile ends lower and further in than its rim, which gives
            // the sponge a hollow mouth.
            Put(
                Branch(V(0, -0.3f, 0), Vector3.UnitY, 0.27f - i * 0.03f, 2, new Random(seed * 9 + i))
                    .Smooth(70).Paint(paint * 0.72f, Mix(paint, White, 0.45f))
                    .Move(Toward(i * 130 + seed * 57) * (i == 0 ? 0 : 1.25f) + V(0, 0.5f, 0)),
                Lathe(8, (0.18f, -0.3f), (0.25f, 0.5f), (0.34f, 1 + i * 0.25f), (0.26f, 1.06f + i * 0.25f), (0.15f, 0.7f))
                    .Move(-1.4f + i * 0.42f, 0.1f, -0.9f - i % 2 * 0.3f).Paint(Hex(0x1FA7B8), Hex(0x9DF5E2)));
        }
    }

    public void Temple()
    {
        // Each step is 0.9 high but rises only 0.45, so the steps sink into each other. The top
        // one ends at 1.15, where the columns stand.
        Put(Enumerable.Range(0, 3)
            .Select(step => Box(8.2f - step, 0.9f, 6 - step * 1.1f, 0.1f).Move(0, -0.2f + step * 0.45f, 0).Tone(Stone)));
        // The two columns at z 1.2 reach y 5.35 and carry the beam, whose underside is at 5.325.
        // The two at the front are broken short and carry nothing.
        Put(
            Column(-2.4f, 1.2f, 4.2f), Column(2.4f, 1.2f, 4.2f), Column(-2.4f, -1.2f, 2.3f), Column(2.5f, -1.3f, 3.2f, lean: 5),
            Box(6.4f, 0.75f, 1.3f, 0.1f).Move(0, 5.7f, 1.2f).Tone(Stone),
            Plate(0.9f, 0.1f, new(-3.1f, 0), new(3.1f, 0), new(0, 1.55f)).Move(0, 6.05f, 1.2f).Tone(Stone),
            Ball(0.5f, 0.5f, 0.15f, 3).Move(0, 6.65f, 0.72f).Paint(Hex(0x22C3C9)).Glow(0.7f),
            Boulder(1.1f, 0.8f, 1, 3, Stone).Move(4.6f, 0.1f, -1.6f),
            Bush(V(-2.9f, 6.2f, 0.8f), 1), Bush(V(2.7f, 6.2f, 0.8f), 2), Bush(V(-1.1f, 1.35f, -1.5f), 3), Bush(V(1.2f, 1.35f, -1.6f), 4));

        // The shaft runs from y 0.38 to height - 0.4, so a height must exceed 0.78 or the profile
        // folds back on itself.
        Shape Column(float x, float z, float height, float lean = 0) =>
            Lathe(10, (0.66f, 0), (0.66f, 0.3f), (0.48f, 0.38f), (0.42f, height - 0.4f), (0.62f, height - 0.2f), (0.64f, height),
                (0, height))
                .Turn(lean, 0, lean).Move(x, 1.15f, z).Tone(Stone);
    }

    public void ParasolBeach()
    {
        // Slice gets the same count as Turned, and an even one, so that the two colours still
        // alternate where the ball closes.
        Put(
            Beach(5.8f, 1.1f, 4.4f, 6),
            Turned(6, (0, -0.4f), (0.34f, -0.22f), (0.42f, 0), (0.34f, 0.22f), (0, 0.4f)).Smooth()
                .PaintFaces((at, _) => Slice(at, 6) % 2 == 0 ? Coral : White).Turn(40).Move(0.2f, 1.25f, -2.3f));
        foreach (var (place, paint, lean) in new[] { (V(-2.4f, 0.7f, -0.6f), Coral, 12f), (V(2.3f, 0.7f, -0.9f), Oilskin, -14f),
            (V(0, 1, 1.6f), Hex(0xB06BFF), 3f) })
        {
            // Pole and canopy are built around the origin, leaned by the same angle and only then
            // moved. They tip about the pole's foot and stay joined.
            Put(
                Rod(V(0, -0.3f, 0), V(0, 3.3f, 0), 0.07f).Paint(Cream).Turn(0, 0, lean).Move(place),
                Turned(10, (0, 2.6f), (1.8f, 2.4f), (1.25f, 2.85f), (0, 3.2f)).Smooth(30)
                    .PaintFaces((at, _) => Slice(at, 10) % 2 == 0 ? paint : Cream).Turn(0, 0, lean).Move(place),
                Box(0.9f, 0.1f, 1.7f).Turn(-9, lean * 2).Move(place + V(0.2f, 0.18f, -0.9f)).Tone(Mix(paint, White, 0.3f)));
        }
    }

    /// <summary>
    /// The tower carries no burning lamp; SeaScenery hangs that on as a separate object.
    /// </summary>
    public void DarkLighthouse()
    {
        Put(Boulder(3.4f, 2.4f, 3, 11, top: Grass).Move(0, 0.2f, 0), Boulder(1.8f, 1.2f, 1.6f, 12).Move(3.1f, 0.1f, -1));
        Lighthouse(Coral, Hex(0x5E7BD0));
    }

    /// <summary>Branching coral: a few forks, fat and rounded.</summary>
    private Shape Branch(Vector3 from, Vector3 direction, float radius, int forks, Random random)
    {
        // Length follows thickness. A segment tapers to 0.78 of its radius and its children start
        // at 0.74, so they fit inside its end.
        var to = from + direction * radius * 4.2f;
        var branch = Tube([from, to], [radius, radius * 0.78f], 6, 1, caps: false);
        // Tubes have no caps, so a ball slightly wider than the segment closes each last tip.
        if (forks == 0)
            return branch.Join(Ball(radius * 1.05f, 1).Move(to));
        // The bound is inclusive: 2 forks give three children, each of those two, hence 10
        // segments and 6 tips.
        for (var fork = 0; fork <= forks; fork++)
        {
            // The jitter stays below 70 degrees while children are at least 120 apart, so they
            // can't swap places or coincide.
            var outwards = Toward(random.Next(70) + fork * 360f / (forks + 1), 18) * 0.8f;
            branch.Join(Branch(to, Vector3.Normalize(direction + outwards), radius * 0.74f, forks - 1, random));
        }

        return branch;
    }
}
