/*
 * Holds recipes for the short sounds, in tables from a track's name to a function that makes its
 * tape. Filling the tables makes no sound; each call of a function synthesizes a new tape. A
 * recipe starts from one sound, a run of notes or an empty tape, adds further layers at times in
 * seconds, and may end with an echo. The private helpers below supply runs, thuds, drops and
 * glitter, and Scatter calls some of them with a random source to vary each grain.
 */
using static Tidecall.Content.Sound.Instruments;
using static Tidecall.Content.Sound.Synth;

namespace Tidecall.Content.Sound;

/// <summary>Every short sound by its track's name. Whatever has a pitch is in D major, so that it fits over the music.</summary>
public static class Noises
{
    /// <summary>
    /// In these tables a name written twice raises no error: the later recipe silently replaces the
    /// earlier.
    /// </summary>
    public static Dictionary<string, Func<Tape>> Clicks { get; } = new()
    {
        ["normal-click"] = () => Tape.Of(Tok(600)),
        ["ui-click-confirm"] = () => Tape.Of(Tok(600)).Add(0.045, Tok(900)),
    };

    /// <summary>What marks a moment: always at its own pitch.</summary>
    public static Dictionary<string, Func<Tape>> Jingles { get; } = new()
    {
        ["quick-battle-jingle"] = () => Run(Marimba, 0.045, "D4 E4 F#4 A4 B4 D5 E5 F#5 A5 B5 D6")
            .Add(0.45, Glide(0.4, 1175, 2349).Swell(0.03, 0.1), 0.5).Add(0.8, Splash(0.7)),
        ["boss-button"] = () => Tape.Of(Foghorn(0.5)).Add(0.55, Bubble(420), 1.5),
        ["boss-appears"] = () => new Tape().Scatter(0, 0.9, 18, (done, _) => Drum(80).Shaped(_ => 0.3 + done), 0.6)
            .Add(0.5, Growl(0.9), 0.7).Add(0.95, Drum(55), 1.6).Echoing(0.25),
        ["boss-title"] = () => Run(Brass, 1.3, "D2+A2+D3+F3").Add(0, Drum(60), 2).Echoing(0.35),
        ["victory"] = () =>
            Run(Brass, 0.18, "D4 A4 B4:2 D4+F#4+A4+D5+F#5:6").Add(0.72, Cymbal(1.2), 1.4).Add(0.72, Drum(73), 2).Echoing(0.3),
        ["defeat"] = () => Run(Accordion, 0.32, "F#4 B3 A3")
            .Add(0.96, Glide(1, Hertz("D3"), Hertz("C#3"), 0.8, 0.5, 0.44, 0.2, 0.2).Swell(0.03, 0.6)).Echoing(0.25),
        ["region-unlocked"] = () =>
            Run(Pluck, 0.06, "D4 F#4 A4 D5 E5 F#5 A5 B5 D6 F#6").Play(0.7, Bell, 0.5, "D5+A5 D5+A5").Echoing(0.4, 2),
        ["level-up"] = () => Run(Marimba, 0.11, "D5 F#5 A5 D6").Scatter(0.33, 0.5, 8, Sparkle, 0.2).Echoing(0.3),
        ["power-up"] = () => Tape.Of(Whoosh(0.35, 400, 3000)).Add(0.1, Glide(0.25, 587, 1175).Swell(0.15, 0.1), 0.25),
        ["equip"] = () => Tape.Of(Noise(0.12, 500, 1100).Dying(0.02)).Add(0.1, Metal(1900, 0.02), 0.3).Add(0.16, Tok(1200), 0.7),
        ["enhance"] = () => Tape.Of(Metal(1175, 0.07)).Add(0.22, Metal(1175, 0.14)).Add(0, Tok(300)).Add(0.22, Tok(300)).Echoing(0.2),
        ["smelt"] = () => Tape.Of(Noise(0.6, 3500, 6500).Dying(0.04)).Scatter(0.25, 0.4, 6, Sparkle, 0.25),
        ["skill-equip"] = () => Tape.Of(Whoosh(0.16, 1500, 4500)).Play(0.14, Bell, 0.07, "A5 D6", 0.4),
        ["coins-pour"] = () =>
            new Tape().Scatter(0, 0.8, 22, (_, random) => Metal(2200 + random.Next(1500), 0.03)).Add(0.05, Metal(330, 0.1), 0.5),
        ["pearls-pour"] = () =>
            new Tape().Scatter(0, 0.8, 24, (_, random) => Struck(1700 + random.Next(1300), (1, 1, 0.012), (0.27, 0.7, 0.01))),
        ["goal-done"] = () => Tape.Of(Drum(110)).Play(0.16, Bell, 0.1, "D6+A6", 0.45),
        ["reward-open"] = () => new Tape().Scatter(0, 0.3, 14, (done, _) => Tok(240 + done * 160), 0.8)
            .Play(0.32, Bell, 0.06, "A5 D6 F#6 A6", 0.4).Scatter(0.5, 0.4, 6, Sparkle, 0.15),
    };

    /// <summary>What comes after every fight, mostly with something louder.</summary>
    public static Dictionary<string, Func<Tape>> Trifles { get; } = new()
    {
        ["coin-anim-sound"] = () => Run(Bell, 0.05, "D6 E6 F#6 A6 B6 D7 E7 F#7"),
        ["stage-splash"] = () => Tape.Of(Plop(150)).Add(0.04, Splash(0.6), 0.6).Scatter(0.35, 0.6, 5, Drip, 0.3),
    };

