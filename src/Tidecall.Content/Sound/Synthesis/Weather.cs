/*
 * Builds three looping backgrounds of 20 seconds each out of noise and tones. Waves lays the surf
 * on an empty tape, the other sounds go on top, and Echoing comes last because it echoes only what
 * the tape already holds. In each sea, count times period is 20, so the surf is spaced evenly
 * across the seam.
 */
using static Tidecall.Content.Sound.Instruments;
using static Tidecall.Content.Sound.Synth;

namespace Tidecall.Content.Sound;

/// <summary>What each of the three seas sounds like.</summary>
public static class Weather
{
    public static Tape Lullaby() => Waves(new Tape(20), 480, period: 5, count: 4, gain: 1)
        .Scatter(3, 1.2, 3, (done, _) => Gull(1500 - done * 160), 0.14)
        .Scatter(13.5, 0.9, 2, (done, _) => Gull(1350 - done * 120), 0.09)
        .Scatter(8.4, 0.5, 16, (done, _) => Tok(210 + done * 70), 0.2)
        .Echoing(0.2);

    public static Tape Parasol() => Waves(new Tape(20), 950, period: 4, count: 5, gain: 1)
        .Scatter(5, 0.7, 2, (_, _) => Parrot(1050), 0.12)
        .Scatter(14, 1.1, 4, (done, _) => Parrot(1200 + done * 300), 0.08)
        .Echoing(0.2);

    public static Tape Lantern()
    {
        var tape = Waves(new Tape(20), 260, period: 10, count: 2, gain: 0.5);
        // Gusts start 4 seconds apart and last 8, so one fades while the next rises. The fifth
        // runs from 16 to 24 and so wraps round under the first.
        for (var gust = 0; gust < 5; gust++)
        {
            var howl = Noise(8, 520 + gust % 3 * 170, 900 - gust % 2 * 300, 9, gust).Swell(4, 4);
            tape.Add(gust * 4, howl, 0.5, pan: gust % 2 == 0 ? -0.6 : 0.6);
        }

        return tape.Scatter(6, 0.35, 7, (done, _) => Tok(2600 - done * 1500), 0.6)
            .Scatter(15.5, 0.25, 5, (done, _) => Tok(1900 - done * 900), 0.4)
            .Echoing(0.4, 2);
    }

    /// <summary>They roll in from one side and run out to the other.</summary>
    public static Tape Waves(Tape tape, double hertz, double period, int count, double gain)
    {
        for (var wave = 0; wave < count; wave++)
        {
            var pan = wave % 2 == 0 ? 0.5 : -0.5;
            tape.Add(wave * period, Noise(period * 1.7, hertz * 0.6, hertz, 0.5, wave).Swell(period * 0.6, period), gain, pan);
            // The hiss starts on the opposite side before the roll has died away: with a period of
            // 5, the first roll lasts until 8.5 and its hiss runs from 2.25 to 6.25.
            tape.Add((wave + 0.45) * period, Noise(period * 0.8, hertz * 3, hertz * 5, 0.6, wave).Swell(period * 0.15, period * 0.6),
                gain * 0.3, -pan);
        }

        return tape;
    }

    /// <summary>
    /// The square root hurries the sine, so the pitch peaks after about a quarter of the cry: 1500
    /// Hz climbs to about 1890, then sinks to 1275 at the end.
    /// </summary>
    private static float[] Gull(double hertz) =>
        Tone(0.3, time => hertz * (1 + 0.3 * Math.Sin(Math.Sqrt(time / 0.3) * Math.PI) - time * 0.5), 1, 0.5, 0.2).Swell(0.03, 0.16);

    /// <summary>
    /// The pitch climbs by 27% over the call, while a wobble of 9%, some 76 times a second,
    /// roughens it.
    /// </summary>
    private static float[] Parrot(double hertz) =>
        Tone(0.18, time => hertz * (1 + time * 1.5 + 0.09 * Math.Sin(time * 480)), 1, 0.7, 0.4).Swell(0.02, 0.08);
}
