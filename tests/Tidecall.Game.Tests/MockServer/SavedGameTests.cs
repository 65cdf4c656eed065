using System.Text;
using System.Text.Json.Nodes;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class SavedGameTests : MockServerRig
{
    private const string ServerKey = "_sv_pr_ServerState", ProfileKey = "_sv_pr_ProfileState";

    /// <summary>What an earlier version saved has no checksum.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DamageCostsNoHeroWhereTheSaveBeforeIsSound(bool hasChecksum)
    {
        CreateHero();
        CreateHero();
        BattleUntil(battle => battle.Won);
        var (heroes, save) = (HeroIds(), Saved());
        if (!hasChecksum)
            save.Remove("checksum");

        var (text, dice) = (Encoding.UTF8.GetBytes(save.ToJsonString()), new Random(1));
        for (var i = 0; i < 40; i++)
        {
            RestartFrom(Damage.Do(text, dice), text);
            Assert.Equal(heroes, HeroIds());
        }
    }

    /// <summary>Over the one of a game that was played on, or only just begun.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASaveThatSomebodyPutsThereServes(bool isPlayed)
    {
        var fresh = File();
        CreateHero();
        var (heroes, yesterday) = (HeroIds(), Saved());
        CreateHero();
        var present = isPlayed ? File() : fresh;

        yesterday[ServerKey] = ((string)yesterday[ServerKey]!).Replace("\"Ann\"", "\"Zoë\"");
        Opens("edited", "Zoë");
        yesterday.Remove("checksum");
        Opens("of an earlier version", "Zoë");

        void Opens(string save, string name)
        {
            RestartFrom(Encoding.UTF8.GetBytes(yesterday.ToJsonString()), present);
            Assert.True(heroes.SequenceEqual(HeroIds()), save);
            Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroes[0] });
            Assert.Equal(name, Hero().Name);
        }

        byte[] File()
        {
            Preferences.Flush();
            return DataFolder.Files.ReadBytes(Preferences.FileName);
        }
    }

    [Fact]
    public void HeroesAreNotGivenUpForASaveWithoutAny()
    {
        Preferences.Flush();
        var fresh = DataFolder.Files.ReadBytes(Preferences.FileName);
        CreateHero();
        RestartFrom(Encoding.UTF8.GetBytes(Saved().ToJsonString().Replace("backpack", "backpbck")), fresh);
        Assert.Equal([heroId], HeroIds());
    }

    [Theory]
    [InlineData("backpack")]
    [InlineData(Coins)]
    public void WhatHasLostItsNameIsFoundInTheSaveBefore(string name)
    {
        CreateHero();
        Give(Coins, 1000);
        var save = Saved().ToJsonString();
        RestartFrom(Encoding.UTF8.GetBytes(save.Replace(name, name.Replace('c', 'b'))), Encoding.UTF8.GetBytes(save));
        Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroId });
        Assert.InRange(Hero().GetItemQuantity(Coins), 1000, long.MaxValue);
    }

    [Fact]
    public void FieldsThatThisVersionDoesNotKnowAreLeftAlone()
    {
        CreateHero();
        Ask<BufferedRewardReply>(new GenerateTestItemsRequest { Count = 3 });
        BattleUntil(battle => battle.Won);
        var save = Saved();
        var expected = Reopen();
        foreach (var key in new[] { ProfileKey, ServerKey })
            save[key] = WithUnknownFields(JsonNode.Parse((string)save[key]!)!).ToJsonString();
        Assert.Equal(expected, Reopen());
        Assert.Empty(host.Problems);

        (string Hero, GetCurrentBattleReply Battle) Reopen()
        {
            RestartFrom(Encoding.UTF8.GetBytes(save.ToJsonString()));
            Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroId });
            return (json.SerializeObject(Hero()), Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest()));
        }
    }

    [Theory]
    [InlineData(ProfileKey, "{}")]
    [InlineData("MockClientStorageHandlerPlayer", """{"a":null}""")]
    [InlineData("MockClientStorageHandlerCharacter", """{"a":null}""")]
    public void AValueThatSaysNothingCostsOnlyItself(string key, string value)
    {
        CreateHero();
        var save = Saved();
        save[key] = value;
        RestartFrom(Encoding.UTF8.GetBytes(save.ToJsonString()));
        Assert.Equal([heroId], HeroIds());
        Assert.NotEmpty(Ask<GetPlayerReply>(new GetPlayerRequest()).PlayerId);
        foreach (var scope in new[] { ClientValueScope.Player, ClientValueScope.Character })
            Assert.Empty(Ask<GetAllClientValuesReply>(new GetAllClientValuesRequest { Scope = scope }).Values);
    }

    [Fact]
    public void HeroesWhoSharedOneVoyageAllSailOnFromItsStage()
    {
        using var saved = new StreamReader(GetType().Assembly.GetManifestResourceStream("SharedVoyage.json")!);
        Preferences.SetString(ServerKey, saved.ReadToEnd());
        Preferences.Save();
        Restart(TimeSpan.Zero);

        var heroes = Ask<GetPlayerReply>(new GetPlayerRequest()).CharacterSummaries;
        Assert.Equal([("Anna", 17), ("Bert", 13)], heroes.Select(hero => (hero.Name, hero.Level)));
        foreach (var hero in heroes)
        {
            Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroId = hero.Id });
            Restart(TimeSpan.Zero);
            Assert.Equal("stage_12", Ask<GetTeamReply>(new GetTeamRequest()).StageId);
            Assert.Equal(hero.Id, Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest()).TeamEntities[0].Id);
        }

        Assert.Empty(host.Problems);
    }

    [Fact]
    public void WhatTheTablesNoLongerHaveIsDroppedFromASavedGame()
    {
        CreateHero();
        Ask<BufferedRewardReply>(new GenerateTestItemsRequest { Count = 1, Slots = { ItemSlot.Weapon } });
        Ask<AutoEquipItemsReply>(new AutoEquipItemsRequest());
        Ask<SetStageReply>(new SetStageRequest { StageId = "stage_30" });
        BattleUntil(battle => battle.Won);
        var saved = Preferences.GetString(ServerKey);
        var sword = Hero().GetEquipment(EquipmentSlotType.Weapon)!.ModelId;
        Preferences.SetString(ServerKey, saved.Replace(sword, "item_excalibur").Replace("stage_30", "stage_31"));
        Preferences.Save();

        Restart(TimeSpan.Zero);
        Assert.True(Hero().GetSlotState(EquipmentSlotType.Weapon).IsEmpty);
        Assert.Equal("stage_30", Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest()).StageId);
        Assert.Single(host.Log, line => line.Text.Contains("item_excalibur"));
    }

    /// <summary>As when the tables have made levels dearer.</summary>
    [Fact]
    public void AHeroKeepsTheLevelThatWasSaved()
    {
        CreateHero();
        Give(Experience, 140);
        var saved = Preferences.GetString(ServerKey);
        Preferences.SetString(ServerKey, saved.Replace($"\"level\":{Hero().Level}", "\"level\":9"));
        Preferences.Save();

        Restart(TimeSpan.Zero);
        Give(Experience, 1);
        Assert.Equal(9, Hero().Level);
    }

    [Fact]
    public void AnUnreadableStateIsSetAsideNotOverwritten()
    {
        var save = Saved();
        save[ServerKey] = """{"characters":[{"na""";
        RestartFrom(Encoding.UTF8.GetBytes(save.ToJsonString()));

        CreateHero();
        Assert.Equal("""{"characters":[{"na""", Preferences.GetString("_sv_pr_ServerState_Unreadable"));
        Assert.Contains("cannot read _sv_pr_ServerState", Assert.Single(host.Problems).Text);
    }

    private static JsonNode WithUnknownFields(JsonNode node)
    {
        var parts = node switch
        {
            JsonObject record => record.Where(entry => entry.Key != "stats").Select(entry => entry.Value),
            JsonArray list => list,
            _ => [],
        };
        parts.OfType<JsonNode>().ToList().ForEach(part => WithUnknownFields(part));
        if (node is JsonObject)
            node["ofTomorrow"] = new JsonObject { ["depth"] = 1 };
        return node;
    }

    private string[] HeroIds() => [.. Ask<GetPlayerReply>(new GetPlayerRequest()).CharacterSummaries.Select(hero => hero.Id)];

    private JsonObject Saved()
    {
        Preferences.Flush();
        return JsonNode.Parse(DataFolder.Files.ReadText(Preferences.FileName))!.AsObject();
    }

    private void RestartFrom(byte[] save, byte[]? saveBefore = null)
    {
        var (time, file) = (Clock.UtcNow, DataFolder.Files.FullPath(Preferences.FileName));
        Stop();
        File.WriteAllBytes(file, save);
        File.Delete(SafeFolder.PreviousOf(file));
        if (saveBefore is not null)
            File.WriteAllBytes(SafeFolder.PreviousOf(file), saveBefore);
        Start(time);
    }
}
