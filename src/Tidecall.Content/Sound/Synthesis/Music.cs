/*
 * Writes each tune as strings of notes and plays them, layer upon layer, onto a new Tape. A number
 * after a colon is a length in steps, a minus is a rest, a plus joins notes into a chord, and the
 * upright strokes only mark the bars for the reader. Melodies are placed by hand at multiples of
 * the bar; Accompany then walks through the chord names and calls a lambda once a bar for bass,
 * chords and shaker. Melody and chords meet only by count, so both must fill the same number of
 * bars. Echoing comes last, when all layers are on the tape.
 */
using System.Globalization;
using static Tidecall.Content.Sound.Instruments;

namespace Tidecall.Content.Sound;

/// <summary>Every tune. Those for the sailing are in D major or its relative minor, so that a jingle fits over each.</summary>
public static class Music
{
    /// <summary>
    /// Eight names each, one to a bar, with single spaces between them, since Accompany splits at
    /// every space.
    /// </summary>
    private const string VerseChords = "D Bm G A D Bm A D", BridgeChords = "G D Em A G D Em A";

    /// <summary>
    /// Each entry has exactly three notes joined by a plus. The tunes either strike them together
    /// in one step or replace the plus by a space and play them over three steps, so a fourth note
    /// would make those bars too long. The roots and fifths lie between D2 and D3, below the notes,
    /// which is why some fifths are under their root.
    /// </summary>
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

    /// <summary>
    /// Plays one bar that starts at the given second; number counts from 0. Most tunes have a
    /// constant of the same name, the bar's length in seconds, which hides this type inside them.
    /// </summary>
    private delegate void Bar(double time, string root, string fifth, string notes, int number);

    /// <summary>The conch calls slowly over soft waves.</summary>
    public static Tape Call()
    {
        const double Step = 0.5;
        // 24 seconds are four waves of 6 seconds and also eight bars of 3 seconds.
        var tape = Weather.Waves(new Tape(24), 420, period: 6, count: 4, gain: 0.16)
            .Play(0, Conch, Step, "D4:3 A4:3 | B4:3 F#4:3 | G4:2 A4 B4:2 G4 | A4:5 - | D4:3 A4:3 | B4:3 F#4:3 | G4:2 F#4 E4:3 | D4:5 -",
                0.5);
        // For D the pluck plays "D3 A3 D4 F#4 A2 -", six steps. The accordion holds each chord 0.6
        // seconds beyond its bar, so that one fades while the next swells.
        return Accompany(tape, 6 * Step, VerseChords, (time, root, fifth, notes, _) => tape
            .Play(time, Pluck, Step, $"{root} {notes.Replace('+', ' ')} {fifth} -", 0.3, beat: 3, pan: -0.4)
            .Play(time, (hertz, seconds) => Accordion(hertz, seconds + 0.6).Swell(1, 1), Step, $"{notes}:6", 0.06, pan: 0.4))
            .Echoing(0.4, 2);
    }

