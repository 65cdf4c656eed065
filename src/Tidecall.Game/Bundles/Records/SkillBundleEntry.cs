/*
 * Splits a "category/bundle/asset" path into its three parts and joins them again. The constructor
 * drops the result of TryParse, so callers ask IsValid instead, which also refuses the empty parts
 * that TryParse lets through, as in "a//c".
 */
namespace Tidecall.Game.Bundles;

/// <summary>An asset that a compiled skill needs, written as "category/bundle/asset".</summary>
public sealed class SkillBundleEntry
{
    public SkillBundleEntry(string? entry) => TryParse(entry);

    public SkillBundleEntry(string category, string bundle, string name) =>
        (AssetCategory, AssetBundle, AssetName) = (category, bundle, name);

    /// <summary>The skill that needs it.</summary>
    public string ID { get; set; } = "";

    public string AssetCategory { get; private set; } = "";
    public string AssetBundle { get; private set; } = "";
    public string AssetName { get; private set; } = "";
    public bool IsValid => AssetCategory.Length > 0 && AssetBundle.Length > 0 && AssetName.Length > 0;

    public bool TryParse(string? entry)
    {
        // With room for a part too many.
        Span<Range> parts = stackalloc Range[4];
        // "a/b/c/d" fills four ranges and is refused; with three slots the last would take "c/d"
        // and the count would be 3. A refused entry leaves the parts as they were.
        if (entry is null || entry.AsSpan().Split(parts, '/') != 3)
            return false;

        (AssetCategory, AssetBundle, AssetName) = (entry[parts[0]], entry[parts[1]], entry[parts[2]]);
        return true;
    }

    public string GetBundleString() => $"{AssetBundle}/{AssetName}";

    public override string ToString() => $"{AssetCategory}/{GetBundleString()}";
}
