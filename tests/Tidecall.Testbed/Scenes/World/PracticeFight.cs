/*
 * Supplies a practice voyage with real models and arranges the two sides of a fight on it.
 * WithRealModels only replaces the lookups of the two shelves, so it belongs before the launch
 * that loads from them. BeginFight then needs a launched voyage, and the object it returns is what
 * EndFight takes to clear the foes and set the world moving again.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Models;
using Tidecall.Content.Tables;
using Tidecall.Content.World;
using Tidecall.Game.Bundles;
using Tidecall.Proto;

namespace Tidecall.Testing;

/// <summary>Gives a <see cref="PracticeVoyage"/> the game's own models, and poses fights on it.</summary>
public static class PracticeFight
{
    /// <summary>
    /// Places go to the boats in fleet order. The crew lies at negative z and the foes at positive
    /// z, facing each other across the origin.
    /// </summary>
    private static readonly Vector3[] CrewPlaces = [new(0, 0, -8.2f), new(0, 0, -2.8f), new(3.5f, 0, -5.2f), new(-3.5f, 0, -5.2f)];
    private static readonly Vector3[] FoePlaces = [new(-3.8f, 0, 5), new(3.8f, 0, 5), new(-1.9f, 0, 9.5f), new(1.9f, 0, 9.5f)];

    public static PracticeVoyage WithRealModels(this PracticeVoyage voyage)
    {
        // Single throws unless exactly one sea has the name, so an unknown environment fails at
        // once.
        voyage.EnvironmentShelf.Find = name => Environments.Of(Sea.All.Single(sea => sea.EnvironmentId == name));
        // An entity that no hero class knows gives null instead, which the shelf passes on.
        voyage.EntityShelf.Find = name => HeroClasses.All.Select(hero => ModelOf(hero, name)).FirstOrDefault(model => model is not null);
        return voyage;
    }

    /// <summary>Stops the world, lines the crew up and returns the foes, which sparkle as if they were being hit.</summary>
    public static SceneObject BeginFight(this PracticeVoyage voyage, TestHost host, BattleType type)
    {
        voyage.Hub.PublishMessage(new Message.Battle.BattlePositioningStarted(PracticeVoyage.BattleOf(type)));
        voyage.World.StopAtDistance(5);
        // Zip ends with the shorter list, so boats beyond the fourth place would stay where they
        // are.
        foreach (var (boat, place) in voyage.Fleet.ListAllBoats.Zip(CrewPlaces))
        {
            boat.MoveBoat(place, 1.5f);
            boat.Animator?.SetTrigger(Move.Idle);
        }

        // Mobs fill all four places. Any other type gets two monsters on the front places and a
        // boss behind them, in the middle at z = 9.5. The boss is the second in the table, which
        // therefore needs at least two.
        IEnumerable<(EntityBundleData Model, Vector3 Place)> foes = type == BattleType.Mobs
            ? Monsters.All.Take(4).Select(Figures.Of).Zip(FoePlaces)
            : Monsters.All.Take(2).Select(Figures.Of).Zip(FoePlaces).Append((Figures.Of(Bosses.All[1]), new Vector3(0, 0, 9.5f)));
        return host.Add(new SceneObject("Foes") { foes.Select(foe => Foe(foe.Model, foe.Place)) });
    }

    /// <summary>
    /// Expects the object that BeginFight returned, and brings the world back to its normal speed
    /// over one second.
    /// </summary>
    public static void EndFight(this PracticeVoyage voyage, SceneObject foes)
    {
        foes.Destroy();
        voyage.Hub.PublishMessage(new Message.Battle.BattleEnded(PracticeVoyage.BattleOf(BattleType.Mobs)));
        voyage.World.ChangeSpeedInTime(voyage.World.NormalSpeed, 1);
    }

    /// <summary>
    /// A name can mean the hero's ride or the figure of one gender. The query is lazy, so a figure
    /// is made only for the gender that matches, and null comes back when none does.
    /// </summary>
    private static EntityBundleData? ModelOf(HeroClass hero, string name) => name == hero.RideId()
        ? Figures.RideOf(hero)
        : Enum.GetValues<Gender>().Where(gender => hero.FigureId(gender) == name)
            .Select(gender => Figures.Of(hero, gender)).FirstOrDefault();

    /// <summary>
    /// The sparks loop until the foe is destroyed; at 75 a second, each living half a second, some
    /// 37 are in the air at once.
    /// </summary>
    private static SceneObject Foe(EntityBundleData model, Vector3 place)
    {
        var sparks = new ParticleSystem
        {
            Shape = EffectShape.Star, IsLooping = true, Rate = 75, Lifetime = 0.5f, Extents = new(0.6f), Speed = (2, 5),
            Size = (0.15f, 0.4f),
            Color = Color.Hex(0xFFB02E), OtherColor = Color.Hex(0x6CF0FF), Light = 0.4f,
        };
        var foe = new SceneObject("Foe") { model.EntityTemplate, new SceneObject("Hits") { sparks }.At(0, 2.6f, 0) }.At(place);
        // Half a turn makes the foe look back along z, towards the crew.
        foe.LocalEuler = new Vector3(0, 180, 0);
        return foe;
    }
}
