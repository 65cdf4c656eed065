/*
 * Plays for a long time and checks that the game stays whole. One test lets a seeded monkey do
 * thousands of random deeds and stops at the first exception, logged problem or marked label; the
 * other lets a day pass at sea and compares objects, waits and memory of early and late hours. In
 * both a Purser, created before the hero goes to sea, audits the rewards.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Navigation;
using Tidecall.Scripted;
using Xunit.Abstractions;

namespace Tidecall.Voyage.Tests;

public sealed class EnduranceTests(ITestOutputHelper output)
{
    // Four seeds make ten thousand.
    private const int DeedsPerSeed = 2500, DeedsPerAudit = 250;

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 9)]
    [InlineData(3, 12)]
    [InlineData(4, 20)]
    public void Random_taps_drags_and_back_keys_neither_freeze_nor_break_the_game_nor_lose_a_reward(int seed, int stage)
    {
        using var game = new TestGame { WithTutorials = stage == 1 }.Start().ToTitle();
        var purser = new Purser(game);
        game.ToSea();
        if (stage > 1)
            game.JumpToStage(stage);
        var monkey = new Monkey(game, seed);

        // An audit needs a hero at sea, so the last one may take some more deeds.
        for (var (deed, audits) = (1, 0); audits < DeedsPerSeed / DeedsPerAudit; deed++)
        {
            // Caught here so that the report can name the deed and the trail that led to it.
            var failure = Record.Exception(() =>
            {
                monkey.Act();
                if (deed % 25 == 0 || ScreenManager.Instance is null)
                    monkey.AwaitResponse();
                // With the hero away at deed 250, the first audit comes at the next deed that ends
                // with a hero at sea, say 263; the second is still due from 500.
                if (deed >= (audits + 1) * DeedsPerAudit && Purser.HasHeroAtSea)
                {
                    purser.Audit();
                    audits++;
                }
            });
            var marker = deed % 5 == 0 ? game.ShownLabels().FirstOrDefault(label => label.Text.Contains("##")) : null;
            // The first logged problem is reported before an exception, and an exception before a
            // label.
            if ((game.Problems.FirstOrDefault()?.ToString() ?? failure?.ToString() ?? marker?.Text) is { } trouble)
                Assert.Fail($"Deed {deed}: {trouble}\n{monkey.Trail}\nTaps are held by: {monkey.Blockers}");
            game.Log.Clear();
        }

        output.WriteLine($"Visited: {string.Join(", ", monkey.Visited.Order())}");
    }

    [Fact]
    public void A_day_of_play_on_a_small_computer_leaves_objects_and_memory_flat_and_every_reward_paid()
    {
        using var game = new TestGame();
        var purser = new Purser(game);
        game.Start().ToSea().ClosePopups();

        // Always exceeded, so that whatever nobody holds leaves memory and is read anew for the next fight.
        RamBudgetService.SetRamBudget(1);
        var hours = new List<(int Objects, int Waits, long Bytes)>();
        for (var hour = 0; hour < 24; hour++)
        {
            // Twelve turns of 300 seconds make the hour, and popups are closed after each turn.
            for (var minute = 0; minute < 60; minute += 5)
            {
                game.Run(300, step: 0.5f);
                game.ClosePopups();
            }

            Assert.Empty(game.Problems);
            game.Log.Clear();

            // Or a save that is being written would count.
            Preferences.Flush();
            // The full collection keeps garbage that is merely waiting to be collected out of the
            // count.
            hours.Add((Scenes.Objects().Count(), game.PendingWaits, GC.GetTotalMemory(forceFullCollection: true)));
        }

        output.WriteLine(string.Join('\n', hours));
        // The first four hours are left out while the game warms up; six early hours are held
        // against the last six.
        var (early, late) = (hours[4..10], hours[18..]);
        // The lowest late value against the highest early one: a leak lifts even the lowest, while
        // a passing peak does no harm. With an early peak of 1200 objects, 1250 are still
        // accepted.
        Assert.InRange(late.Min(hour => hour.Objects), 0, early.Max(hour => hour.Objects) + 50);
        Assert.InRange(late.Min(hour => hour.Waits), 0, early.Max(hour => hour.Waits));
        Assert.InRange(late.Min(hour => hour.Bytes), 0, early.Max(hour => hour.Bytes) + 6_000_000);
        purser.Audit();
    }
}
