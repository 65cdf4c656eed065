/*
 * Checks JsonPatch.Patch on one small document whose property names need escaping or look like
 * array indexes. Patch wraps the listed operations in an array and applies them to that document,
 * while Json lets the cases be written with single quotes. Operations that do not fit the document
 * end in an ArgumentException, malformed input in a FormatException.
 */
namespace Tidecall.Core.Tests;

public sealed class JsonPatchTests
{
    private const string Document = "{'a':[1,2],'o':{'a/b':1.0,'~1':'é','01':null}}";

    /// <summary>
    /// Adding at an index equal to the length appends, as /a/4 does to four items. In names ~1
    /// stands for a slash and ~0 for a tilde, so ~01 means the name "~1". A copy is independent of
    /// its source: adding 3 to /o leaves /a at [1,2]. The test operation ignores property order and
    /// takes 10e-1 as equal to 1.0.
    /// </summary>
    [Theory]
    [InlineData("", Document)]
    [InlineData("{'op':'add','path':'/a/-','value':3},{'op':'add','path':'/a/0','value':0},{'op':'add','path':'/a/4','value':4},"
        + "{'op':'add','path':'/o','value':null}", "{'a':[0,1,2,3,4],'o':null}")]
    [InlineData("{'op':'remove','path':'/a/0'},{'op':'remove','path':'/o/a~1b'},{'op':'replace','path':'/o/~01','value':2},"
        + "{'op':'remove','path':'/o/01'}", "{'a':[2],'o':{'~1':2}}")]
    [InlineData("{'op':'move','from':'/a/0','path':'/a/1'},{'op':'move','from':'/a','path':''}", "[2,1]")]
    [InlineData("{'op':'copy','from':'/a','path':'/o'},{'op':'add','path':'/o/-','value':3}", "{'a':[1,2],'o':[1,2,3]}")]
    [InlineData("{'op':'test','path':'/o/a~1b','value':1.00000000000000000001}", Document)]
    [InlineData("{'op':'test','path':'/o','value':{'01':null,'~1':'é','a/b':10e-1}},{'op':'replace','path':'','value':7}", "7")]
    public void AppliesOperationsInOrder(string operations, string expected) => Assert.Equal(Json(expected), Patch(operations));

    /// <summary>
    /// With two items, 2 is the last index that add accepts. An index with a leading zero is
    /// refused and reported as -99, though "01" is a valid property name. A whole 1 does not match
    /// the document's 1.0.
    /// </summary>
    [Theory]
    [InlineData("{'op':'add','path':'/a/3','value':0}", "path invalid - invalid array index: 3")]
    [InlineData("{'op':'add','path':'/a/01','value':0}", "path invalid - invalid array index: -99")]
    [InlineData("{'op':'replace','path':'/o/x','value':0}", "path invalid - path not valid - x")]
    [InlineData("{'op':'remove','path':'/a/-'}", "path invalid - path not valid - -")]
    [InlineData("{'op':'remove','path':''}", "path invalid - can")]
    [InlineData("{'op':'move','from':'/o','path':'/o/x'}", "path invalid - path not valid - o")]
    [InlineData("{'op':'test','path':'/o/a~1b','value':1}", "path invalid - can")]
    [InlineData("{'op':'test','path':'/a','value':[1,3]}", "failed - expected: [1,3] got: [1,2]")]
    public void RefusesWhatDoesNotFitTheDocument(string operation, string message)
    {
        var failure = Assert.Throws<ArgumentException>(() => Patch(operation));
        Assert.StartsWith($"JsonPatch patch {message}", failure.Message);
        Assert.EndsWith($" - patch: {Json(operation)}", failure.Message);
    }

    /// <summary>
    /// The result holds the name once, at its first place, ahead of b.
    /// </summary>
    [Fact]
    public void OfADoubledNameTheLastCounts() =>
        Assert.Equal(Json("{'a':3,'b':0}"), JsonPatch.Patch(Json("{'a':1,'a':2,'b':0}"), Json("[{'op':'replace','path':'/a','value':3}]")));

    /// <summary>
    /// Both patches double the data each round and nest it one level deeper. In the second, /o
    /// becomes two copies of /a and then replaces it, so 27 rounds would make 2^27 = 134,217,728
    /// copies of [1,2].
    /// </summary>
    [Theory]
    [InlineData("{'op':'copy','from':'/a','path':'/a/-'}", 70)]
    [InlineData("{'op':'add','path':'/o','value':[]},{'op':'copy','from':'/a','path':'/o/0'},{'op':'copy','from':'/a','path':'/o/1'},"
        + "{'op':'move','from':'/o','path':'/a'}", 27)]
    public void CopiesOfCopiesHaveAnEnd(string operations, int times)
    {
        var failure = Assert.Throws<ArgumentException>(() => Patch(string.Join(',', Enumerable.Repeat(operations, times))));
        Assert.Contains("too large or too deep", failure.Message);
    }

    [Theory]
    [InlineData("{}", "{}", "JsonPatch root object not a valid json array - {}")]
    [InlineData("{", "[]", "originalJson not a valid json object - {")]
    [InlineData("{}", "[{'op':'add','path':'/a'}]", "JsonPatch patch object invalid - JsonPatch patch object not a valid json object")]
    [InlineData("{}", "[{'op':'add','path':'stages','value':1}]", "JsonPatch patch object invalid - invalid path format - stages")]
    public void RefusesMalformedInput(string document, string patch, string message) =>
        Assert.StartsWith(message, Assert.Throws<FormatException>(() => JsonPatch.Patch(document, Json(patch))).Message);

    private static string Patch(string operations) => JsonPatch.Patch(Json(Document), Json($"[{operations}]"));

    /// <summary>
    /// Turns every single quote into a double one, so no test text can contain an apostrophe.
    /// </summary>
    private static string Json(string text) => text.Replace('\'', '"');
}
