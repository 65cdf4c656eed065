/*
 * Models a gull from a body and two wing parts, then animates it with two looping clips: one rolls
 * the wings, the other turns a parent object so that the bird circles. Wing names the parts for
 * the constructor and for the clip alike, so the clip finds them.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>Life for an empty sky.</summary>
internal sealed class Gull : Rig
{
    private Gull() : base(Fineness.Game)
    {
        var white = Hex(0xFFFDF6);
        Put(
            Ball(0.16f, 0.15f, 0.46f, 3).Paint(Hex(0xD8E6FF), white),
            Ball(0.13f, 0.12f, 0.15f, 2).Move(0, 0.08f, 0.46f).Paint(white),
            Cone(0.05f, 0.2f).Turn(90).Move(0, 0.06f, 0.58f).Paint(Hex(0xFFA62E)));
        foreach (var side in Sides)
        {
            Part(Wing(side), Root, V(side * 0.1f, 0.05f, 0)).Put(
                Sheet(1, 4, (u, v) =>
                    V(0.1f + v * 1.25f, 0.05f + 0.16f * MathF.Sin(v * 2.6f), 0.2f - 0.25f * v * v - u * 0.36f * (1 - v * 0.75f)), 0.05f)
                    .PaintFaces((at, _) => at.X > 1 ? Hex(0x4A5A8C) : white).OnSide(side));
        }
    }

    /// <summary>A gull that flies round its object, beating its wings and gliding in turns.</summary>
    public static SceneObject Circling(float radius, float seconds)
    {
        var bird = new Gull().ToFigure("Gull");
        // Off centre by the radius and with its beak along Z, the bird points along the circle and
        // not across it.
        bird.LocalPosition = V(-radius, 0, 0);
        // Two beats take 1.2 seconds, then the wings stay level until a quarter of the round: 3.8
        // seconds of gliding when a round takes 20. A round must last over 4.8 seconds to keep the
        // last key behind the others.
        var flight = new ClipBuilder("Beat").Looping().Smooth();
        foreach (var side in Sides)
            flight.Roll(Wing(side), (0, 0), (0.2f, side * 32), (0.45f, side * -24), (0.7f, side * 32), (0.95f, side * -24), (1.2f, 0),
                (seconds / 4, 0));
        bird.AddAnimation(flight);

        var circle = new SceneObject("Circle") { new SceneObject("Round") { bird } };
        circle.AddAnimation(new ClipBuilder("Circle").Looping().Turn("Round", (0, 0, 0, 0), (seconds, 0, 360, 0)));
        return circle;
    }

    private static string Wing(int side) => side < 0 ? "Left wing" : "Right wing";
}
