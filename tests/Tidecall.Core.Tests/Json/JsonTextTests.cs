/*
 * Checks that JsonText.WithoutHalfPairs replaces lone surrogate escapes in raw JSON and leaves
 * whole pairs and other text alone.
 */
using System.Text.Json;

namespace Tidecall.Core.Tests;

public sealed class JsonTextTests
{
    /// <summary>
    /// Backslashes decide what is an escape: two before ud83d are an escaped backslash and plain
    /// text, three are an escaped backslash followed by a real lone half.
    /// </summary>
    [Theory]
    [InlineData(@"Cut \ud83d", "Cut \ufffd")]
    [InlineData(@"\uDE00\ud83d\uD83D\ude00\ud83dx", "\ufffd\ufffd\U0001F600\ufffdx")]
    [InlineData(@"\\ud83d \\\ud83d \\\\ud83d", "\\ud83d \\\ufffd \\\\ud83d")]
    [InlineData(@"\ud83d\\ude00 \u0041\ud83d\n", "\ufffd\\ude00 A\ufffd\n")]
    [InlineData("\U0001F600 plain", "\U0001F600 plain")]
    public void HalfAnEmojiIsReplacedAndNothingElse(string json, string text) =>
        Assert.Equal(text, JsonElement.Parse(JsonText.WithoutHalfPairs($"\"{json}\"")).GetString());

    /// <summary>
    /// These end in or right after an escape, where looking ahead for the second half would run
    /// past the end.
    /// </summary>
    [Theory]
    [InlineData(@"\ud83d")]
    [InlineData(@"\ud83")]
    [InlineData(@"\ud\")]
    public void ATextThatBreaksOffStaysAsLong(string json) => Assert.Equal(json.Length, JsonText.WithoutHalfPairs(json).Length);
}