    /// <summary>What a fight repeats all the time: never quite as high, as loud and as prompt as the last time.</summary>
    public static Dictionary<string, Func<Tape>> Blows { get; } = new()
    {
        ["hit-wood"] = () => Tape.Of(Thump(120)).Add(0, Tok(760), 1.2).Add(0, Noise(0.03, 3200, 1800, 1).Dying(0.0005), 0.6),
        ["hit-magic"] = () => Tape.Of(Glide(0.2, 1760, 587, 1, 0.3).Dying()).Add(0, Noise(0.12, 5000, 2000, 3).Dying(), 0.6),
        ["hit-monster"] = () => Tape.Of(Noise(0.13, 1900, 600).Dying()).Add(0, Thump(170), 0.6).Add(0.05, Bubble(500), 0.3),
        ["hit-critical"] = () => Tape.Of(Thump(95)).Add(0, Tok(420)).Add(0.02, Bell(Hertz("A6")), 0.4),
        ["block"] = () => Tape.Of(Metal(520, 0.06)),
        ["miss"] = () => Tape.Of(Whoosh(0.18, 2600, 900)),
        ["heal"] = () => Run(Conch, 0.16, "A4 D5:2").Add(0.16, Bell(Hertz("D6")), 0.2),
        ["guard"] = () => Tape.Of(Whoosh(0.14, 500, 1200)).Add(0.13, Tok(330), 2).Add(0.13, Thump(140), 0.7),
        ["dizzy"] = () => Tape.Of(Tone(0.6, time => 1150 - time * 500 + 130 * Math.Sin(time * 55), 1).Swell(0.03, 0.3)),
        ["storm"] = () => Tape.Of(Noise(0.09, 4500, 1500, 0.5).Dying()).Add(0.03, Noise(1, 190, 70).Dying(0.05), 1.1),
        ["needle"] = () => Tape.Of(Whoosh(0.25, 900, 2800).Shaped(time => 0.7 + 0.3 * Math.Sin(time * 300))).Add(0.24, Thump(140), 0.8),
        ["wave"] = () => Tape.Of(Whoosh(0.6, 250, 900)).Add(0.4, Splash(0.7), 0.8),
        ["frost"] = () => Tape.Of(Metal(2960, 0.07)).Scatter(0.03, 0.25, 6, (_, random) => Tok(3000 + random.Next(2500)), 0.7),
        ["horn"] = () => Tape.Of(Foghorn(0.9)).Echoing(0.25),
        ["monster-up"] = () => new Tape().Scatter(0, 0.35, 5, (done, _) => Bubble(260 + done * 300), 0.6).Add(0.4, Plop(330)),
        ["monster-down"] = () =>
            Tape.Of(Glide(0.08, 420, 820, 1, 0.5, 0.3).Swell(0.01, 0.02)).Add(0.22, Plop(170), 1.6).Add(0.25, Splash(0.3), 0.5),
        ["sailor-down"] = () => Tape.Of(Glide(0.32, 390, 250, 1, 0.8, 0.15).Swell(0.04, 0.15)).Add(0.2, Splash(0.6), 2),
        ["sailor-up"] = () => Tape.Of(Whoosh(0.5, 600, 3200)).Scatter(0.15, 0.5, 7, Drip, 0.35),
    };

    /// <summary>
    /// Starts a new tape with one line of notes, step being in seconds. Layers added afterwards are
    /// timed by hand: in "victory" four steps of 0.18 come before the last chord, so cymbal and
    /// drum enter at 0.72. Whoever changes a step or the notes must move such times as well.
    /// </summary>
    private static Tape Run(Instrument instrument, double step, string notes) => new Tape().Play(0, instrument, step, notes);

    /// <summary>
    /// The pitch falls through the given one and does not start on it: 120 Hz slides from 216 down
    /// to 84.
    /// </summary>
    private static float[] Thump(double hertz) => Glide(0.16, hertz * 1.8, hertz * 0.7, 1, 0.3).Dying();

    /// <summary>
    /// The pitch climbs to 3.2 times its start, 150 Hz to 480, which makes a drop where Thump's
    /// fall makes a blow.
    /// </summary>
    private static float[] Plop(double hertz) => Glide(0.16, hertz, hertz * 3.2, 1, 0.15).Dying(0.005);

    /// <summary>
    /// The sine is in radians, so 170 gives about 27 throbs a second, with the loudness moving
    /// between 0.2 and 1. Rise and fall take 0.6 seconds together, so a growl should last longer
    /// than that.
    /// </summary>
    private static float[] Growl(double seconds) =>
        Glide(seconds, 82, 58, 1, 0.8, 0.7, 0.6, 0.5, 0.3, 0.2).Shaped(time => 0.6 + 0.4 * Math.Sin(time * 170)).Swell(0.2, 0.4);

    /// <summary>
    /// The pitch is drawn from 700 to 1399 Hz. The first argument is there only to fit what Scatter
    /// calls.
    /// </summary>
    private static float[] Drip(double done, Random random) => Bubble(700 + random.Next(700));

    /// <summary>
    /// Picks one of five notes of D major, so that sparkles fit together in any order. The bound of
    /// Next is exclusive and must equal the number of notes: a sixth would never be drawn while it
    /// stays at 5.
    /// </summary>
    private static float[] Sparkle(double done, Random random) => Bell(Hertz(new[] { "D7", "F#7", "A7", "B6", "E7" }[random.Next(5)]));
}