    /// <summary>Lullaby Bay: a rolling shanty in six-eight.</summary>
    public static Tape Shanty()
    {
        // A bar lasts 1.2 seconds and a part 9.6. Verse and Bridge each fill 48 steps, which is
        // one part, so layers can enter at multiples of Part.
        const double Step = 0.2, Bar = 6 * Step, Part = 8 * Bar;
        const string Verse = "D5:3 A5:3 | B5:3 F#5:3 | G5:2 A5 B5:2 G5 | A5:2 F#5 E5:3 | " +
            "D5:2 F#5 A5:2 A5 | B5:2 A5 F#5:2 D5 | G5:2 F#5 E5:2 C#5 | D5:5 -";
        const string Bridge = "B5:2 B5 D6:2 B5 | A5:2 A5 F#5:3 | G5 A5 B5 E5:2 G5 | F#5:2 E5 A4:3 | " +
            "B4 D5 G5 B5:2 G5 | A5 F#5 D5 F#5:2 A5 | G5:2 E5 B5:2 G5 | E5:2 C#5 A4 B4 C#5";
        // The four parts are verse, verse, bridge, verse. The low accordion joins in the second,
        // the slow conch only under the bridge, and the low conch and bells in the last.
        var tape = new Tape()
            .Play(0, Marimba, Step, $"{Verse} {Verse} {Bridge} {Verse}", 0.55, beat: 3, pan: 0.15)
            .Play(Part, OctaveLower(Accordion), Step, Verse, 0.3, beat: 3, pan: -0.3)
            .Play(2 * Part, Conch, Step, "D4:6 F#4:6 G4:6 E4:6 G4:6 A4:6 B4:6 A4:6", 0.2, pan: -0.4)
            .Play(3 * Part, OctaveLower(Conch), Step, Verse, 0.22, pan: -0.4)
            .Play(3 * Part, Bell, Step, "D6:3 A6:3 B6:3 F#6:3", 0.08, pan: 0.6);
        // The chords fall between the bass notes. Cut to three quarters of their length, 0.15 of
        // 0.2 seconds, they sound short and leave gaps.
        Accompany(tape, Bar, $"{VerseChords} {VerseChords} {BridgeChords} {VerseChords}", (time, root, fifth, notes, _) => tape
            .Play(time, Pluck, Step, $"{root}:3 {fifth}:3", 0.55)
            .Play(time, (hertz, seconds) => Accordion(hertz, seconds * 0.75), Step, $"- {notes} {notes} - {notes} {notes}", 0.085, pan: 0.5)
            .Shake(time, Step, "- . . - . .", 0.3));
        // The closing chord starts at 38.4 seconds, just where the last part ends.
        return tape.Play(4 * Part, Pluck, Step, "D3+A3+D4+F#4", 0.3, beat: 1).Echoing(0.22);
    }

    /// <summary>Lullaby Bay: an accordion waltz.</summary>
    public static Tape Waltz()
    {
        // Half a beat at 92 beats a minute, about 0.33 seconds. The ".0" is needed: 30 / 92 in
        // whole numbers is 0, and all notes would fall on one moment.
        const double Step = 30 / 92.0, Bar = 6 * Step;
        const string First =
            "D5:4 A5:2 | B5:4 F#5:2 | G5:3 A5 B5:2 | A5:5 - | D5:4 A5:2 | B5:2 A5:2 F#5:2 | G5:2 E5:2 C#5:2 | D5:5 -";
        const string Second =
            "B5:4 D6:2 | A5:4 F#5:2 | G5:2 B5:2 E6:2 | C#6:4 A5:2 | B5:3 A5 G5:2 | F#5:4 D5:2 | E5:2 G5:2 B5:2 | A5:4 C#5:2";
        const string Answer =
            "- - F#5 A5 D6 A5 | - - F#5 B5 D6 B5 | - - G5 B5 D6 B5 | - - E5 A5 C#6 A5 | " +
            "- - F#5 A5 D6 A5 | - - F#5 B5 D6 B5 | - - E5 A5 C#6 A5 | - - F#5 A5 D6 -";
        // Three times eight bars; the marimba joins at bar 16, when the first tune returns.
        var tape = new Tape()
            .Play(0, OctaveLower(Accordion), Step, $"{First} {Second} {First}", 0.26, beat: 6, pan: -0.2)
            .Play(16 * Bar, Marimba, Step, Answer, 0.4, beat: 2, pan: 0.5);
        // The bass changes between root and fifth from bar to bar: D3 in bar 0 for D, then F#2 in
        // bar 1 for Bm. The ukulele answers on the second and third beat.
        Accompany(tape, Bar, $"{VerseChords} {BridgeChords} {VerseChords}", (time, root, fifth, notes, number) => tape
            .Play(time, Pluck, Step, number % 2 == 0 ? root : fifth, 0.55)
            .Play(time, Ukulele, Step, $"-:2 {notes}:2 {notes}:2", 0.36, beat: 2, pan: 0.4));
        return tape.Play(24 * Bar, Pluck, Step, "D3+A3+D4+F#4", 0.3, beat: 1).Echoing(0.25);
    }

