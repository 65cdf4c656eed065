using System.Globalization;
using System.Security.Cryptography;

namespace Tidecall.Game.Bundles;

/// <summary>
/// The files of a content server. A bundle is a content file that maps asset names to assets; beside it lies a text with its
/// hash; a group's manifest lists its bundles.
/// </summary>
public static class BundleFormat
{
    public const string SideFileExtension = ".manifest";

    private const int HashBytes = 16;

    private static readonly string[] HashPath = ["Hashes", "AssetFileHash", "Hash"];

    public static string HashOf(ReadOnlySpan<byte> bundle) => Convert.ToHexStringLower(SHA256.HashData(bundle), 0, HashBytes);

    /// <summary>Null for what is no hash; all zeroes are none.</summary>
    public static UInt128? ParseHash(string? text) =>
        UInt128.TryParse(text, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var hash) && hash != 0 ? hash : null;

    public static string SideFile(string hash) => $"Hashes:\n  AssetFileHash:\n    Hash: {hash}\n";

    /// <summary>The value of the entry Hashes, AssetFileHash, Hash, where indents say what belongs to what.</summary>
    public static string? HashInSideFile(string text)
    {
        var path = new List<(string? Tag, int Indent)>();
        foreach (var line in text.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            var entry = line.TrimStart(' ', '-');
            var (indent, colon) = (line.Length - entry.Length, entry.IndexOf(':'));
            path.RemoveAll(parent => parent.Indent >= indent);
            path.Add((colon < 0 ? null : entry[..colon], indent));
            if (path.Select(step => step.Tag).SequenceEqual(HashPath))
                return entry[(colon + 1)..].Trim();
        }

        return null;
    }

    /// <summary>"name.variant" in its two parts; the variant is null when there is none.</summary>
    public static (string Name, string? Variant) SplitVariant(string fullName) =>
        fullName.Split('.') is [var name, var variant, ..] ? (name, variant) : (fullName, null);

    public static string WithVariant(string name, string? variant) => string.IsNullOrEmpty(variant) ? name : $"{name}.{variant}";
}
