/*
 * Measures how long a battle of four heroes against four monsters takes to simulate, and how many
 * bytes its ticks allocate. Run builds fresh battle data for two levels of health and hands each
 * to Report, which times a start alone beside a start followed by a fast-forward. Report then
 * turns to a second engine and plays the same data under different seeds through BytesOfTicks. The
 * data object is shared and changed by every battle: its seed stays at whatever was set last.
 */
using Tidecall.Battle;
using Tidecall.Content.Combat;

namespace Tidecall.Bench;

/// <summary>Four heroes with all their skills against four monsters. The baseline is the time the battle takes to watch.</summary>
public sealed class BattleBenchmark : IBenchmark
{
    private const int Seed = 42, OtherSeeds = 100;

    public string Name => "battle";

    public void Run()
    {
        Report("Battle, start included", FourAgainstFour(toughness: 1), calls: 1000);
        Report("Battle with ten times the health", FourAgainstFour(toughness: 10), calls: 200);
    }

    private static void Report(string what, BattleData data, int calls)
    {
        var engine = new BattleManagerCore(new EngineLogger(), TelemetryType.Hash);
        var costs = Measure.SideBySide(calls, () => engine.StartBattle(data, unpause: true), () =>
        {
            engine.StartBattle(data, unpause: true);
            engine.FastForwardBattle(0, autoUnpause: true);
        });
        Console.WriteLine($"{what}: {costs[1]} for {engine.Duration:0.0} s of play, of which the start {costs[0]}; "
            + $"{engine.Duration / costs[1].Seconds:0} times faster than play; hash {engine.GetTelemetryHash()}");

        var fresh = new BattleManagerCore(new EngineLogger(), TelemetryType.Hash);
        // The tuple is evaluated from left to right, so the first number includes what a new
        // engine allocates once and the second repeats the same seed on the used engine.
        var (first, second) = (BytesOfTicks(fresh, data, Seed), BytesOfTicks(fresh, data, Seed));
        // The largest seed is 42 + 100 * 7,654,321 = 765,432,142, well within an int. ToList plays
        // the battles here once; a lazy query would play them again for Count and again for Sum.
        var others = Enumerable.Range(1, OtherSeeds).Select(step => BytesOfTicks(fresh, data, Seed + step * 7_654_321)).ToList();
        Console.WriteLine($"  all its ticks: {first} B on a new engine, {second} B the second time; then with {OtherSeeds} other seeds "
            + $"{others.Count(bytes => bytes == 0)} battles 0 B, the others {others.Sum()} B together");
    }

    private static long BytesOfTicks(BattleManagerCore engine, BattleData data, int seed)
    {
        data.RngSeed = seed;
        engine.StartBattle(data, unpause: true);
        // Taken after the start, so that set-up is left out. The counter belongs to this thread,
        // so work done on another would not show.
        var before = GC.GetAllocatedBytesForCurrentThread();
        engine.FastForwardBattle(0, autoUnpause: true);
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    private static BattleData FourAgainstFour(int toughness)
    {
        var crew = HeroClasses.All.Take(4).Select(hero => hero.Body.ToEntity(hero.Name, hero.Archetype, hero.BaseStats, hero.Skills));
        var data = Skills.Battle(crew, new EnemyTeam(Monsters.Spell("SGIB")), Seed);
        // Appends a second Health pair, worth the first one's value times toughness, and leaves
        // the first in place. An entity without a Health pair does not fit here, as Find is
        // expected to succeed.
        foreach (var stats in data.PlayerTeamData.Entities.Concat(data.EnemyTeamData.Entities).Select(entity => entity.StatData.Stats))
            stats.Add(new StatPair(StatType.Health, stats.Find(pair => pair.StatType == StatType.Health).Value * toughness));
        return data;
    }
}
