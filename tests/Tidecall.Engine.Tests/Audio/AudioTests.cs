/*
 * Tests sound without a sound card: how faithfully AudioClip packs samples, how Voice mixes them
 * into a stereo buffer, and how long an AudioSource counts as playing. Tone supplies sine waves
 * both as input and as the expected output.
 */
namespace Tidecall.Engine.Tests;

public sealed class AudioTests
{
    private const int Rate = 44100;

    [Theory]
    [InlineData(110, 0.5f, 45)]
    [InlineData(1200, 1f, 40)]
    [InlineData(1200, 0.005f, 35)]
    [InlineData(6000, 0.5f, 25)]
    public void A_packed_clip_is_small_and_sounds_the_same(float hertz, float level, float leastDecibels)
    {
        var samples = Tone(hertz, level, Rate + 5);

        var clip = AudioClip.FromSamples("tone", samples);

        var noise = clip.ToSamples().Zip(samples, (a, b) => (a - b) * (a - b)).Sum();
        // Signal to noise in decibels: 40 means that the error has a ten-thousandth of the energy
        // of the sound. The upper bound also fails a clip without any error, whose ratio is
        // infinite.
        Assert.InRange(10 * MathF.Log10(samples.Sum(sample => sample * sample) / noise), leastDecibels, 200);
        Assert.InRange(clip.Data.Length, 0, samples.Length * 0.54);
    }

    [Fact]
    public void A_voice_adds_its_clip_at_its_pitch_to_each_ear_and_loops_without_a_seam()
    {
        // Thinned to a quarter, so it repeats four times as often: the right ear hears half more, the left one half less.
        var side = Tone(441 * AudioClip.SideStep, 0.25f, 1000 / AudioClip.SideStep);
        // At 441 hertz a period is 100 samples, so the 1000 samples hold ten whole periods and the
        // loop can join without a jump.
        var clip = AudioClip.FromSamples("tone", Tone(441, 0.5f, 1000), side: side);
        var (looping, once) = (new Voice(clip) { Loops = true, Pitch = 2, Volume = 0.5f }, new Voice(clip));
        // The buffer starts at 0.1 rather than 0, which shows that a voice adds to what is there.
        // It holds 3000 pairs of left and right.
        var output = Enumerable.Repeat(0.1f, 6000).ToArray();

        // Mixing in two uneven parts checks that the voice keeps its place between calls.
        looping.MixInto(output.AsSpan(..778), Rate);
        looping.MixInto(output.AsSpan(778..), Rate);
        // 2002 values are 1001 pairs, one more than the clip lasts at its own pitch, so this voice
        // ends.
        once.MixInto(new float[2002], Rate);

        // The middle gives 0.5 * 0.5 = 0.25 and the side 0.25 * 0.5 = 0.125, which the left ear
        // subtracts and the right one adds.
        foreach (var (ear, level) in new[] { 0.125f, 0.375f }.Index())
        {
            var heard = output.Where((_, i) => i % 2 == ear);
            Assert.InRange(heard.Zip(Tone(882, level, 3000), (sample, tone) => MathF.Abs(sample - 0.1f - tone)).Max(), 0, 0.03f);
        }

        Assert.Equal((false, true), (looping.IsOver, once.IsOver));
    }

    [Fact]
    public void Without_a_device_a_source_plays_for_its_length_by_its_pitch()
    {
        using var host = new TestHost();
        // 100 samples at 100 per second last one second, or half of one at pitch 2.
        var second = AudioClip.FromSamples("second", new float[100], 100);
        var source = host.Add(new SceneObject()).Add(new AudioSource { Clip = second, Pitch = 2 });
        // Sound must go on while game time stands still.
        Clock.TimeScale = 0;

        source.Play();
        Assert.True(source.IsPlaying);
        host.Run(0.4f);
        source.Pause();
        host.Run(5);
        source.Resume();
        // The 5 seconds of pause do not count: 0.45 seconds have been played here, and 0.55 after
        // the next run.
        host.Run(0.05f);
        Assert.True(source.IsPlaying);
        host.Run(0.1f);
        Assert.False(source.IsPlaying);

        source.Play();
        source.Loop = true;
        host.Run(3);
        Assert.True(source.IsPlaying);
        source.Object.Active = false;
        Assert.False(source.IsPlaying);
    }

    private static float[] Tone(float hertz, float level, int count) =>
        [.. Enumerable.Range(0, count).Select(i => level * (float)Math.Sin(Math.Tau * hertz * i / Rate))];
}
