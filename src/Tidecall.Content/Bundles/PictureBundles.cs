/*
 * Puts each picture into a bundle whose name and single asset are both the id of the thing shown.
 * Goods, gear and ordinary skills go to the items group, boss skills and statuses to the icons
 * group. BundlePacker compares bundle names across groups and ignores case, so an id may occur
 * just once among them all.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Tables;
using Tidecall.Game.Bundles;

namespace Tidecall.Content.Bundles;

/// <summary>The pictures of goods, gear, skills and statuses, each in a bundle of its own name.</summary>
public sealed class PictureBundles : IContentModule
{
    /// <summary>Any other status shows the picture of the skill it is named after.</summary>
    private static readonly Dictionary<StatusSpec, string> StatusPictures = new()
    {
        [Statuses.Dizzy] = "skill-foghorn",
        [Statuses.Rain] = "skill-private-cloud",
        [Statuses.Inked] = "status-poison",
        [Statuses.Chilled] = "status-slow",
    };

    public void Build(ContentWriter content)
    {
        foreach (var goods in Goods.All)
            Item(goods.Id, Picture(goods.Icon));
        foreach (var gear in Gear.All)
            Item(gear.Id, Picture(gear.Id));
        // Boss skills are left out here because the next loop gives them an icon with a frame.
        foreach (var skill in Skills.All.Except(BossSkills.All).Where(skill => !skill.IsRegularAttack))
            Item(skill.Id, Picture(skill));

        foreach (var skill in BossSkills.All)
            Icon(skill.Id, new SkillIconBundleData { Sprite = Picture(skill), FrameSprite = Art.Sprite("skill-ring") });
        foreach (var status in Statuses.All)
            Icon(status.Id, new IconBundleData { Sprite = Picture(StatusPictures.GetValueOrDefault(status, $"skill_{status.Key}")) });

        void Item(string id, Sprite picture) => content.Bundled(BundleGroups.Items, id, id, new ItemBundleData { Sprite = picture });

        void Icon(string id, IconBundleData icon) => content.Bundled(BundleGroups.Icons, id, id, icon);
    }

    private static Sprite Picture(SkillSpec skill) => Picture($"skill_{Keys.Of(skill.Name)}");

    /// <summary>
    /// Keys use underscores and sprite names hyphens: "skill_private_cloud" finds
    /// "skill-private-cloud". Names already written with hyphens pass unchanged.
    /// </summary>
    private static Sprite Picture(string name) => Art.Sprite(name.Replace('_', '-'));
}
