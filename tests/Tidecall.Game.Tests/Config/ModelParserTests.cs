/*
 * Tries the model parser on small tables of fish and ponds that cover three kinds of table: rows
 * with ids, a single object, and rows whose ids are made from table name and position. The JSON is
 * written with single quotes, which Parse turns into double ones before it fills root, the model
 * that the tests then query. ParseFish wraps the columns under test in a document that is
 * otherwise sound. Bad cells and rows come back as errors in the result, while a broken structure
 * throws.
 */
using System.Text.Json;
using Tidecall.Game.Config;

namespace Tidecall.Game.Tests;

public sealed class ModelParserTests
{
    /// <summary>
    /// The three lists are the three kinds of table, in the order named above. The action on fry
    /// has the last word over the row's own cells: a row with a count of 3 ends up with -1.
    /// </summary>
    private static readonly ModelParserSettings Tables = new(
        [new ModelParserSettings.TypeAssociation<Fish>("fish")],
        [new ModelParserSettings.TypeAssociation<Pond>("pond")],
        [new ModelParserSettings.TypeAssociation<Fish>("fry", fish => fish.Count = -1)],
        parseListSeparators: null, "id", caseInsensitiveColumnsIds: true);

    private readonly ModelRoot root = new();

    /// <summary>
    /// Quoted cells are text and bare ones are JSON numbers. A blank day gives Sunday, the zero
    /// value, and not the Monday that Fish starts with. Durations are read from the right, so
    /// '9:1:0:0:1' is one day and one second and the 9 is dropped; '1:30' is 90 seconds for Age but
    /// 90 minutes for Nap, which has its own format. 4294901760 is 0xFFFF0000, read as alpha, red,
    /// green, blue. A date written with dashes gives the default date without an error.
    /// </summary>
    public static TheoryData<string, string, object?> Cells => new()
    {
        { "Count", "' -7 '", -7 },
        { "Count", "2.9", 2 },
        { "Weight", "'1.5e1'", 15f },
        { "Weight", "3", 3f },
        { "Shiny", "' TRUE'", true },
        { "Name", "1.50", "1.50" },
        { "Name", "null", "" },
        { "Day", "'Friday'", DayOfWeek.Friday },
        { "Day", "2", DayOfWeek.Tuesday },
        { "Day", "''", DayOfWeek.Sunday },
        { "Age", "1.5", TimeSpan.FromSeconds(1.5) },
        { "Age", "'1:30'", TimeSpan.FromSeconds(90) },
        { "Age", "'9:1:0:0:1'", new TimeSpan(1, 0, 0, 1) },
        { "Age", "'2d 3h'", TimeSpan.FromHours(51) },
        { "Age", "'90m'", TimeSpan.FromMinutes(90) },
        { "Nap", "'1:30'", TimeSpan.FromMinutes(90) },
        { "Born", "'2024.01.31 23:59'", new DateTime(2024, 1, 31, 23, 59, 0) },
        { "Born", "'2024-01-31'", default(DateTime) },
        { "Tint", "'(1, 0.5, 0)'", new Color(1, 0.5f, 0) },
        { "Tint", "4294901760", Color.Red },
        { "Tags", "'a b  c'", new List<string> { "a", "b", "c" } },
        { "Tags", "['a b']", new List<string> { "a b" } },
        { "Sizes", "'1 2'", new[] { 1, 2 } },
        { "Spots", "[1, 1]", new HashSet<int> { 1 } },
        { "Diet", "'x=1 y=2'", new Dictionary<string, int> { ["x"] = 1, ["y"] = 2 } },
        { "Diet", "{'x':'1'}", new Dictionary<string, int> { ["x"] = 1 } },
        { "Fin", "{'size':4}", new Fin(4) },
        { "Fin", @"'{\'size\':4}'", new Fin(4) },
        { "Fin", "4", new Fin(4) },
    };

    [Theory]
    [MemberData(nameof(Cells), DisableDiscoveryEnumeration = true)]
    public void ReadsACellByItsMembersType(string member, string cell, object? expected)
    {
        // The column is sent in capitals, so each case also shows that column names match whatever
        // their case.
        Assert.Empty(ParseFish($"'{member.ToUpperInvariant()}':{cell}").Errors);
        Assert.Equal(expected, typeof(Fish).GetProperty(member)!.GetValue(root.Get<Fish>("cod")));
    }

