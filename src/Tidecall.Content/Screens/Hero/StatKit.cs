/*
 * Supplies the pieces from which screens put together a fighter's figures: stat rows, a grid of
 * them, a heading and a power plaque. Stats sets the order, Cells turns a box into a place per
 * stat in that order, and StatLines joins the two, making a StatLine with a tooltip in each cell.
 * Most of the parts are extension methods that add themselves to a given parent and return the
 * view or label to be filled.
 */
using Tidecall.Battle;
using Tidecall.Content.UI;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The parts with which screens show a hero's or monster's figures.</summary>
public static class StatKit
{
    /// <summary>
    /// The enum's values in ascending order, which decides where a stat stands in any grid made
    /// with Cells. StatLines also compares the numeric value with the column count, so the values
    /// must run from 0 without gaps.
    /// </summary>
    public static IReadOnlyList<StatType> Stats { get; } = Enum.GetValues<StatType>();

    /// <summary>
    /// Health becomes "stat-health", but AttackSpeed has the shorter "stat-speed". Lowering without
    /// regard to culture keeps the sprite names the same in any language.
    /// </summary>
    public static string IconOf(StatType stat) =>
        stat == StatType.AttackSpeed ? "stat-speed" : $"stat-{stat.ToString().ToLowerInvariant()}";

    /// <summary>A stat's sign, name and value in a row: on sailcloth in a well, on navy bare.</summary>
    public static StatView StatLine(this UiRect parent, Place place, Surface surface = Surface.Sail, float textSize = 28)
    {
        var isNavy = surface == Surface.Navy;
        var (name, value) = (TextRole.CardTitle.Left.Sized(textSize), TextRole.SailHeading.Amount.Right.Sized(textSize + 3));
        // The name's label takes the spare width and so pushes the value to the right edge. The
        // icon has no sprite yet and scales with the text: size 28 gives 43.4.
        var line = (isNavy ? parent.Area("Stat", place) : parent.Well(place)).AsRow(spacing: 10, new Padding(14, 0, 18, 0));
        return line.Add(new StatView
        {
            Icon = line.Picture(null, Size(textSize * 1.55f)),
            StatText = line.Label(isNavy ? name.OnNavy : name, Size(1, 0).Growing),
            StatValueText = line.Label(isNavy ? value.OnNavy : value),
        });
    }

    /// <summary>All ten stats, which share the place: in wells on sailcloth, between thin lines on navy. A tap explains one.</summary>
    public static CharacterStatsView StatLines(
        this UiRect parent, Place place, int columns = 2, Surface surface = Surface.Sail, float textSize = 26)
    {
        var root = parent.Area("Stats", place);
        var gap = surface == Surface.Navy ? Vector2.Zero : new Vector2(14, 10);
        var lines = new Dictionary<StatType, StatView>();
        // Each row is named after its stat. Meaning throws for a stat it does not know, so a new
        // one without a sentence there keeps the screen from being built.
        foreach (var (stat, cell) in Stats.Zip(Cells(root.Box(), columns, gap)))
        {
            lines[stat] = root.StatLine(cell, surface, textSize).Named(stat.ToString());
            lines[stat].UiRect.Tappable().WithTooltip(Meaning(stat));
            if (surface == Surface.Navy && (int)stat >= columns)
                root.Tint(Palette.NavyLight, cell with { Height = 2 });
        }

        return root.Add(new CharacterStatsView { AllStatViews = lines });
    }

    /// <summary>Divides a box into a place for each stat, line by line.</summary>
    public static IEnumerable<Place> Cells(Place box, int columns, Vector2 gap)
    {
        // Adding one gap to the box makes a step of cell plus gap divide it evenly, and the gap is
        // taken off again below. The rows are rounded up, so ten stats in three columns get four
        // rows. In two columns index 3 lands in column 1, row 1, by remainder and whole division.
        var step = (new Vector2(box.Width, box.Height) + gap) / new Vector2(columns, MathF.Ceiling((float)Stats.Count / columns));
        return Enumerable.Range(0, Stats.Count)
            .Select(index => At(box.X + index % columns * step.X, box.Y + index / columns * step.Y, step.X - gap.X, step.Y - gap.Y));
    }

    private static string Meaning(StatType stat) => stat switch
    {
        StatType.Health => "How much one can take before going overboard.",
        StatType.Attack => "How hard a strike hits.",
        StatType.Armor => "Takes something off every blow.",
        StatType.AttackSpeed => "The time from one strike to the next. Less is better.",
        StatType.Hit => "Lands more strikes on foes who dodge.",
        StatType.Evasion => "Makes more of the foes' strikes miss.",
        StatType.Critical => "More strikes that hurt far more than others.",
        StatType.Tenacity => "Foes land fewer critical strikes.",
        StatType.Block => "Stops half of a blow more often.",
        StatType.Impale => "Gets past foes who block.",
        _ => throw new ArgumentOutOfRangeException(nameof(stat), stat, "A stat that nobody can explain."),
    };

    /// <summary>The class sign, and beside it the name over class and level, for a page's head.</summary>
    public static CharacterInfoPanel HeroHeading(this UiRect parent, Place place)
    {
        var root = parent.Area("Hero", place);
        var box = root.Box();
        // The sign is a square as high as the box, and the text starts 18 after it. A box of 730
        // by 134 leaves 578 for the text.
        var (x, width) = (box.X + box.Height + 18, box.Width - box.Height - 18);
        var role = TextRole.Heading.Sized(32);
        // Class, dot and level are separate labels in one row, so the level moves along when the
        // class name is longer or shorter.
        var line = root.Row(At(x, box.MiddleY + 10, width, 46), spacing: 8, align: 0);
        var className = line.Label(role);
        line.Label(role, initial: "·");
        return root.Add(new CharacterInfoPanel
        {
            ClassIcon = root.Picture(null, box with { Width = box.Height }),
            PlayerNameText = root.Label(TextRole.Title.Left.Sized(58), At(x, box.MiddleY - 64, width, 76)),
            ClassText = className,
            LevelText = line.Label(role),
        });
    }

    /// <summary>The flame and a number on a plaque.</summary>
    public static Label PowerPlaque(this UiRect parent, Place place)
    {
        var plaque = parent.Plaque(place).Named("Power");
        plaque.Picture("icon-power", Size(place.Height * 0.68f));
        return plaque.Label(TextRole.SailHeading.Amount.OnNavy.Right.Sized(place.Height * 0.46f), Size(1, 0).Growing);
    }
}