    /// <summary>Parasol Atolls: steel drum and ukulele.</summary>
    public static Tape Calypso()
    {
        const double Step = 30 / 112.0, Bar = 8 * Step;
        const string First = "D5:3 A5:3 A5:2 | B5:3 F#5:3 D5:2 | G5:3 B5:3 A5:2 | A5:2 F#5 E5:3 -:2 | " +
            "D5:3 A5:3 A5:2 | B5:3 A5:3 F#5:2 | G5:2 F#5 E5:2 C#5 E5:2 | D5:3 D5:3 -:2";
        const string Second = "B5:3 D6:3 B5:2 | A5:3 F#5:5 | G5:3 B5:3 G5:2 | E5:3 A5:5 | " +
            "B5:3 D6:3 B5:2 | A5:2 F#5:2 D5:2 F#5:2 | G5:3 E5:3 B5:2 | A5:3 C#6:3 -:2";
        var tape = new Tape()
            .Play(0, SteelDrum, Step, $"{First} {Second} {First}", 0.5, beat: 2, pan: 0.15)
            .Play(16 * Bar, OctaveLower(SteelDrum), Step, First, 0.3, beat: 2, pan: -0.5);
        // Bass notes of 3, 3 and 2 steps fill the eight of a bar. The shaker is strong between the
        // beats, on every second step.
        Accompany(tape, Bar, $"{VerseChords} {BridgeChords} {VerseChords}", (time, root, fifth, notes, _) => tape
            .Play(time, Pluck, Step, $"{root}:3 {fifth}:3 {root}:2", 0.55)
            .Play(time, Ukulele, Step, $"{notes} - {notes} {notes} - {notes} {notes} {notes}", 0.26, beat: 2, pan: -0.4)
            .Shake(time, Step, ". - . - . - . -", 0.45));
        return tape.Play(24 * Bar, Ukulele, Step, "D4+F#4+A4+D5", 0.3, beat: 1).Echoing(0.2);
    }

    /// <summary>Parasol Atolls: a marimba takes its time.</summary>
    public static Tape Siesta()
    {
        const double Step = 30 / 96.0, Bar = 8 * Step;
        const string First = "F#5:3 A5 D6:2 B5:2 | B5:3 A5 G5:2 D5:2 | F#5:3 A5 D6:2 F#6:2 | E6:4 C#6:2 -:2 | " +
            "D6:3 C#6 D6:2 A5:2 | B5:3 D6 B5:2 G5:2 | A5:2 G5:2 E5:2 C#5:2 | D5:5 -:3";
        const string Second = "B5:2 D6:2 G6:4 | F#6:3 E6 D6:4 | G6:2 E6:2 B5:2 E6:2 | C#6:6 -:2 | " +
            "B5:2 D6:2 G6:4 | F#6:3 E6 D6:2 A5:2 | B5:2 G5:2 E5:2 G5:2 | A5:6 -:2";
        // Hides the chord table of the same name within this method. That does no harm, as the
        // names are looked up in Accompany.
        const string Chords = "D G D A D G A D";
        // The conch enters with the second tune and holds one note a bar, each taken from that
        // bar's chord: G over G, F# over D, E over Em.
        var tape = new Tape()
            .Play(0, OctaveLower(Marimba), Step, $"{First} {Second} {First}", 0.6, beat: 2, pan: -0.15)
            .Play(8 * Bar, OctaveLower(Conch), Step, "G5:8 F#5:8 E5:8 E5:8 D5:8 D5:8 E5:8 C#5:8", 0.12, pan: 0.4);
        Accompany(tape, Bar, $"{Chords} {BridgeChords} {Chords}", (time, root, fifth, notes, _) => tape
            .Play(time, Pluck, Step, $"{root}:4 {fifth}:4", 0.5)
            .Play(time, Ukulele, Step, $"-:2 {notes} {notes} -:2 {notes}:2", 0.36, beat: 2, pan: 0.5)
            .Shake(time, Step, "-:2 .:2 -:2 .:2", 0.3));
        return tape.Play(24 * Bar, Ukulele, Step, "D4+F#4+A4+D5", 0.3, beat: 1).Echoing(0.25);
    }