    /// <summary>
    /// 3000000000 is beyond int.MaxValue (2,147,483,647), enum names must match in case, and
    /// February has no 30th. The diets lack a value or repeat a key. For home, nowhere is no record
    /// at all, while cod exists but is a fish and not a pond.
    /// </summary>
    [Theory]
    [InlineData("count", "3000000000")]
    [InlineData("day", "friday")]
    [InlineData("born", "2024.02.30 00:00")]
    [InlineData("diet", "x")]
    [InlineData("diet", "x=1 x=2")]
    [InlineData("home", "nowhere")]
    [InlineData("home", "cod")]
    public void ReportsABadCellAndGoesOn(string column, string cell)
    {
        // The name stands after the bad cell, so reading it shows that the row goes on. Count
        // keeps its initial 5, even when it is the bad cell itself.
        var error = Assert.Single(ParseFish($"'{column}':'{cell}','name':'Cod'").Errors);
        Assert.Equal(($"Could not assign value cod.{column}={cell}", true), (error.Message, error.Critical));
        Assert.Equal(("Cod", 5), (root.Get<Fish>("cod").Name, root.Get<Fish>("cod").Count));
    }

    [Fact]
    public void LinksRecordsOfAllKindsOfTable()
    {
        // The fish names a pond from a table further on, so links cannot depend on the order of
        // the tables. The id x in fry is ignored in favour of the numbered one.
        Parse("{'fish':[{'id':'cod','home':'pond_instance'}],'pond':{'depth':1},'fry':[{'count':3},{'id':'x'}]}");

        var fish = root.GetAll<Fish>();
        Assert.Equal(["cod", "fry_instance_000000", "fry_instance_000001"], fish.Select(each => each.Id));
        Assert.Equal([5, -1, -1], fish.Select(each => each.Count));
        Assert.Same(root.Get<Pond>("pond_instance"), fish[0].Home);
        Assert.Equal(4, root.GetAll<IIdentifiable>().Count);
        // A list that the row does not name comes out empty, while an array stays null.
        Assert.True(fish[0] is { Tags: [], Sizes: null } && root.IsReady);
        Assert.Same(fish[1], root.GetOrDefault("eel", fish[1]));
        Assert.Throws<KeyNotFoundException>(() => root.Get<Fish>("eel"));
        Assert.Throws<InvalidCastException>(() => root.Get<Pond>("cod", safe: true));
    }

    [Fact]
    public void SummarisesEveryProblem()
    {
        var result = Parse("{'fish':[{'id':'cod','Legs':4},{'id':'cod'}],'pond':null}");

        // Only the unknown column is not critical. The null pond table still makes a record, which
        // then lacks its required depth.
        Assert.Equal([true, true, false, true], result.Errors.Select(error => error.Critical));
        string[] expected =
        [
            "Fish:cod: Can not add item, because there is already entity with the same id Fish:cod",
            "root:: Table fry is not found in the model",
            "Fish:cod: Could not find definition for Fish.Legs",
            "Pond:pond_instance: Could not assign value pond_instance.Depth because the value is missing in JSON",
        ];
        Assert.Equal(string.Concat(expected.Select(line => $"Error parsing model entity {line}, \n")), result.ErrorsSummary);
    }

    [Fact]
    public void LeavesOutTheRowsThatCannotBeUsedAndThoseThatNeedThem()
    {
        var tables = new ModelParserSettings(
            [
                new ModelParserSettings.TypeAssociation<Club>("clubs"),
                new ModelParserSettings.TypeAssociation<Angler>("anglers"),
                new ModelParserSettings.TypeAssociation<Fish>("fish"),
            ],
            [], [new ModelParserSettings.TypeAssociation<Fish>("fry")], parseListSeparators: null, "id", caseInsensitiveColumnsIds: true);
        // No eel exists, so bob loses a pet he must have and is left out, and with him the club
        // new, which needs him as chair although clubs are read first. The club old only loses its
        // optional guest. Eve's pet is blank, which is no better than missing. Of the fish, only
        // the first cod has a usable id. The fry rows without values go too, but still count, so
        // the third is numbered 000002.
        var result = Parse("""
            {'clubs':[{'id':'old','chair':'ann','guest':'bob'},{'id':'new','chair':'bob'}],
             'anglers':[{'id':'ann','pet':'cod','spot':''},{'id':'bob','pet':'eel'},{'id':'eve','pet':''}],
             'fish':[{'name':'nobody'},null,{'id':''},{'id':'cod'},{'id':'cod'}],
             'fry':[{'count':''},{},{'count':1}]}
            """, tables);

        Assert.Equal(["old", "ann", "cod", "fry_instance_000002"], root.GetAll<IIdentifiable>().Select(record => record.Id));
        Assert.Null(root.Get<Club>("old").Guest);
        Assert.NotNull(root.Get<Angler>("ann").Spot);
        Assert.Equal(
            ["bob", "new", "eve"],
            result.Errors.Where(error => error.Message.StartsWith("The row is left out of the table"))
                .Select(error => ((IIdentifiable)error.Entity!).Id));
    }

