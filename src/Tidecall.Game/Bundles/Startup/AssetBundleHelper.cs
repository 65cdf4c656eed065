/*
 * Collects the bundle assets that the configuration refers to and declares their bundles at the
 * managers of their groups. NamedAssets gathers them from the model's entries, its settings and
 * the resource paths of compiled skills; DeclareAllBundles walks through that list once and raises
 * the priority of urgent ones. Declaring only makes the bundles known here; BundlesDownloadService
 * decides which are fetched.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Bundles;

/// <summary>An asset, or with an empty asset name a whole bundle, that the configuration names.</summary>
public readonly record struct NamedAsset(string Group, string Bundle, string Asset, bool IsUrgent = false);

public static class AssetBundleHelper
{
    /// <summary>Everything in bundles that the configuration refers to, in the order of declaration. Regular attacks are urgent.</summary>
    public static IEnumerable<NamedAsset> NamedAssets(Model model)
    {
        var (environments, heroes) = (model.GetAll<EnvironmentEntry>(), model.GetAll<CharacterClassAssetsEntry>());
        IEnumerable<NamedAsset> all =
        [
            .. In(BundleGroups.Environments, environments),
            .. In(BundleGroups.Environments, environments.Select(environment => new BundleEntry(environment.SceneBundle, ""))),
            .. In(BundleGroups.Items, model.GetAll<BaseItemEntry>()),
            .. In(BundleGroups.Entities, heroes),
            .. In(BundleGroups.Entities, heroes.Select(hero => new BundleEntry(hero.RideAssetBundle, hero.RideAssetName))),
            .. In(BundleGroups.Entities, model.GetAll<MobEntry>()),
            .. In(BundleGroups.Entities, [EntityBundleData.Fallback]),
            .. In(BundleGroups.Regions, model.GetAll<RegionEntry>()),
            .. In(BundleGroups.Purchases, model.GetAll<ShopOfferEntry>()),
            .. In(BundleGroups.ClassCards, model.GetAll<CharacterClassCardEntry>()),
            .. In(BundleGroups.Icons, model.GetAll<BossSkillVisualEntry>()),
            new(BundleGroups.Tutorials, model.Settings.TutorialAssetBundle, model.Settings.TutorialAssetName),
            .. SkillGraphAssets(model),
        ];
        // Only the bundle name is required. A scene bundle passes with its empty asset name, while
        // an entry without a bundle is dropped.
        return all.Where(asset => !string.IsNullOrWhiteSpace(asset.Bundle));
    }

    /// <summary>What belongs to no group of the program is passed over.</summary>
    public static void DeclareAllBundles(Model model)
    {
        foreach (var asset in NamedAssets(model))
        {
            var manager = AssetBundlesControl.GetManager(asset.Group);
            manager?.DeclareBundle(asset.Bundle, managed: true);
            // The priority belongs to the whole bundle. One urgent asset raises it, and other
            // assets of the same bundle don't lower it again, as nothing is set for them.
            if (asset.IsUrgent)
                manager?.SetBundlePriority(asset.Bundle, PriorityLayer.High);
        }
    }

    private static IEnumerable<NamedAsset> In(string group, IEnumerable<IBundleEntry> entries) =>
        entries.Select(entry => new NamedAsset(group, entry.AssetBundle, entry.AssetName));

    private static IEnumerable<NamedAsset> SkillGraphAssets(Model model)
    {
        // Gathered once, so that each resource path below costs just a lookup. A sequence whose Id
        // is in the set makes all its resources urgent.
        var regularAttacks = model.GetAll<RpgEngineEntityDataEntry>().Select(entity => entity.RegularAttackSkillDefinition?.Id).ToHashSet();
        // The path itself names the group: "x/y/z" becomes asset z of bundle y in group x.
        // Malformed paths and those with an empty part are left out without a message.
        return
            from sequence in model.GetAll<ActionSequenceEntry>()
            from path in sequence.Definition?.Resources ?? []
            let entry = new SkillBundleEntry(path)
            where entry.IsValid
            select new NamedAsset(entry.AssetCategory, entry.AssetBundle, entry.AssetName, regularAttacks.Contains(sequence.Id));
    }
}
