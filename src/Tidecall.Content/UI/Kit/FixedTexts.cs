using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Tidecall.Content.UI;

/// <summary>The English texts that stand in layouts, each under a key made from it. They go into the translation document.</summary>
public static partial class FixedTexts
{
    private const int WordsInKey = 6;

    private static readonly ConcurrentDictionary<string, string> Texts = new();

    /// <summary>Complete once every content module has run.</summary>
    public static IReadOnlyDictionary<string, string> All => Texts;

    /// <summary>Registers the text. "Smelt all" is "Label_SmeltAll"; a text that its key doesn't spell out gets a short hash too.</summary>
    public static string Key(string english)
    {
        var words = Word().Matches(english).Select(match => match.Value).Take(WordsInKey).ToList();
        var key = "Label_" + string.Concat(words.Select(word => char.ToUpperInvariant(word[0]) + word[1..].ToLowerInvariant()));
        if (!PlainPhrase().IsMatch(english) || english.Length != string.Join(' ', words).Length)
            key += "_" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(english)), 0, 2);

        var known = Texts.GetOrAdd(key, english);
        return known == english ? key : throw new InvalidOperationException($"\"{english}\" and \"{known}\" both have the key {key}.");
    }

    [GeneratedRegex("[A-Za-z0-9]+")]
    private static partial Regex Word();

    [GeneratedRegex("^[A-Z][a-z]*( [a-z]+)*$")]
    private static partial Regex PlainPhrase();
}
