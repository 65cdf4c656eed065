/*
 * Builds a looping bank of clouds from two baked meshes and one shared material. Make lays them
 * out in rows of eight, each row higher, larger and shifted sideways, and Cloud sculpts a mesh
 * from seven overlapping puffs. Fixed random seeds give the same sky on each build, but adding or
 * reordering random draws rearranges it.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.World;

/// <summary>Rows of clouds at growing height far ahead, so that every camera finds some over its horizon.</summary>
internal static class CloudBank
{
    private const int PerRow = 8;

    private static readonly float[] Puffs = [3.0f, 4.6f, 7.2f, 5.4f, 8.4f, 5.6f, 3.4f];

    public static SceneObject Make(Color tint, int rows = 3)
    {
        Mesh[] meshes = [Cloud(1), Cloud(2)];
        var material = new Material
        {
            Values = { [Shaders.Haze] = 0.28f, [Shaders.Tint] = tint },
            DisabledPasses = [Shaders.ShadowPass, Shaders.OutlinePass],
        };

        var bank = new SceneObject("Clouds");
        var random = new Random(8);
        for (var i = 0; i < rows * PerRow; i++)
        {
            var row = i / PerRow;
            // Row 0 runs from -192 to 144 before the jitter of -10 to 9; the shift of 20 keeps
            // rows from lining up.
            var x = (i % PerRow - PerRow / 2f) * 48 + row * 20 + random.Next(-10, 10);
            var cloud = new SceneObject("Cloud") { new MeshRenderer { Mesh = meshes[i % 2], SharedMaterials = [material] } };
            cloud.At(x, 11 + row * 20 + random.Next(9), 265 + random.Next(-25, 10));
            bank.Add(cloud.Sized(0.55f + row * 0.2f + random.NextSingle() * 0.35f));
        }

        // The last key equals the first, so the loop closes without a jump.
        bank.AddAnimation(new ClipBuilder("Drift").Looping().Move("", (0, 0, 0, 0), (150, 50, 0, 0), (300, 0, 0, 0)));
        return bank;
    }

    private static Mesh Cloud(int seed)
    {
        var (rig, random) = (new Rig(Fineness.Game), new Random(seed));
        for (var i = 0; i < Puffs.Length; i++)
        {
            // The seed turns the list of sizes: seed 1 starts at 7.2, seed 2 at 8.4. Each size
            // then varies by up to a tenth.
            var size = Puffs[(i + seed * 2) % Puffs.Length] * (0.9f + random.NextSingle() * 0.2f);
            rig.Put(rig.Ball(size * 1.12f, size, size * 0.8f, 5)
                .Map(point => point with { Y = point.Y < 0 ? point.Y * 0.25f : point.Y })
                .Move((i - 3) * 4.3f, random.NextSingle() * 0.6f, random.NextSingle() * 4 - 2)
                .Paint(Hex(0xDCEBFF), White).Glow(0.08f).Ink(0));
        }

        return rig.Bake($"Cloud {seed}", shade: 0.35f, castsShadow: false);
    }
}
