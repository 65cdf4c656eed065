/*
 * Turns the hero classes, monsters and bosses into entity assets and writes them to the content.
 * Build makes the heroes with their rides first, then the monsters, then the bosses, each group in
 * parallel, and at the end files one monster a second time as the fallback. Each figure is
 * modelled twice, as a fine close-up and as a version for play, and ToTemplate joins the pair
 * under one id. Monsters and bosses share Enemy, which takes a factory and calls it once for each
 * fineness.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Tables;
using Tidecall.Game.Battles;
using Tidecall.Game.Bundles;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Content.Models;

/// <summary>Every sailor, ride and foe as the asset that its bundle holds. Each call builds a new one.</summary>
public sealed class Figures : IContentModule
{
    public const string Group = "entities";

    /// <summary>Foes stand farther from the camera than the crew, and must not look the smaller for it.</summary>
    private const float FoeGrowth = 1.2f;

    /// <summary>
    /// Both factories of a class stand together, so a new hero class needs an entry here; without
    /// it the lookups in Of and RideOf throw a KeyNotFoundException.
    /// </summary>
    private static readonly Dictionary<HeroClass, (Func<Fineness, Gender, Sailor> Sailor, Func<Fineness, Ride> Ride)> Crew = new()
    {
        [HeroClasses.Shellguard] = ((fineness, gender) => new Shellguard(fineness, gender), fineness => new Mossback(fineness)),
        [HeroClasses.Harpooner] = ((fineness, gender) => new Harpooner(fineness, gender), fineness => new Tusker(fineness)),
        [HeroClasses.Stormcaller] = ((fineness, gender) => new Stormcaller(fineness, gender), fineness => new Kite(fineness)),
        [HeroClasses.Tidesinger] = ((fineness, gender) => new Tidesinger(fineness, gender), fineness => new Bonbon(fineness)),
        [HeroClasses.Lanternkeeper] = ((fineness, gender) => new Lanternkeeper(fineness, gender), fineness => new Wick(fineness)),
    };

    public static CharacterEntityBundleData Of(HeroClass hero, Gender gender)
    {
        var sailor = Crew[hero].Sailor(Fineness.CloseUp, gender);
        var template = sailor.ToTemplate(hero.FigureId(gender), Crew[hero].Sailor(Fineness.Game, gender));
        return new()
        {
            EntityTemplate = template, Avatar = Portrait.Bust(template, sailor.Backdrop), ClassIcon = Art.Sprite($"emblem-{hero.Key}"),
        };
    }

    public static RideEntityBundleData RideOf(HeroClass hero)
    {
        var template = Crew[hero].Ride(Fineness.CloseUp).ToTemplate(hero.RideId(), Crew[hero].Ride(Fineness.Game));
        // The ride must carry a part of this name. It is handed on twice, as a component of the
        // template and as an offset in the bundle.
        var seat = template.Find(Ride.SeatName)!;
        template.Add(new CharacterOffset { CharacterPosition = seat });
        return new() { EntityTemplate = template, Avatar = Portrait.Whole(template), CharacterContainerOffset = seat.Position };
    }

    /// <summary>
    /// The key is matched inside the factory, so an unknown one throws as soon as Enemy makes its
    /// first model.
    /// </summary>
    public static EntityBundleData Of(Monster monster) => Enemy(monster.Id, Fineness.Game, fineness => monster.Key switch
    {
        "grumblepuff" => new Grumblepuff(fineness),
        "pinchard" => new Pinchard(fineness),
        "noodle_eel" => new NoodleEel(fineness),
        "inkbonnet" => new Inkbonnet(fineness),
        "glumlure" => new Glumlure(fineness),
        "slapjack" => new Slapjack(fineness),
        "brolly_ray" => new BrollyRay(fineness),
        "bonkfish" => new Bonkfish(fineness),
        "brrnacle" => new Brrnacle(fineness),
        "lordster" => new Lordster(fineness),
        _ => throw new KeyNotFoundException($"There is no model of {monster.Name}."),
    });

    /// <summary>
    /// The first three bosses ignore Look. For Madam Beacon, "washing" sets only hasWashingOut,
    /// "lit" sets only isLitRed, and another look sets neither.
    /// </summary>
    public static EntityBundleData Of(Boss boss) => Enemy(boss.Id, Fineness.Boss, fineness => (boss.Name, boss.Look) switch
    {
        ("Sergeant Pinchard", _) => new SergeantPinchard(fineness),
        ("Count Glumlure", _) => new CountGlumlure(fineness),
        ("Major Bonkfish", _) => new MajorBonkfish(fineness),
        ("Madam Beacon", var look) => new MadamBeacon(fineness, hasWashingOut: look == "washing", isLitRed: look == "lit"),
        ("Old Grimtide", var look) => new OldGrimtide(fineness, throatGlows: look != "", isCrowned: look == "crowned"),
        ("Lord Brrington", var look) => new LordBrrington(fineness, hasQuilt: look != "", hasFlame: look == "flame"),
        _ => throw new KeyNotFoundException($"There is no model of {boss.Name}."),
    });

    public void Build(ContentWriter content)
    {
        // Bundle and asset both bear the template's name, so ids must differ across sailors, rides
        // and foes. The parallel loops call this from several threads at once.
        void Publish(EntityBundleData entity) => content.Bundled(Group, entity.EntityTemplate.Name, entity.EntityTemplate.Name, entity);

        Parallel.ForEach(HeroClasses.All, hero =>
        {
            Publish(RideOf(hero));
            foreach (var gender in Enum.GetValues<Gender>()) Publish(Of(hero, gender));
        });
        Parallel.ForEach(Monsters.All, monster => Publish(Of(monster)));
        Parallel.ForEach(Bosses.All, boss => Publish(Of(boss)));

        // Single throws unless exactly one monster has this key, so renaming that monster stops
        // the build here.
        var (bundle, asset) = EntityBundleData.Fallback;
        content.Bundled(Group, bundle, asset, Of(Monsters.All.Single(monster => monster.Key == "brolly_ray")));
    }

    private static EntityBundleData Enemy(string id, Fineness atSea, Func<Fineness, Foe> make)
    {
        var (fine, coarse) = (make(Fineness.CloseUp), make(atSea));
        // Both models need the same factor, and need it before ToTemplate and ToPortrait: foam,
        // clips and the portrait's frame are all measured with Growth.
        fine.Grow(FoeGrowth);
        coarse.Grow(FoeGrowth);
        var template = fine.ToTemplate(id, coarse);
        // The Overhead object comes from Foe.Complete, so it can be looked up only in a finished
        // template.
        template.Add(new DamageFeedbackHandler
        {
            HealthBarOffsetOverride = template.Find(Attachment.Overhead),

            // A boss's bar hangs high up and is wide; its numbers belong beside its face.
            OverrideDamageTextOffset = atSea == Fineness.Boss,
            DamageTextOffsetOverride = new(-130, -230, 0),

            // What it is about to do stands above them.
            OverrideSkillTextOffset = atSea == Fineness.Boss,
            SkillTextOffsetOverride = new(0, -110, 0),
        });
        return new() { EntityTemplate = template, Avatar = fine.ToPortrait(id) };
    }
}