    /// <summary>Lantern Floes: a music box over low strings.</summary>
    public static Tape MusicBoxes()
    {
        const double Step = 30 / 84.0, Bar = 6 * Step;
        const string First = "F#6:2 D6 B5 D6 F#6 | G6:2 D6 B5:3 | A6:2 F#6 D6 F#6 A6 | E6:2 C#6 A5:3 | " +
            "D6:2 B5 F#5 B5 D6 | B5:2 G5 D6:3 | G6:2 E6 B5 E6 G6 | E6:3 C#6:3";
        const string Second = "D6:3 A6:3 | B6:3 F#6:3 | G6:2 F#6 D6:3 | C#6:5 - | D6:3 A6:3 | B6:2 A6 F#6:3 | G6:2 E6 C#6:3 | D6:5 -";
        const string FirstChords = "Bm G D A Bm G Em A";
        var tape = new Tape().Play(0, MusicBox, Step, $"{First} {Second} {First}", 0.5, beat: 3, pan: 0.25);
        // The strings need half a second to swell, so each pair of notes is held that much beyond
        // its bar and covers the start of the next.
        Accompany(tape, Bar, $"{FirstChords} {VerseChords} {FirstChords}", (time, root, fifth, notes, _) => tape
            .Play(time, (hertz, seconds) => LowStrings(hertz, seconds + 0.5), Step, $"{root}+{fifth}:6", 0.16, pan: -0.3)
            .Play(time, MusicBox, Step, $"-:3 {notes.Replace('+', ' ')}", 0.25, beat: 3, pan: -0.5));
        return tape.Play(24 * Bar, MusicBox, Step, "B4:2 F#5:2 B5:2 D6:6", 0.3, beat: 3, pan: 0.25)
            .Play(24 * Bar, LowStrings, Step, "B2+F#3:10", 0.16, pan: -0.3).Echoing(0.4, 2);
    }

    /// <summary>Lantern Floes: a far conch over a harp.</summary>
    public static Tape Aurora()
    {
        const double Step = 30 / 76.0, Bar = 8 * Step;
        const string First = "F#4:4 B4:4 | D5:6 B4:2 | A4:4 F#4:4 | E4:7 - | F#4:4 B4:4 | D5:4 G5:4 | F#5:2 E5:2 C#5:4 | D5:7 -";
        const string Second = "B4:4 D5:4 | G5:6 F#5:2 | E5:4 C#5:4 | F#5:7 - | G5:4 B5:4 | A5:4 F#5:4 | G5:2 F#5:2 E5:4 | D5:4 B4:4";
        // The music box enters at bar 8 with one long note a bar, each belonging to the chord
        // below it.
        var tape = new Tape()
            .Play(0, Conch, Step, $"{First} {Second}", 0.28, beat: 8, pan: 0.2)
            .Play(8 * Bar, MusicBox, Step, "B5:8 G6:8 E6:8 F#6:8 D6:8 A6:8 G6:8 F#6:8", 0.35, pan: 0.6);
        // Sixteen names for sixteen bars. The pluck takes eight steps: root, three notes, fifth,
        // and the three notes again.
        Accompany(tape, Bar, "Bm G D A Bm G A D G Em A Bm G D Em Bm", (time, root, fifth, notes, _) => tape
            .Play(time, LowStrings, Step, $"{root}:8", 0.16, pan: 0.3)
            .Play(time, Pluck, Step, $"{root} {notes.Replace('+', ' ')} {fifth} {notes.Replace('+', ' ')}", 0.45, beat: 4, pan: -0.35));
        return tape.Play(16 * Bar, Pluck, Step, "B2 F#3 B3 D4 F#4 B4:3", 0.45, beat: 4, pan: -0.35).Echoing(0.4, 2);
    }

    /// <summary>The shanty's theme in the minor, over drums and trembling strings.</summary>
    public static Tape Duel() => Fight(
        "D4:4 A4:4 | Bb4:4 F4:4 | G4:3 A4 Bb4:2 G4:2 | A4:6 -:2 | D4:3 F4 A4:4 | Bb4:3 A4 F4:4 | G4:3 F4 D4:4 | E4:3 C#4 A3:4",
        "Dm Bb Gm A Dm Bb Gm A", drums: "D2:3 D2:5", stabs: "-:3 {0} -:2 {0} -");

