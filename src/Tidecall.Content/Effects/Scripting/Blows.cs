using Tidecall.Content.Models;
using Tidecall.Game.BattleActions;
using static Tidecall.Content.Effects.Who;

namespace Tidecall.Content.Effects;

/// <summary>Writes the look of a skill whose first effect the simulation lands so many seconds after the start.</summary>
internal delegate void Look(ActionScript script, float impact);

/// <summary>The phrases that most visual actions share.</summary>
internal static class Blows
{
    /// <summary>The moment of the damage number: somebody flinches under an effect, or the blow goes into the water.</summary>
    public static ActionScript Land(this ActionScript script, BattleActionAsset hit, Who victim, Value? at = null) =>
        script.Then(new MarkHitNode()).Either(
            victim.HasJustDodged,
            miss => miss.Show(Waters.Splash, victim.Water),
            blow => blow.Show(hit, at ?? victim.Middle + victim.ToSomewhere).Play(victim, Move.Hit));

    /// <summary>Ends a blow with its sound, unless it missed. The simulation may say so a tick or two after the impact.</summary>
    public static ActionScript Thud(this ActionScript script, string sound) =>
        script.Wait(0.05f).Unless(Target.HasJustDodged).Sound(sound);

    /// <summary>Begins a skill: the move, and power that gathers.</summary>
    public static ActionScript Cast(this ActionScript script, BattleActionAsset charge, string move = Move.Cast) =>
        script.Play(Caster, move).Show(charge, Caster.Middle, Caster.Bulk);

    /// <summary>Throws at the target so that the missile lands at the impact.</summary>
    public static ActionScript Shoot(
        this ActionScript script, BattleActionAsset missile, BattleActionAsset hit, float impact, float flight = Missiles.Flight) =>
        script.Until(impact - flight).Note(Target.ToSomewhere, out var way)
            .Throw(missile, Caster.Muzzle, Target.Middle + way, flight, at: Target).Land(hit, Target, Target.Middle + way);

    /// <summary>Throws one at each target, all at once, and waits for the impact.</summary>
    public static ActionScript ThrowAtEach(
        this ActionScript script, BattleActionAsset missile, float impact, float flight = Missiles.Flight) =>
        script.Until(impact - flight)
            .Each(each => script.Throw(missile, Caster.Muzzle, each.Front, flight, wait: false, at: each)).Until(impact);

    public static ActionScript LandOnEach(this ActionScript script, BattleActionAsset hit) =>
        script.Each(each => script.Land(hit, each, each.Front));
}
