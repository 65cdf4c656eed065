/*
 * Holds the built-in configuration against the hand-written content tables and a few known values.
 * The first three tests read the one parsed model that all tests share through BuiltInModel, so
 * they must leave it unchanged. The last two parse for themselves, because one fills a model twice
 * and the other spoils a cell first. ConfigurationCheck.Parse reports an unsound document by
 * throwing InvalidDataException, whose message the last test searches.
 */
using System.Text.Json.Nodes;
using Tidecall.Content.Combat;
using Tidecall.Content.Tables;
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class ConfigurationDocumentTests
{
    private static Model Model => BuiltInModel.Instance;

    [Fact]
    public void TheVoyageLeadsFromSeaToSea()
    {
        Assert.Equal(["Region_1", "Region_2", "Region_3"], Model.Cache.RegionsSorted.Take(3).Select(region => region.Title));
        var secondSea = Model.Cache.StagesByRegion[Model.Cache.RegionsSorted[1]];
        Assert.Equal([11, 14, 17, 20], secondSea.Where(stage => stage.NeedDot).Select(stage => stage.StageNumber));

        var last = Model.GetStage(30);
        // This ties stage 30 to the last entry of Stages.All, so adding a stage to the content
        // means changing the number here.
        Assert.Equal(Stages.All[^1].Boss.Name, last.BossTemplate.Boss!.Name);
        Assert.Equal(last.BossTemplate.Boss.Skills, Model.Cache.BossSkillEntries[last].Keys);

        // The list counts from zero and stage numbers from one, so All[1] is stage 2. Both sides
        // are sets, so a monster that is in both teams counts once.
        var (second, bundles) = (Stages.All[1], new SortedSet<string>());
        Model.GetStage(2).RetrieveBundleNames(bundles);
        var monsters = second.Team.Monsters.Concat(second.BossTeam.Monsters).Select(monster => monster.Id);
        Assert.Equal(new SortedSet<string>(monsters.Append(second.Boss.Id)), bundles);
    }

    [Fact]
    public void SkillsComeWithTheirSequencesAndLevels()
    {
        Assert.Equal(["Blow", "Frenzy_Self"], Model.SharedSkillData.Keys);
        Assert.Equal(2, Model.BaseSkillData["skill_knock_knock"].RequiredEnergyPoints);

        var item = Model.SkillItemEntriesByDefinitionId["skill_knock_knock"];
        // Single also fails when a skill has two rows for the same level.
        var second = Model.GetAll<SkillProgressionEntry>().Single(row => row.SkillItem == item && row.Level == 2);
        Assert.Equal(ClassType.Tank1, second.ClassType);
        Assert.Equal(new Dictionary<string, string> { ["Bonus"] = "1.5", ["Multiplier"] = "2.016" }, second.OverwrittenParamsDictionary);
    }

    [Fact]
    public void SettingsOverrideOnlyWhatTheyName()
    {
        var settings = Model.Settings;
        Assert.Equal((TimeSpan.FromMinutes(20), "tutorials_list"), (settings.QuickBattleRewardsDuration, settings.TutorialAssetBundle));
        Assert.Equal("7", settings.QuickBattleUnlockCondition.CurrentStage!.Operand);
        // The condition itself is there and only its stage part is null, unlike the quick battle
        // condition above, which names stage 7.
        Assert.Null(settings.SettingsUnlockCondition.CurrentStage);
        Assert.Equal("Info_Gear_3", settings.GearInfoPopup!.Items[2].Message);
    }

    [Fact]
    public void ASecondParseReplacesTheViews()
    {
        var model = ConfigurationCheck.Parse(ConfigurationDocument.Json);
        var before = model.GetStage(1);
        // Parsing into a model that is already filled must drop the stage cached by GetStage, or
        // callers would go on seeing rows of the earlier document.
        new ModelParser().Parse(ConfigurationDocument.Json, Model.GetSettings(), model);
        Assert.NotSame(before, model.GetStage(1));
    }

    [Theory]
    [InlineData("stages", "stage", "0", "should have the number 1")]
    [InlineData("stages", "region", "atlantis", "is unsound: Error parsing model entity stages:stage_1: Could not assign value stage_1.region=atlantis")]
    [InlineData("statsCharDps2", "level", "2", "No stats of Dps2 at level 1")]
    [InlineData("slotUpgradeCosts", "level", "999", "slot costs at level 999, which no hero reaches")]
    [InlineData("skillsProgressionTank1", "level", "2", "has no level 1")]
    [InlineData("bossSkills", "stageNumber", "0", "lacks its stage")]
    [InlineData("bossSkills", "definitionId", "sneeze", "Could not find item with id 'sneeze'")]
    [InlineData("rewards", "itemId", "item_gold", "There is no item item_gold")]
    [InlineData("purchases", "rawReward", """{"items":[{"type":"stackable","modelId":"item_toothpick","quantity":1}]}""", "can't be sold")]
    public void TheCheckFindsASpoiltCell(string table, string column, string value, string problem)
    {
        // The cell goes into the first row of the table, and as a JSON string even where the
        // column holds a number, so "999" still has to be read as a level before the check can
        // refuse it.
        var document = JsonNode.Parse(ConfigurationDocument.Json)!;
        document[table]![0]![column] = value;
        Assert.Contains(problem, Assert.Throws<InvalidDataException>(() => ConfigurationCheck.Parse(document.ToJsonString())).Message);
    }
}
