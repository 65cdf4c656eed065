using Tidecall.Content.Sound;
using Tidecall.Game.Audio;

namespace Tidecall.Game.Tests.Audio;

public sealed class TrackTests
{
    [Fact]
    public void No_track_clips_loops_have_no_seam_and_each_channel_is_even()
    {
        var measured = Tracks.Names.AsParallel().Select(Tracks.Get).Select(track =>
        {
            var samples = track.Clips[0].ClipInfo.Clip!.ToSamples();
            var loops = track.Clips[0].TimelineInfo.LoopMode == LoopMode.LoopClip;
            return (track.Name, track.Channel, Samples: samples, Loops: loops, Loudness: Tape.Loudness(samples, loops));
        }).ToList();

        Assert.All(measured, track => Assert.True(track.Samples.Max(Math.Abs) <= 0.56f, $"{track.Name} is too loud"));
        Assert.All(measured.Where(track => track.Loops), track =>
        {
            var steps = track.Samples.Zip(track.Samples.Skip(1), (a, b) => Math.Abs(a - b)).Order().ToList();
            Assert.True(Math.Abs(track.Samples[0] - track.Samples[^1]) <= steps[steps.Count * 999 / 1000],
                $"{track.Name} clicks at its seam");
        });
        Assert.All(measured.GroupBy(track => track.Channel), channel =>
            Assert.InRange(20 * Math.Log10(channel.Max(track => track.Loudness) / channel.Min(track => track.Loudness)), 0, 6));
    }
}
