/*
 * Fills in a region's number, name, description and window view, then lists the kinds of enemies
 * met in its stages. All of it happens in ContentLoadingTask, with the texts and view set before
 * the wait for the enemy pictures, and the sound played after it.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Announces the region that the fleet has reached, and who lives there.</summary>
public sealed class RegionUnlockedPopup : StandardFlowPopup<RegionUnlockedPopup.Argument>
{
    private static readonly TimeSpan PicturesPatience = TimeSpan.FromSeconds(3);

    [Inject] private readonly MainStageService stages = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly AudioService audio = null!;

    public Label TextRegionNumber { get; init; } = null!;

    public Label TextRegionName { get; init; } = null!;

    public Label TextDescription { get; init; } = null!;

    /// <summary>What is seen through the window, by the name of the region's map.</summary>
    public Dictionary<string, SceneObject> Views { get; init; } = [];

    public EnemyList Grid { get; init; } = null!;

    public AudioTrack AppearSound { get; init; } = null!;

    /// <summary>
    /// Worked out at each read. ContentLoadingTask therefore takes it once, so that all parts
    /// describe the same region.
    /// </summary>
    public RegionEntry Region => CurrentArgument?.Region ?? stages.CurrentRegion;

    public override async Task ContentLoadingTask()
    {
        var region = Region;
        var number = stages.GetRegionIndex(region, NumberingType.Positive);
        TextRegionNumber.Text = $"{localization.GetTranslation("RegionUnlockedPopup_Text_Region")} {number}";
        TextRegionName.Text = localization.GetTranslation(region.Title);
        TextDescription.Text = localization.GetTranslation(region.Description);
        // Switches off the other views as well. If no key equals the region's AssetName, none
        // stays active.
        foreach (var (map, view) in Views)
            view.Active = map == region.AssetName;

        // Each name is listed once, however many stages it appears in. Only MobsTemplate is read,
        // so enemies found just in a BossTemplate are left out.
        var mobs = stages.GetRegionStages(region).SelectMany(stage => stage.MobsTemplate.Mobs).DistinctBy(mob => mob.Name);
        // Limits the wait for pictures to three seconds, so a slow load doesn't hold up the popup
        // for long.
        await Grid.ShowKinds(mobs).Briefly(PicturesPatience, GetMainScopeCancellationToken());
        audio.Play(AppearSound);
    }

    public sealed record Argument(RegionEntry Region);
}
