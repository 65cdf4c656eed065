using static Tidecall.Content.Sound.Instruments;
using static Tidecall.Content.Sound.Synth;

namespace Tidecall.Content.Sound;

/// <summary>One theme, D A B F sharp, in three moods; and the weather of the three seas.</summary>
public static class Music
{
    private const string Verse =
        "D5:3 A5:3 | B5:3 F#5:3 | G5:2 A5 B5:2 G5 | A5:2 F#5 E5:3 | D5:2 F#5 A5:2 A5 | B5:2 A5 F#5:2 D5 | G5:2 F#5 E5:2 C#5 | D5:5 -";

    private const string Bridge =
        "B5:2 B5 D6:2 B5 | A5:2 A5 F#5:3 | G5 A5 B5 E5:2 G5 | F#5:2 E5 A4:3 | B4 D5 G5 B5:2 G5 | A5 F#5 D5 F#5:2 A5 | G5:2 E5 B5:2 G5 | " +
        "E5:2 C#5 A4 B4 C#5";

    private const string VerseChords = "D Bm G A D Bm A D", BridgeChords = "G D Em A G D Em A";

    private static readonly Dictionary<string, (string Root, string Fifth, string Notes)> Chords = new()
    {
        ["D"] = ("D3", "A2", "A3+D4+F#4"),
        ["Bm"] = ("B2", "F#2", "B3+D4+F#4"),
        ["G"] = ("G2", "D3", "B3+D4+G4"),
        ["A"] = ("A2", "E2", "A3+C#4+E4"),
        ["Em"] = ("E2", "B2", "B3+E4+G4"),
        ["Dm"] = ("D2", "A2", "A3+D4+F4"),
        ["Bb"] = ("Bb2", "F2", "Bb3+D4+F4"),
        ["Gm"] = ("G2", "D2", "Bb3+D4+G4"),
    };

    /// <summary>The conch calls slowly over soft waves.</summary>
    public static Tape Call()
    {
        const double Step = 0.5;
        var tape = Waves(new Tape(24), 420, period: 6, count: 4, gain: 0.16)
            .Play(0, Conch, Step, "D4:3 A4:3 | B4:3 F#4:3 | G4:2 A4 B4:2 G4 | A4:5 - | D4:3 A4:3 | B4:3 F#4:3 | G4:2 F#4 E4:3 | D4:5 -",
                0.5);
        foreach (var (bar, name) in VerseChords.Split(' ').Index())
        {
            var (root, fifth, notes) = Chords[name];
            tape.Play(bar * 6 * Step, Pluck, Step, $"{root} {notes.Replace('+', ' ')} {fifth} -", 0.3);
            tape.Play(bar * 6 * Step, (hertz, seconds) => Accordion(hertz, seconds + 0.6).Swell(1, 1), Step, $"{notes}:6", 0.06);
        }

        return tape.Echoing(0.4, 2);
    }

    /// <summary>A rolling shanty in six-eight.</summary>
    public static Tape Shanty()
    {
        const double Step = 0.2, Bar = 6 * Step, Part = 8 * Bar;
        var tape = new Tape(4 * Part)
            .Play(0, Marimba, Step, $"{Verse} {Verse} {Bridge} {Verse}", 0.55)
            .Play(Part, (hertz, seconds) => Accordion(hertz / 2, seconds), Step, Verse, 0.3)
            .Play(2 * Part, Conch, Step, "D4:6 F#4:6 G4:6 E4:6 G4:6 A4:6 B4:6 A4:6", 0.2)
            .Play(3 * Part, (hertz, seconds) => Conch(hertz / 2, seconds), Step, Verse, 0.22)
            .Play(3 * Part, Bell, Step, "D6:3 A6:3 B6:3 F#6:3", 0.08);
        foreach (var (bar, name) in $"{VerseChords} {VerseChords} {BridgeChords} {VerseChords}".Split(' ').Index())
        {
            var (root, fifth, notes) = Chords[name];
            tape.Play(bar * Bar, Pluck, Step, $"{root}:3 {fifth}:3", 0.55);
            tape.Play(bar * Bar, (hertz, seconds) => Accordion(hertz, seconds * 0.75), Step, $"- {notes} {notes} - {notes} {notes}", 0.085);
            for (var step = 0; step < 6; step++)
                tape.Add(bar * Bar + step * Step, Shaker(step), step % 3 == 0 ? 0.07 : 0.035);
        }

        return tape.Echoing(0.22);
    }

    /// <summary>The theme in the minor, over drums and trembling strings.</summary>
    public static Tape Boss()
    {
        const double Step = 30 / 132.0, Bar = 8 * Step;
        const string Theme =
            "D4:4 A4:4 | Bb4:4 F4:4 | G4:3 A4 Bb4:2 G4:2 | A4:6 -:2 | D4:3 F4 A4:4 | Bb4:3 A4 F4:4 | G4:3 F4 D4:4 | E4:3 C#4 A3:4";
        var tape = new Tape(16 * Bar)
            .Play(0, Brass, Step, $"{Theme} {Theme}", 0.34)
            .Play(8 * Bar, (hertz, _) => Marimba(hertz * 2), Step, Theme, 0.4)
            .Add(0, Cymbal(1.6), 0.2)
            .Add(8 * Bar, Cymbal(1.6), 0.2);
        for (var bar = 0; bar < 16; bar++)
        {
            var (root, fifth, notes) = Chords[new[] { "Dm", "Bb", "Gm", "A" }[bar % 4]];
            tape.Play(bar * Bar, Drum, Step, bar % 4 == 3 ? "D2:3 D2:2 A2 G2 F2" : "D2:3 D2:5", 0.8)
                .Play(bar * Bar, Pluck, Step, $"{root} {root} {fifth} {root} {root} {fifth} {root} {fifth}", 0.3)
                .Play(bar * Bar, TremblingStrings, Step, $"{notes}:8", 0.1)
                .Play(bar * Bar, (hertz, _) => Brass(hertz, 0.15), Step, $"-:3 {notes} -:2 {notes}", 0.1);
        }

        return tape.Echoing(0.22);
    }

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
        for (var gust = 0; gust < 5; gust++)
            tape.Add(gust * 4, Noise(8, 520 + gust % 3 * 170, 900 - gust % 2 * 300, 9, gust).Swell(4, 4), 0.5);
        return tape.Scatter(6, 0.35, 7, (done, _) => Tok(2600 - done * 1500), 0.6)
            .Scatter(15.5, 0.25, 5, (done, _) => Tok(1900 - done * 900), 0.4)
            .Echoing(0.4, 2);
    }

    private static Tape Waves(Tape tape, double hertz, double period, int count, double gain)
    {
        for (var wave = 0; wave < count; wave++)
        {
            tape.Add(wave * period, Noise(period * 1.7, hertz * 0.6, hertz, 0.5, wave).Swell(period * 0.6, period), gain);
            tape.Add((wave + 0.45) * period, Noise(period * 0.8, hertz * 3, hertz * 5, 0.6, wave).Swell(period * 0.15, period * 0.6),
                gain * 0.3);
        }

        return tape;
    }

    private static float[] Gull(double hertz) =>
        Tone(0.3, time => hertz * (1 + 0.3 * Math.Sin(Math.Sqrt(time / 0.3) * Math.PI) - time * 0.5), 1, 0.5, 0.2).Swell(0.03, 0.16);

    private static float[] Parrot(double hertz) =>
        Tone(0.18, time => hertz * (1 + time * 1.5 + 0.09 * Math.Sin(time * 480)), 1, 0.7, 0.4).Swell(0.02, 0.08);
}
