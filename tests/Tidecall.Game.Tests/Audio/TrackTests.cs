/*
 * Measures the sounds that the game's tracks are made of: those in the bank, the weather of each
 * sea and its sailing music. Samples are worked out in parallel and gathered in one list, which is
 * then checked for completeness, peak level, clean loops and even loudness.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.Tables;
using Tidecall.Game.Audio;

namespace Tidecall.Game.Tests.Audio;

public sealed class TrackTests
{
    [Fact]
    public void No_sound_clips_loops_have_no_seam_and_each_channel_is_even()
    {
        // OfType leaves out the seas that have no sailing music.
        var tracks = Tracks.InBank.Concat(Sea.All.Select(sea => sea.Weather)).Select(Tracks.Get)
            .Concat(Sea.All.Select(Tracks.SailingMusicOf).OfType<AudioTrack>());
        var measured = tracks.SelectMany(track => track.Clips[0].ClipInfo is { UseRandomClip: true } medley
                ? medley.RandomClips.Select(choice => (track, choice.Clip))
                : [(track, track.Clips[0].ClipInfo.Clip)])
            .AsParallel().Select(playing =>
            {
                var (track, samples) = (playing.track, playing.Clip!.ToSamples());
                var loops = track.Clips[0].TimelineInfo.LoopMode == LoopMode.LoopClip;
                return (playing.Clip.Name, track.Channel, Samples: samples, Loops: loops, Loudness: Loudness.Of(samples));
            }).ToList();

        // A sound may occur in several tracks, hence Distinct. One that no track uses fails here.
        Assert.Equal(Tracks.Sounds.Order(), measured.Select(sound => sound.Name).Distinct().Order());
        Assert.All(measured, sound => Assert.True(sound.Samples.Max(Math.Abs) <= 0.56f, $"{sound.Name} is too loud"));
        Assert.All(measured.Where(sound => sound.Loops), sound =>
        {
            var steps = sound.Samples.Zip(sound.Samples.Skip(1), (a, b) => Math.Abs(a - b)).Order().ToList();
            // The jump from the last sample back to the first may be no larger than nearly all
            // steps inside the sound. With 48,000 samples that is the step at index 47,951 of
            // 47,999 sorted ones.
            Assert.True(Math.Abs(sound.Samples[0] - sound.Samples[^1]) <= steps[steps.Count * 999 / 1000],
                $"{sound.Name} clicks at its seam");
        });
        Assert.All(measured.GroupBy(sound => sound.Channel), channel =>
            Assert.InRange(channel.Max(sound => sound.Loudness) - channel.Min(sound => sound.Loudness), 0, 8));
    }
}
