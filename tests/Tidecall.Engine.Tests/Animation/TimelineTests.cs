/*
 * Tests a TimelinePlayer on a film of one second that raises the lamp's power from 0 to 8, shows
 * Sparks in its second half and calls a cue at 0.5. Show puts lamp, player and sparks into one
 * object on the page, and Pass runs frames of a quarter second. Events, cue and the Stopped
 * callback all write to lamp.Heard, so one list gives their order.
 */
namespace Tidecall.Engine.Tests;

public sealed class TimelineTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly Lamp lamp = new();
    private readonly SceneObject sparks = new("Sparks") { Active = false };
    private readonly SceneObject page = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void Told_to_play_while_hidden_it_starts_when_shown_and_stops_by_itself()
    {
        page.Active = false;
        var player = Show(new TimelinePlayer { Timeline = Film() });
        player.Play();
        Pass(2);
        // The wish to play is remembered, but no time passes while the page is hidden.
        Assert.Equal((true, 0), (player.IsPlaying, player.Time));

        page.Active = true;
        // The first of three frames shows time 0, so the film stands at 0.5: power 8 * 0.5 = 4,
        // and Sparks has just come on.
        Pass(0.75f);
        Assert.Equal((4, true), (lamp.Power, sparks.Active));
        Pass(2);
        Assert.Equal((false, 1, 8, false), (player.IsPlaying, player.Time, lamp.Power, sparks.Active));
        Assert.Equal(["start", "cue", "end", "stopped"], lamp.Heard);
    }

    [Fact]
    public void An_effect_plays_whenever_it_is_shown_and_hides_itself()
    {
        var player = Show(new TimelinePlayer { Timeline = Film(), PlayOnEnable = true, DeactivatesAtEnd = true });
        Pass(2);
        Assert.False(player.Object.Active);
        player.Object.Active = true;
        // Showing the object again starts the film from 0 at once, before any frame.
        Assert.Equal((true, 0), (player.IsPlaying, lamp.Power));
        Pass(2);
        Assert.Equal(2, lamp.Heard.Count(text => text == "stopped"));
    }

    [Fact]
    public void A_set_time_skips_events_and_a_bound_track_plays_the_other_object()
    {
        var player = Show(new TimelinePlayer { Timeline = Film() });
        var other = host.Add(new SceneObject { Active = false });
        // The film's control track has no name of its own and is found under this one. Once bound,
        // it switches the other object and leaves Sparks alone.
        player.Bind("Control Track", other);
        // Starting at 0.6 passes over the event at 0 and the cue at 0.5, so only "stopped" is
        // heard in the end.
        player.Time = 0.6f;
        player.Play();
        Pass(0.25f);
        Assert.Equal((true, false), (other.Active, sparks.Active));

        // Stopping inside the control's range must also hide the object that the track had shown.
        player.Stop();
        Assert.Equal((false, 0), (other.Active, player.Time));
        Assert.Equal(["stopped"], lamp.Heard);
    }

    private static Timeline Film() => new()
    {
        Clip = Lamp.Clip("Film", 0, 8, false, (0, "start"), (1, "end")),
        Controls = [new() { Path = "Sparks", Start = 0.5f, End = 1 }],
        Cues = [new() { Time = 0.5f, Behaviour = new Cue() }],
    };

    private TimelinePlayer Show(TimelinePlayer player)
    {
        page.Add(new SceneObject { lamp, player, sparks });
        // Subscribes before the page joins the host, as a player with PlayOnEnable may start
        // there.
        player.Stopped += _ => lamp.Hear("stopped");
        host.Add(page);
        return player;
    }

    private void Pass(float seconds) => host.Run(seconds, 0.25f);

    private sealed class Cue : TimelineBehaviour
    {
        public override void OnPlay(TimelinePlayer player) => player.Object.Require<Lamp>().Hear("cue");
    }
}
