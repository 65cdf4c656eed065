/*
 * Shows figures on a small sea and pictures them in motion or in rows. FigureScene owns the camera
 * and the list of placed figures; the scenes derived from it choose who stands where and which
 * moves to play. The usual path is Clear, Look where the view is set anew, Place, TurnRound and
 * then Perform. TurnRound and Perform act on whatever the list holds at that time, so figures must
 * be placed first and the previous ones cleared.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Models;
using Tidecall.Content.World;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Testbed;

/// <summary>A sea to show figures on, turning and playing their moves.</summary>
public abstract class FigureScene : TestScene
{
    /// <summary>
    /// Holds the copies made by Place; turning, moves and clearing all work from this list.
    /// </summary>
    private readonly List<SceneObject> shown = [];
    private Camera? camera;

    /// <summary>
    /// Builds a template for Place to copy, with ride, sailor and foam together in one object.
    /// </summary>
    protected static SceneObject Rider(HeroClass hero, Gender gender)
    {
        var ride = Figures.RideOf(hero);
        var sailor = Figures.Of(hero, gender).EntityTemplate;
        // The sailor is put beside the ride and not inside it, so the ride's offset for its rider
        // has to be set here by hand.
        sailor.LocalPosition = ride.CharacterContainerOffset;
        var foam = new SeaMark { Kind = SeaMarkKind.Hull, Radius = new Vector2(1.6f, 2.1f) };
        return new SceneObject(hero.Name) { ride.EntityTemplate, sailor, foam };
    }

    /// <summary>
    /// Points the camera, building it on the first call together with the sky and the sea. Later
    /// calls merely move it, so a scene may call this for every hero without stacking up seas.
    /// </summary>
    protected void Look(Vector3 from, Vector3 at, float fieldOfView)
    {
        if (camera is null)
        {
            camera = Host.Add(new SceneObject("Camera")).Add(new Camera { Curvature = 0.00045f, Setups = [RenderSetups.Voyage()] });
            Host.Add(SeaLook.ParasolAtolls.Heaven());
            Host.Add(new SceneObject("Sea") { new SeaRenderer(), new TimeWater() });
        }

        (camera.Object.Position, camera.FieldOfView) = (from, fieldOfView);
        camera.Object.LookAt(at);
    }

    /// <summary>
    /// Poses a copy and leaves the template's own place and angle alone. The figure stands at
    /// height 0, with yaw in degrees.
    /// </summary>
    protected void Place(SceneObject template, float x, float z, float yaw)
    {
        var figure = template.Copy();
        (figure.Position, figure.LocalEuler) = (new Vector3(x, 0, z), new Vector3(0, yaw, 0));
        shown.Add(figure);
    }

    /// <summary>
    /// Destroys the placed figures and empties the list, so that later turns and moves don't touch
    /// destroyed objects. The camera, sky and sea stay.
    /// </summary>
    protected void Clear()
    {
        shown.ForEach(figure => figure.Destroy());
        shown.Clear();
    }

    /// <summary>One whole turn, with a picture from the front and one from behind.</summary>
    protected void TurnRound(string name)
    {
        Step(name);
        Host.Run(0.5f);
        Picture(name);
        // 120 steps of 3 degrees make 360, so the figures end facing as they began. Step 60 is at
        // 180 degrees, which gives the picture from behind.
        for (var step = 1; step <= 120; step++)
        {
            shown.ForEach(figure => figure.Rotation *= Rotations.Euler(0, 3, 0));
            Host.Frames();
            if (step == 60) Picture($"{name}-back");
        }
    }

    /// <summary>Plays each move on whoever knows it, with a picture at its telling moment.</summary>
    protected void Perform(string name, params (string Move, float Moment)[] moves)
    {
        // Gathered from all placed figures and what is below them, so a ride and its sailor can
        // each answer to a move.
        var animators = shown.SelectMany(figure => figure.GetAllBelow<Animator>()).ToList();
        foreach (var (move, moment) in moves)
        {
            Step($"{name}: {move}");
            // Figures in one picture may know different moves. Those without this one are left
            // out, but at least one must remain, as the longest length is taken from this list
            // below.
            var able = animators.FindAll(animator => animator.HasState(move));
            Check($"somebody knows {move}", able.Count > 0);
            able.ForEach(animator => animator.SetTrigger(move));
            Host.Run(moment);
            Picture($"{name}-{move.ToLowerInvariant()}");
            // Runs out the rest of the longest move plus a 0.4 pause, so the next trigger doesn't
            // cut it short. With a length of 1.5 and a moment of 0.5 that is another 1.4. The
            // length is read after the moment has run, when the triggered state has had time to
            // become the current one.
            Host.Run(able.Max(animator => animator.GetCurrentState().Length) - moment + 0.4f);
        }
    }
}

/// <summary>
/// Shows each hero class twice, in its default gender near the camera and in the other one further
/// back. Both are on screen for the same moves, so one set of pictures covers the two.
/// </summary>
public sealed class CrewScene : FigureScene
{
    protected override void Play()
    {
        foreach (var hero in HeroClasses.All)
        {
            Clear();
            Look(new Vector3(0, 5.5f, -14), new Vector3(0, 1.3f, 0), 40);
            Place(Rider(hero, hero.DefaultGender), -0.9f, -2.6f, 160);
            Place(Rider(hero, hero.DefaultGender == Gender.Male ? Gender.Female : Gender.Male), 1.4f, 3, 195);
            TurnRound(hero.Key);
            Perform(hero.Key, (Move.Attack, Move.StrikeTime), (Move.Cast, 0.5f), (Move.Guard, 0.5f), (Move.Hit, 0.08f), (Move.Dunk, 1.3f),
                (Move.Return, 0.4f), (Move.Surfing, 0.6f), (Move.AppearFromPortal, 0.9f), (Move.IdlePopup, 2.9f), (Move.LevelUp, 0.6f),
                (Move.Victory, 0.3f), (Move.Defeat, 1.7f));
        }
    }
}

/// <summary>
/// Takes the monsters two at a time under one camera. Pictures and steps carry the key of the first
/// of the pair, and a move passes if either of the two knows it.
/// </summary>
public sealed class MonstersScene : FigureScene
{
    protected override void Play()
    {
        Look(new Vector3(0, 8, -15), new Vector3(0, 1.2f, 0), 42);
        foreach (var pair in Monsters.All.Chunk(2))
        {
            Clear();
            Place(Figures.Of(pair[0]).EntityTemplate, -0.7f, -3.4f, 168);
            // With an odd number of monsters the last chunk holds one, and the pattern then
            // doesn't match.
            if (pair is [_, var second])
                Place(Figures.Of(second).EntityTemplate, 0.9f, 3, 192);
            TurnRound(pair[0].Key);
            Perform(pair[0].Key, (Move.Attack, Move.StrikeTime), (Move.Cast, 0.5f), (Move.Hit, 0.08f), (Move.Death, 0.6f),
                (Move.Spawn, 0.3f), (Move.Laugh, 0.3f), (Move.Dive, 0.5f));
        }
    }
}

/// <summary>
/// Gives each boss the stage alone, with a camera further back than the crew and the monsters get.
/// </summary>
public sealed class BossesScene : FigureScene
{
    protected override void Play()
    {
        Look(new Vector3(0, 11, -28), new Vector3(0, 3.6f, 0), 41);
        foreach (var boss in Bosses.All)
        {
            Clear();
            Place(Figures.Of(boss).EntityTemplate, 0, 0, 175);
            TurnRound(boss.Key);
            Perform(boss.Key, (Move.Attack, Move.StrikeTime), (Move.Cast, 0.5f), (Move.Death, 1.3f), (Move.Spawn, 1), (Move.Laugh, 0.3f));
        }
    }
}

/// <summary>Figures as the fight's camera sees them, and everybody's portrait.</summary>
public sealed class LineUpScene : FigureScene
{
    protected override void Play()
    {
        Look(new Vector3(0, 16.5f, -25), new Vector3(0, 1, 5.4f), 38);
        // The first three heroes stand at x -4, 0 and 4 with z 2. From index 3 on they are 4.6
        // apart at z -3, so 3 and 4 get -2.3 and 2.3, in the gaps of the first row.
        foreach (var (index, hero) in HeroClasses.All.Index())
            Place(Rider(hero, hero.DefaultGender), index < 3 ? index * 4 - 4 : index * 4.6f - 16.1f, index < 3 ? 2 : -3, 0);
        // Rows of four, centred on x 0, 7 further back each time and spaced 0.6 wider. Index 5 is
        // column 1 of row 1: x is -0.5 * 4.0 = -2 and z is 17.
        foreach (var (index, monster) in Monsters.All.Index())
            Place(Figures.Of(monster).EntityTemplate, (index % 4 - 1.5f) * (3.4f + index / 4 * 0.6f), 10 + index / 4 * 7, 180);

        // Three portraits for each class in a row: female, male, then the ride.
        var avatars = HeroClasses.All.SelectMany(hero => new[]
            { Figures.Of(hero, Gender.Female).Avatar, Figures.Of(hero, Gender.Male).Avatar, Figures.RideOf(hero).Avatar });
        var foes = Bosses.All.Select(Figures.Of).Concat(Monsters.All.Select(Figures.Of)).Select(foe => foe.Avatar);
        Host.Run(0.5f);
        Picture("fight");
        ShowPortraits(avatars, size: 360);
        Picture("portraits");
        ShowPortraits(foes, size: 270);
        Picture("foes");
    }

    /// <summary>
    /// Lays the portraits out in a stretched grid of square cells in the order given, so the size
    /// has to shrink as the number of portraits grows.
    /// </summary>
    private void ShowPortraits(IEnumerable<Sprite?> portraits, float size)
    {
        var tiles = portraits.Select(portrait => new UiRect { new Image { Sprite = portrait } });
        Show(Color.Gray, new UiRect("Portraits") { new GridLayout { CellSize = new Vector2(size) }, tiles }.Stretch());
    }
}