    [Theory]
    [InlineData("{'fish':", "at the end")]
    [InlineData("[]", "JSON object of tables")]
    [InlineData("{'fish':7}", "table fish")]
    public void FailsOnABrokenStructureAndNamesThePlace(string json, string place)
    {
        // Assert.Throws accepts one exact type, and either of two is allowed here. If nothing is
        // thrown, failure is null and the next line fails.
        var failure = Record.Exception(() => Parse(json));
        Assert.True(failure is JsonException or InvalidDataException);
        Assert.Contains(place, failure.Message);
        Assert.False(root.IsReady);
    }

    /// <summary>
    /// Spaces around sign and number do not matter. The pair of 2 and 20 shows that equality is not
    /// a match on the beginning of the text, and a blank value passes &gt;9.
    /// </summary>
    [Theory]
    [InlineData("5", 4, false)]
    [InlineData("5", 5, true)]
    [InlineData(" < 3 ", 2, true)]
    [InlineData("=2", 20, false)]
    [InlineData("==abc", "abc", true)]
    [InlineData(">9", "", true)]
    public void ConditionsCompareAsWritten(string text, object value, bool holds) =>
        Assert.Equal(holds, new ConditionExpression(text).Evaluate(value));

    /// <summary>
    /// The pond has its required depth and fry is present as null, because a missing table would
    /// add an error of its own to those the tests count.
    /// </summary>
    private ParseResult ParseFish(string columns) => Parse($"{{'fish':[{{'id':'cod',{columns}}}],'pond':{{'depth':1}},'fry':null}}");

    /// <summary>
    /// Every apostrophe is replaced, so a cell cannot contain one.
    /// </summary>
    private ParseResult Parse(string json, ModelParserSettings? tables = null) =>
        new ModelParser().Parse(json.Replace('\'', '"'), tables ?? Tables, root);

    /// <summary>
    /// Being a record, it compares by value, which lets the cell test check it with Assert.Equal.
    /// </summary>
    private sealed record Fin(int Size)
    {
        public Fin() : this(0)
        {
        }
    }

    /// <summary>
    /// The parser goes by nullability: without its Chair a club is left out, without its Guest it
    /// stays.
    /// </summary>
    private sealed class Club : BaseModelItem
    {
        public Angler Chair { get; init; } = null!;
        public Angler? Guest { get; init; }
    }

    private sealed class Angler : BaseModelItem
    {
        public Fish Pet { get; init; } = null!;
        /// <summary>
        /// Not nullable, but it has an initial value, so a blank cell leaves that in place and does
        /// not cost the row.
        /// </summary>
        public Pond Spot { get; init; } = new();
    }

    private sealed class Pond : BaseModelItem
    {
        [ModelProperty(MustBeSpecified = true)]
        public int Depth { get; init; }
    }

    private sealed class Fish : BaseModelItem
    {
        /// <summary>
        /// Starts at 5, as Day starts on Monday, so that a member left alone can be told from one
        /// set to zero. The setter is open because the action on fry writes to it.
        /// </summary>
        public int Count { get; set; } = 5;
        public float? Weight { get; init; }
        public bool Shiny { get; init; }
        /// <summary>
        /// The private setter shows that the parser can also fill members that other code cannot
        /// set.
        /// </summary>
        public string? Name { get; private set; }
        public DayOfWeek Day { get; init; } = DayOfWeek.Monday;
        public TimeSpan Age { get; init; }
        public DateTime Born { get; init; }
        public Color Tint { get; init; }
        public List<string>? Tags { get; init; }
        public int[]? Sizes { get; init; }
        public HashSet<int>? Spots { get; init; }
        public IReadOnlyDictionary<string, int>? Diet { get; init; }
        public Fin? Fin { get; init; }
        public Pond? Home { get; init; }

        [ModelProperty(DurationFormat = DurationFormat.DHM)]
        public TimeSpan Nap { get; init; }
    }
}
