using Tidecall.Game.Config;

namespace Tidecall.Game.Bundles;

/// <summary>The address of an asset, written as "bundle/asset".</summary>
public sealed record BundleEntry(string AssetBundle, string AssetName) : IBundleEntry
{
    /// <summary>A text that has not exactly two parts gives an entry that is not valid.</summary>
    public BundleEntry(string? text = null) : this("", "")
    {
        if (text?.Split('/') is [var bundle, var asset])
            (AssetBundle, AssetName) = (bundle, asset);
    }

    public bool IsValid => !string.IsNullOrEmpty(AssetBundle) && !string.IsNullOrEmpty(AssetName);

    public override string ToString() => $"{AssetBundle}/{AssetName}";
}
