/*
 * Removes, doubles or blanks parts of the built-in document and looks at what the lookups give
 * instead. The tests that edit do so in a JSON tree of their own, as xUnit makes a new instance of
 * the class for each test, and then call Parse. That goes straight to ModelParser and not through
 * ConfigurationCheck, which throws on an unsound document.
 */
using System.Text.Json.Nodes;
using Tidecall.Content.Tables;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

/// <summary>What stands in for what a configuration lacks.</summary>
public sealed class ConfigurationGapTests
{
    private readonly JsonObject document = JsonNode.Parse(ConfigurationDocument.Json)!.AsObject();

    [Fact]
    public void AHeroWithoutLooksBorrowsThem()
    {
        // Dps1 loses only its female rows and so falls back to its male ones. Dps2 loses all its
        // rows and gets the first row of the whole table.
        document["characterClassAssets"]!.AsArray().RemoveAll(row => $"{row!["classType"]}" == "Dps1" && $"{row["gender"]}" == "Female");
        document["characterClassAssets"]!.AsArray().RemoveAll(row => $"{row!["classType"]}" == "Dps2");
        var model = Parse();

        Assert.Same(ClassType.Dps1.GetClassAssets(Gender.Male, model), ClassType.Dps1.GetClassAssets(Gender.Female, model));
        Assert.Same(model.GetAll<CharacterClassAssetsEntry>()[0], ClassType.Dps2.GetClassAssets(Gender.Female, model));
    }

    /// <summary>
    /// Levels 1 to 5 have rows, so 6 is read as 5. The extreme numbers would expose a distance
    /// worked out by subtraction, which overflows.
    /// </summary>
    [Theory]
    [InlineData(6, 5)]
    [InlineData(int.MaxValue, 5)]
    [InlineData(int.MinValue, 1)]
    public void ASkillOfAnUnknownLevelHasTheValuesOfTheNearest(int level, int nearest)
    {
        var (model, skill) = (BuiltInModel.Instance, BuiltInModel.Instance.GetAll<SkillItemEntry>()[0]);
        var row = model.GetAll<SkillProgressionEntry>().Single(row => row.SkillItem == skill && row.Level == nearest);
        Assert.Equal(row.OverwrittenParamsDictionary, DataConstructorHelper.GetPlayerSkillOverrideParameters(model, skill, level));
    }

    [Fact]
    public void OfABossSkillThatComesTwiceTheLaterRowCounts()
    {
        // A JSON node can have only one parent, so the row must be cloned before it is added
        // again.
        var again = document["bossSkills"]![0]!.DeepClone();
        again["overwrittenParams"] = new JsonObject { ["bonus"] = "later" };
        document["bossSkills"]!.AsArray().Add(again);
        var model = Parse();
        var later = model.GetAll<BossSkillEntry>()[^1];

        var skills = DataConstructorHelper.GetSkillContainersForBoss(model, later.StageNumber);
        Assert.Equal("later", skills.Values.First().Container.OverwrittenParameters!["Bonus"]);
        // The helper and the cache look the skill up separately and must agree on which row wins.
        Assert.Same(later, model.Cache.BossSkillEntries[model.GetStage(later.StageNumber)][later.SkillDefinition]);
    }

    [Fact]
    public void OnlyABlankConditionLeavesTheGoalsOff()
    {
        // A blank cell sets the condition to null, while a missing one leaves the default in
        // place. The same tree is edited twice, and each Parse fills a new model.
        document["settings"]!["DailyGoalsUnlockCondition"] = "";
        Assert.Null(Parse().Settings.DailyGoalsUnlockCondition);
        document["settings"]!.AsObject().Remove("DailyGoalsUnlockCondition");
        Assert.NotNull(Parse().Settings.DailyGoalsUnlockCondition);
    }

    private Model Parse()
    {
        var model = new Model();
        new ModelParser().Parse(document.ToJsonString(), Model.GetSettings(), model);
        return model;
    }
}
