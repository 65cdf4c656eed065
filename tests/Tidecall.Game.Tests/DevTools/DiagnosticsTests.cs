/*
 * Covers what a developer sees while the game runs: the frame rate and memory meter, the exception
 * display and the registry of debug services. The meter and the services are tested on a bare
 * host, the exception display in a whole game started with the developers' settings.
 */
using Tidecall.Game.DevTools;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.DevTools;

public sealed class DiagnosticsTests
{
    [Theory]
    [InlineData(60, "<color=#6DFF76>60</color>")]
    [InlineData(40, "<color=#E7A34B>40</color>")]
    [InlineData(4, "04")]
    public void The_meter_shows_a_steady_rate_in_its_colour(int rate, string shown)
    {
        using var host = new TestHost();
        var meter = host.Add(new SceneObject("Meter")).Add(new FpsMeter { FpsText = new Label(), RamText = new Label() });

        // Equal steps make a steady rate: at 4 frames a second, 5 seconds are 20 frames of 0.25
        // seconds. All four figures must then agree, and 4 is padded to "04".
        host.Run(5, step: 1f / rate);

        Assert.Equal(string.Join('|', Enumerable.Repeat(shown, 4)), meter.FpsText.Text);
        // The first two figures have at least two digits and the third is a dash; the pattern
        // leaves the rest open.
        Assert.Matches(@"^(<color=#FFFFFF>\d\d+</color>\|){2}<color=#FFFFFF>-</color>\|", meter.RamText.Text);
    }

    [Fact]
    public void With_the_developers_settings_an_exception_stays_on_screen_until_it_is_closed()
    {
        using var game = new TestGame(null, null, "-app", "dev").Start().ToTitle();

        PlatformLog.Exception(new InvalidOperationException("The mast broke."));
        game.Run(1);
        Assert.Contains(
            game.ShownLabels(), label => label.Text.StartsWith("<color=#DA4B2C>Exception</color>: ") && label.Text.Contains("mast"));
        game.Tap("Close");
        game.Run(1);

        Assert.DoesNotContain(game.ShownLabels(), label => label.Text.Contains("mast"));
        Assert.NotNull(Scenes.Find<FpsMeter>());
    }

    [Fact]
    public void Of_two_debug_services_with_one_name_the_first_counts_and_a_second_holder_goes()
    {
        using var host = new TestHost();
        var first = new DebugService { ServiceName = "log" };
        // Both services answer to "log". The lookup by name gives the one added first, while the
        // other can still be found by its type.
        var holder = host.Add(new SceneObject { first, new OtherService { ServiceName = "log" }, new DebugServices() })
            .Require<DebugServices>();
        var twin = host.Add(new SceneObject { new DebugServices() });
        // A frame passes before the second holder is expected to be gone.
        host.Frames();

        host.Finish(holder.Setup(new DebugScreen()));

        Assert.Equal((holder, true, true), (DebugServices.Instance, twin.IsDestroyed, holder.Initialized));
        Assert.Same(first, holder.GetService("log"));
        Assert.NotNull(holder.GetService<OtherService>());
    }

    private sealed class OtherService : DebugService;
}
