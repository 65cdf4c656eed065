/*
 * Supplies the pool settings for coins, with a template sculpted and animated in code. The face
 * spins on its own object while the drop clip moves its parent, so the two animations don't
 * overwrite each other.
 */
using Tidecall.Game.World;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.World;

public sealed class Coins : IContentModule
{
    public void Build(ContentWriter content) => content.Settings(new CoinPoolSettings { Template = Template(), PoolSize = 30 });

    private static Coin Template()
    {
        var rig = new Rig(Fineness.CloseUp);
        Vector2[] fish = [new(-0.17f, 0), new(-0.02f, 0.1f), new(0.09f, 0.03f), new(0.19f, 0.1f), new(0.19f, -0.1f), new(0.09f, -0.03f),
            new(-0.02f, -0.1f)];
        // The profile starts and ends on the axis, which closes the disc. It is turned upright
        // before painting, so that the distance in x and y is the radius: beyond 0.25 lies the
        // rim.
        rig.Put(
            rig.Lathe(12, (0, -0.03f), (0.26f, -0.03f), (0.32f, -0.06f), (0.37f, 0), (0.32f, 0.06f), (0.26f, 0.03f), (0, 0.03f)).Turn(90)
                .PaintFaces((middle, _) => middle.AsVector2().Length() > 0.25f ? Hex(0xFFD23A) : Hex(0xF79A1E)).Wet(0.9f).Glow(0.2f),
            rig.Plate(0.13f, 0, fish).Paint(Hex(0xFFF2A0)).Ink(0));

        var face = rig.ToProp("Face").Sized(1.4f).At(0, 0.3f, 0);
        face.AddAnimation(new ClipBuilder("Spin").Looping().Eased(Ease.Linear).Turn("", (0, 0, 0, 0), (1.1f, 0, 360, 0)));
        var coin = new SceneObject("Coin")
        {
            new SceneObject("Bob") { face, new Flare { Size = 0.9f, Color = Color.Hex(0xFFB52E, 0.35f) } },
            new SceneObject("Ripple") { new SeaMark { Radius = new(0.9f), Strength = 0 } },
        };
        // The paths must match the child names above. The coin dips, bounces and settles within
        // 0.6 seconds while the ripple fades from 0.9.
        var drop = new ClipBuilder("CoinOnWater_Drop")
            .Move("Bob", (0, 0, 0, 0), (0.1f, 0, -0.4f, 0), (0.32f, 0, 0.25f, 0), (0.6f, 0, 0, 0))
            .Value<SeaMark>("Ripple", mark => mark.Strength, (0, 0.9f), (0.6f, 0));
        var animator = coin.AddAnimator(new ControllerBuilder("Coin").State("Flying").State(drop));
        return coin.Add(new Coin { Animator = animator, MagnetOffset = new(0, 1.4f, 0) });
    }
}