    /// <summary>It gallops.</summary>
    public static Tape Hunt() => Fight(
        "D5:3 C#5 D5:4 | F5:3 E5 D5:4 | Bb4:3 D5 F5:4 | E5:4 C#5:4 | G4:3 A4 Bb4:4 | A4:3 F4 D4:4 | E4:2 F4:2 E4:2 C#4:2 | D4:6 -:2",
        "Dm Dm Bb A Gm Dm A Dm", drums: "D2:2 D2 D2 D2:2 D2 D2", stabs: "{0} -:3 {0} - {0} {0}");

    /// <summary>
    /// The theme must fill eight bars of eight steps, and chords must name eight. Drums and stabs
    /// each describe one bar of eight steps; in stabs, {0} stands where the bar's chord goes.
    /// </summary>
    private static Tape Fight(string theme, string chords, string drums, string stabs)
    {
        const double Step = 30 / 132.0, Bar = 8 * Step;
        // The tape is made for 16 bars, about 29 seconds. At bar 8 the theme starts again, now
        // with a marimba an octave higher and a second cymbal.
        var tape = new Tape(16 * Bar)
            .Play(0, Brass, Step, $"{theme} {theme}", 0.34, beat: 4, pan: -0.15)
            .Play(8 * Bar, (hertz, _) => Marimba(hertz * 2), Step, theme, 0.4, beat: 2, pan: 0.4)
            .Add(0, Cymbal(1.6), 0.3, pan: 0.5)
            .Add(8 * Bar, Cymbal(1.6), 0.3, pan: 0.5);
        // Bars 3, 7, 11 and 15 replace the drum pattern with a fill that runs down A2 G2 F2 into
        // the next bar. The brass ignores the written length, so that each stab stays at 0.15
        // seconds.
        return Accompany(tape, Bar, $"{chords} {chords}", (time, root, fifth, notes, number) => tape
            .Play(time, Drum, Step, number % 4 == 3 ? "D2:3 D2:2 A2 G2 F2" : drums, 1.2)
            .Play(time, Pluck, Step, $"{root} {root} {fifth} {root} {root} {fifth} {root} {fifth}", 0.35, beat: 2)
            .Play(time, TremblingStrings, Step, $"{notes}:8", 0.14, pan: -0.5)
            .Play(time, (hertz, _) => Brass(hertz, 0.15), Step, string.Format(CultureInfo.InvariantCulture, stabs, notes), 0.2, pan: 0.5)
            .Shake(time, Step, ". . - . . . - .", 0.6)).Echoing(0.22);
    }

    /// <summary>
    /// Returns the tape it was given and drops whatever the lambda returns, so play must write onto
    /// that same tape.
    /// </summary>
    private static Tape Accompany(Tape tape, double barSeconds, string chords, Bar play)
    {
        foreach (var (number, name) in chords.Split(' ').Index())
        {
            // A name missing from the table throws here, and so does a double space, which yields
            // an empty name.
            var (root, fifth, notes) = Chords[name];
            play(number * barSeconds, root, fifth, notes, number);
        }

        return tape;
    }

    /// <summary>
    /// Halving the frequency lowers a note by an octave, so a second voice can reuse the melody's
    /// string: A5 at 880 Hz sounds as A4 at 440.
    /// </summary>
    private static Instrument OctaveLower(Instrument instrument) => (hertz, seconds) => instrument(hertz / 2, seconds);

    /// <summary>A shaker, whose dashes are strong and whose dots are soft.</summary>
    private static Tape Shake(this Tape tape, double time, double step, string pattern, double gain)
    {
        foreach (var (number, stroke) in pattern.Split(' ').Index())
        {
            // The stroke's place in the pattern seeds its noise: strokes within a bar differ, yet
            // every bar sounds alike.
            tape.Add(time, Shaker(number), stroke[0] == '-' ? gain : gain / 2, pan: 0.6);
            // Only the last character is read as the length, so it must be a single digit. At a
            // step of 0.3125 seconds "-:2" moves on by 0.625, and a bare "-" by one step.
            time += step * (stroke.Length > 1 ? stroke[^1] - '0' : 1);
        }

        return tape;
    }
}
