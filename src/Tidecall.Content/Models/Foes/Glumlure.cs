/*
 * Models the toothy lamp fish and the count, a boss made from it. The protected constructor builds
 * everything for both and takes the root of the rod as a parameter, because the count needs the
 * top of his head for a hat. CountGlumlure then adds hat and bow tie and grows the whole.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>Purple, mostly teeth, with a teal lamp.</summary>
public class Glumlure : Foe
{
    protected static readonly Blob Head = new(V(0, 1.02f, 0), V(1.22f, 1.2f, 1.12f));

    public Glumlure(Fineness fineness) : this(fineness, rodRoot: Head.At(0, 72))
    {
    }

    protected Glumlure(Fineness fineness, Vector3 rodRoot) : base(fineness, Head.Center, new Motion(V(3, 4, 3), V(-16, 0, 0), V(10, 0, 0)))
    {
        var (purple, teal) = (Hex(0x8536DB), Hex(0x3BF0DC));
        Put(Ball(Head, 7).Paint(Hex(0x5122A8), Hex(0xA65BFF)).Wet(0.4f));
        Put(new[] { 62f, 40, 18 }.Select(up => Head.Plant(Cone(0.24f, 0.5f, 5).Size(0.4f, 1, 1), 180, up, -0.05f).Tone(teal * 0.85f)));
        Glare(Body, Head.At(29, 34, -0.12f), 0.3f, purple * 0.8f, slant: 22);
        // Six teeth above mean five below, eleven in all.
        Maw(Body, Head, -8, new(0.88f, 0.4f), 6, Hex(0xB07CF5), toothLength: 1.05f);
        Fins(Head, 0.75f, purple, teal);

        // The lamp's place is reckoned from the root, so rod, ball and light move together when a
        // subclass shifts it.
        var lamp = rodRoot + V(0, 0.55f, 1.15f);
        Limb("Rod", Body, rodRoot, new Motion(V(7, 0, 9), V(-35, 0, 0), V(26, 0, 0), Lag: 0.25f)).Put(
            Tube([rodRoot - V(0, 0.1f, 0), rodRoot + V(0, 0.7f, 0.2f), lamp + V(0, 0.5f, -0.3f), lamp], [0.1f, 0.06f, 0.04f], 6, 9)
                .Tone(purple),
            Ball(0.24f, 4).Move(lamp).Paint(teal * 0.85f, teal).Glow(0.5f).Ink(0.6f));
        Light("Lure", lamp, 0.9f, teal);
    }

    /// <summary>
    /// The count inherits this, so the boss's usual 0.9 does not apply to him.
    /// </summary>
    protected override float Lunge => 0.3f;
}

/// <summary>A Glumlure of good family: top hat and bow tie.</summary>
public sealed class CountGlumlure : Glumlure
{
    public CountGlumlure(Fineness fineness) : base(fineness, rodRoot: Head.At(-55, 58))
    {
        var (silk, ribbon) = (Hex(0x3A357F), Hex(0xF0503F));
        var brim = Head.At(90, 78, -0.06f);
        // The map bends only points below 0.11, which is the brim: at its edge, 0.9 out, it rises
        // by 0.9 * 0.9 * 0.2 = 0.16 while the crown stays straight.
        Shape[] hat =
        [
            Lathe(16, (0.5f, 0), (0.9f, 0.02f), (0.9f, 0.09f), (0.54f, 0.1f), (0.55f, 0.6f), (0.64f, 1.15f), (0, 1.17f))
                .Map(point => point + V(0, point.Y < 0.11f ? point.X * point.X * 0.2f : 0, 0)).Tone(silk).Wet(0.5f),
            Lathe(16, (0.57f, 0.12f), (0.57f, 0.36f)).Tone(ribbon),
        ];
        // Named Prize because Foe.Sink needs such a part. The hat is tilted around its own origin
        // before it is moved to the head.
        Part(Prize, Body, brim).Put(hat.Select(shape => shape.Turn(-8, 0, -10).Move(brim)));

        var knot = Head.At(0, -36, 0.22f);
        // Each cone is lowered by its height, which brings its tip to the origin, then laid on its
        // side, so that both tips meet in the knot.
        At(Body).Put(Ball(0.13f).Move(knot + V(0, 0, 0.05f)).Tone(Gold))
            .Pair(Cone(0.24f, 0.52f, 8).Size(1, 1, 0.5f).Move(0, -0.52f, 0).Turn(0, 0, 90).Move(knot).Tone(ribbon));
        Grow(1.9f);
    }

    protected override (Vector3, float)? Face => (V(0, 1.85f, 0), 3.7f);

    protected override bool IsBoss => true;
}
