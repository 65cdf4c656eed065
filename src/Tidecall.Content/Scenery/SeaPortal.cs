using Tidecall.Content.World;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>The portal between two seas: a whirl in a ring of stones.</summary>
public static class SeaPortal
{
    private const float Radius = 7.1f, Height = StoneGate.Middle;

    /// <param name="lighthouse">That of the sea behind: so the fleet is sure to see it shine before it leaves.</param>
    public static SceneObject Make(SceneObject? lighthouse = null)
    {
        var skin = new Rig(Fineness.CloseUp);
        skin.Put(ShapeMaker.Grid(32, 8, true, (u, v) => V(MathF.Sin(u * MathF.Tau), MathF.Cos(u * MathF.Tau), 0) * v)
            .Paint(point => point / 2 + V(0.5f, 0.5f, 0)).Size(Radius).Move(0, Height, 0).Ink(0));
        var disc = skin.Bake("Whirl", shade: 0, castsShadow: false);
        var whirl = new MeshRenderer { Mesh = disc, SharedMaterials = [new() { Shader = Shaders.Whirl }] };
        var halo = new Flare { Size = 13, Facing = Facing.Object, Color = Color.Hex(0x7A6BFF, 0.42f) };

        var glints = new ParticleSystem
        {
            Shape = EffectShape.Star, IsLooping = true, IsLocal = true, Rate = 30, Emitter = EmitterShape.Hoop, Extents = new(Radius),
            Lifetime = (0.5f, 1.1f), Speed = 0.6f, Size = (0.3f, 0.65f), Spin = (-90, 90), Color = new(0.6f, 0.95f, 1), Light = 0.9f,
        };
        var gate = new SceneObject("Gate")
        {
            new StoneGate().ToProp("Stones"),
            new SceneObject("Skin") { whirl },
            new SceneObject("Light") { glints }.At(0, Height, -1.2f),
            new SceneObject("Halo") { halo }.At(0, Height, -1.5f),
            new SceneObject("Surf") { new SeaMark { Kind = SeaMarkKind.Shore, Radius = new(11, 5) } },
            new SceneObject("Gleam") { new SeaMark { Kind = SeaMarkKind.Glow, Radius = new(7, 12), Strength = 0.9f } }.At(0, 0, -8),
        };
        if (lighthouse is not null)
            gate.Add(lighthouse.At(-8.5f, 0, 12).Sized(2.2f));
        return Rising(gate);
    }

    /// <summary>A portal appears in plain view, so it grows out of the water.</summary>
    private static SceneObject Rising(SceneObject gate)
    {
        var portal = new SceneObject("Portal") { gate };
        portal.AddAnimation(new ClipBuilder("Rise").Eased(Ease.OutBack).Scale(gate.Name, (0, 0.01f), (1.1f, 1)));
        return portal;
    }
}
