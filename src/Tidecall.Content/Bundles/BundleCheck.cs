/*
 * Compares the assets that the configuration names with those the modules have bundled, and fails
 * the build with one list of all that are missing. It has to run as a finisher, once every module
 * has added its bundles.
 */
using Tidecall.Content.Tables;
using Tidecall.Game.Bundles;

namespace Tidecall.Content.Bundles;

/// <summary>Refuses a build whose configuration names a bundle or an asset that no module has made.</summary>
public sealed class BundleCheck : IContentFinisher
{
    public void Finish(ContentWriter content)
    {
        var model = ConfigurationCheck.Parse(ConfigurationDocument.Json);
        // Each address also goes in with a blank asset, so a name that gives just a bundle matches
        // too.
        var made = content.BundledAssets.Keys.SelectMany(address => new[] { address, address with { Asset = "" } }).ToHashSet();
        var missing = AssetBundleHelper.NamedAssets(model)
            .Where(named => !made.Contains(new BundleAddress(named.Group, named.Bundle, named.Asset)))
            .Select(named => $"{named.Group}/{named.Bundle}/{named.Asset}")
            .Distinct()
            .ToList();
        if (missing.Count > 0)
            throw new InvalidDataException($"The configuration names assets that no bundle holds: {string.Join(", ", missing)}");
    }
}
