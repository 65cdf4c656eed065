/*
 * Restarts the mock server from saves that were damaged, edited or made to look older, and checks
 * what the heroes keep. Many tests play a little, take the save through Saved or straight from the
 * disk, change it and pass it to RestartFrom, some with an intact save to stand as the one before.
 * Others change the state inside Preferences, call Save and then Restart. Either way the server's
 * answers after the restart are compared with what was known earlier. Random damage is drawn from
 * a fixed seed, so a failing case comes back on the next run.
 */
using System.Text;
using System.Text.Json.Nodes;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class SavedGameTests : MockServerRig
{
    /// <summary>
    /// Entries at the top level of the save. Each value is a string that holds JSON of its own, so
    /// it has to be taken out as a string before it can be parsed or edited.
    /// </summary>
    private const string ServerKey = "_sv_pr_ServerState", ProfileKey = "_sv_pr_ProfileState";

    [Fact]
    public void DamageCostsNoHeroOfASaveFromBeforeThereWereChecksums()
    {
        CreateHero();
        CreateHero();
        BattleUntil(battle => battle.Won);
        var (heroes, save) = (HeroIds(), Saved());
        // Without this entry the loader has no checksum to compare, so damage has to show in the
        // content itself.
        save.Remove("checksum");

        var (text, dice) = (Encoding.UTF8.GetBytes(save.ToJsonString()), new Random(1));
        for (var i = 0; i < 40; i++)
        {
            // Each round damages the same intact text afresh, so damage does not pile up, and the
            // intact text lies beside it as the save before.
            RestartFrom(Damage.Do(text, dice), text);
            Assert.Equal(heroes, HeroIds());
        }
    }

    /// <summary>DAMAGES=12000 in the environment tries as many.</summary>
    [Fact]
    public void DamageCostsNoHeroHisClassHisStageHisGearOrHisFights()
    {
        // The two heroes stand on different stages, so a restart that mixed them up or fell back
        // to a common default would show.
        foreach (var stage in new[] { "stage_12", "stage_7" })
        {
            CreateHero();
            Ask<BufferedRewardReply>(new GenerateTestItemsRequest { Count = 10 });
            Ask<AutoEquipItemsReply>(new AutoEquipItemsRequest());
            Ask<SetStageReply>(new SetStageRequest { StageId = stage });
            BattleUntil(battle => battle.Won);
        }

        Preferences.Flush();
        // The raw bytes are kept instead of a parsed and rewritten copy, so the damage falls on
        // exactly what the game wrote, checksum included.
        var (save, heroes, dice, losses) = (DataFolder.Files.ReadBytes(Preferences.FileName), HeroIds(), new Random(1), new List<string>());
        // ToList makes Look run now, against the undamaged game. A lazy query would run after the
        // restart and compare the damaged game with itself.
        var expected = heroes.Select(Look).ToList();
        for (var left = int.Parse(Environment.GetEnvironmentVariable("DAMAGES") ?? "40"); left > 0; left--)
        {
            var damaged = Damage.Do(save, dice);
            RestartFrom(damaged, save);
            // The failure is caught and noted rather than thrown, so one run reports each damage
            // that cost something. No exception means nothing was lost.
            if (Record.Exception(() => Assert.Equal(expected, heroes.Select(Look))) is not { } loss)
                continue;
            // The common prefix ends at the first changed byte. The excerpt starts 40 bytes before
            // it and is 80 long: a change at byte 500 shows bytes 460 to 539. Clamp keeps the
            // start from going below 0 or past the last 80 bytes of the intact save.
            var place = Math.Clamp(damaged.AsSpan().CommonPrefixLength(save) - 40, 0, save.Length - 80);
            losses.Add($"{Encoding.UTF8.GetString(damaged, place, 80)}: {loss.Message}");
        }

        Assert.True(losses.Count == 0, string.Join('\n', losses));

        // Sums a hero up in one line of text, so that two looks can be compared as strings. The
        // hero must be made active first, because the requests that follow name no hero. The host
        // then runs on, which gives the fight time to continue before it is judged.
        string Look(string id)
        {
            Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = id });
            var (hero, stage) = (Hero(), Ask<GetTeamReply>(new GetTeamRequest()).StageId);
            host.Run(60, step: 5);
            var battle = Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest());
            // True when the battle ends less than a minute from now. An end that damage has moved
            // far into the future makes it false.
            var isFighting = TimeUtils.UtcTimeMs(battle.EndTime) - Clock.UtcNow < TimeSpan.FromMinutes(1);
            return $"{hero.ClassTypeRaw} {stage} {isFighting} {string.Join(' ', hero.GetEquipments().Select(item => item.UniqueId))}";
        }
    }

    [Fact]
    public void AStageThatWasSetBackInOnePlaceIsDamage()
    {
        CreateHero();
        Ask<SetStageReply>(new SetStageRequest { StageId = "stage_12" });
        BattleUntil(battle => battle.Won);
        // The stage is asked for after the victory instead of being taken as stage_12, since the
        // search below needs the id that the save really holds.
        var (stage, save) = (Ask<GetTeamReply>(new GetTeamRequest()).StageId, Saved().ToJsonString());
        // Visits each occurrence of the stage in turn. The search runs over the intact text, so
        // each round has one place changed and the others still contradict it.
        for (var place = save.IndexOf(stage, StringComparison.Ordinal); place >= 0; place = save.IndexOf(stage, place + 1, StringComparison.Ordinal))
        {
            var damaged = save.Remove(place, stage.Length).Insert(place, "stage_10");
            RestartFrom(Encoding.UTF8.GetBytes(damaged), Encoding.UTF8.GetBytes(save));
            Assert.Equal(stage, Ask<GetTeamReply>(new GetTeamRequest()).StageId);
        }
    }

    [Fact]
    public void ABattleThatCannotBeTrueIsFoughtAnewWhereThereIsNoSaveBefore()
    {
        CreateHero();
        var battle = BattleUntil(_ => true);
        // Puts a 9 in front of the end time and cuts the result to 13 digits: 1700000000000
        // becomes 9170000000000, an end centuries away. No save before is passed, so the server
        // cannot fall back on one.
        RestartFrom(Encoding.UTF8.GetBytes(Saved().ToJsonString().Replace($"{battle.EndTime}", $"9{battle.EndTime}"[..13])));
        Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroId });
        // A battle fought anew ends no earlier than the old one began and at most 60,000
        // milliseconds after its old end, which the forged time exceeds by far.
        Assert.InRange(Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest()).EndTime, battle.StartTime, battle.EndTime + 60_000);
    }

    [Fact]
    public void NoRestartForgetsAnEnemyWhomAHeroHasMetAndAnOlderSaveKnowsThemByTheStagesBehindHim()
    {
        CreateHero();
        Ask<SetStageReply>(new SetStageRequest { StageId = "stage_9" });
        // The template of the battle that was fought tells which boss the hero has met, so the
        // test does not depend on a fixed id.
        var boss = Model.MobsFormationsByTemplateId[BattleUntil(battle => battle.WithBoss, new ChallengeBossRequest()).MobsTemplateId].Boss!;
        Restart(TimeSpan.Zero);
        Assert.Contains(boss.Id, Ask<GetEncounteredEnemiesReply>(new GetEncounteredEnemiesRequest()).EncounteredBossesIds);

        Ask<SetStageReply>(new SetStageRequest { StageId = "stage_30" });
        // Renaming the field makes the state look like one written before it existed. The server
        // then has to work out the enemies from the stage reached.
        Preferences.SetString(ServerKey, Preferences.GetString(ServerKey).Replace("metEnemies", "unknown"));
        Preferences.Save();
        Restart(TimeSpan.Zero);
        var met = Ask<GetEncounteredEnemiesReply>(new GetEncounteredEnemiesRequest());
        // The last stage is left out because the hero has not put it behind him.
        Assert.All(Model.StagesSorted.SkipLast(1), stage =>
        {
            Assert.Contains(stage.BossTemplate.Boss!.Id, met.EncounteredBossesIds);
            // Assert.Subset takes the larger set first: the mobs of the stage must be among those
            // met.
            Assert.Subset(met.EncounteredMobsIds.ToHashSet(), stage.MobsTemplate.Mobs.Select(mob => mob.Id).ToHashSet());
        });
    }

    /// <summary>Over the one of a game that was played on, or only just begun.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASaveThatSomebodyPutsThereServes(bool isPlayed)
    {
        // Taken before the first hero exists, so it serves as the game that has only just begun.
        var fresh = File();
        CreateHero();
        // This save knows one hero. The second is created afterwards, so a played present game
        // holds two, and the comparison of ids tells which save was opened.
        var (heroes, yesterday) = (HeroIds(), Saved());
        CreateHero();
        var present = isPlayed ? File() : fresh;

        // The name is changed inside the nested state while the checksum entry stays as it was.
        // The first call of Opens thus tries an edited save with its old checksum, the second the
        // same edit with none.
        yesterday[ServerKey] = ((string)yesterday[ServerKey]!).Replace("\"Ann\"", "\"Zoë\"");
        Opens("edited", "Zoë");
        yesterday.Remove("checksum");
        Opens("of an earlier version", "Zoë");

        // Reads yesterday at the time of the call, so it sees the changes made between the two
        // calls. The text in save only labels a failure.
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
    public void WhateverFitsTogetherMayBeEdited()
    {
        CreateHero();
        BattleUntil(battle => battle.Won);
        var (coins, present) = (Hero().GetItemQuantity(Coins), Saved().ToJsonString());
        var edited = present.Replace($"quantity\\u0022:{coins}", "quantity\\u0022:9000").Replace("level\\u0022:1,", "level\\u0022:9,")
            .Replace("stageId\\u0022:\\u0022stage_1", "stageId\\u0022:\\u0022stage_9");
        // The unedited save lies beside the edited one, so the new values can only appear if the
        // edited one was really opened.
        RestartFrom(Encoding.UTF8.GetBytes(edited), Encoding.UTF8.GetBytes(present));
        Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroId });
        Assert.Equal((9000, 9, "stage_9"), (Hero().GetItemQuantity(Coins), Hero().Level, Ask<GetTeamReply>(new GetTeamRequest()).StageId));
    }

    [Fact]
    public void HeroesAreNotGivenUpForASaveWithoutAny()
    {
        Preferences.Flush();
        var fresh = DataFolder.Files.ReadBytes(Preferences.FileName);
        CreateHero();
        // The misspelt field makes the newer save faulty, while the intact one before it has no
        // heroes. Falling back would lose the hero, so the faulty save must be used.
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
        // Swaps each c for a b, so backpack becomes babkpabk throughout the file. A name without a
        // c would leave the save unchanged and the test would prove nothing.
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
        // The unchanged save goes through a restart as well, so both results have had the same
        // treatment and differ only by the added fields.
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
        // No save before is given, so the entries that were left alone have to suffice for the
        // heroes and the player.
        RestartFrom(Encoding.UTF8.GetBytes(save.ToJsonString()));
        Assert.Equal([heroId], HeroIds());
        Assert.NotEmpty(Ask<GetPlayerReply>(new GetPlayerRequest()).PlayerId);
        Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroId });
        foreach (var scope in new[] { ClientValueScope.Player, ClientValueScope.Character })
            Assert.Empty(Ask<GetAllClientValuesReply>(new GetAllClientValuesRequest { Scope = scope }).Values);
    }

    [Fact]
    public void HeroesWhoSharedOneVoyageAllSailOnFromItsStage()
    {
        // The stream is null unless the file is embedded in the test assembly under exactly this
        // name.
        using var saved = new StreamReader(GetType().Assembly.GetManifestResourceStream("SharedVoyage.json")!);
        Preferences.SetString(ServerKey, saved.ReadToEnd());
        Preferences.Save();
        Restart(TimeSpan.Zero);

        var heroes = Ask<GetPlayerReply>(new GetPlayerRequest()).CharacterSummaries;
        Assert.Equal([("Anna", 17), ("Bert", 13)], heroes.Select(hero => (hero.Name, hero.Level)));
        foreach (var hero in heroes)
        {
            // The assignment inside the argument also moves the inherited heroId on to this hero.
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
        // Swaps the weapon and the stage for ids that are expected to be missing from the tables.
        // The weapon must vanish from its slot, and the stage must come back as stage_30.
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
        // Loading alone might leave the level untouched, so one more point is given to see that
        // gaining experience does not lower it either.
        Give(Experience, 1);
        Assert.Equal(9, Hero().Level);
    }

    [Fact]
    public void AnUnreadableStateIsSetAsideNotOverwritten()
    {
        var save = Saved();
        save[ServerKey] = """{"characters":[{"na""";
        RestartFrom(Encoding.UTF8.GetBytes(save.ToJsonString()));

        // Creating a hero gives the server a new state to store. The broken text must still be
        // found, letter for letter, under its own key.
        CreateHero();
        Assert.Equal("""{"characters":[{"na""", Preferences.GetString("_sv_pr_ServerState_Unreadable"));
        Assert.Contains("cannot read _sv_pr_ServerState", Assert.Single(host.Problems).Text);
    }

    /// <summary>
    /// Adds an unknown field to each object of the tree except what lies under stats, and changes
    /// the tree in place. For example {"a":{"b":1}} gains the field both inside a and beside it.
    /// </summary>
    private static JsonNode WithUnknownFields(JsonNode node)
    {
        var parts = node switch
        {
            JsonObject record => record.Where(entry => entry.Key != "stats").Select(entry => entry.Value),
            JsonArray list => list,
            _ => [],
        };
        // OfType drops JSON nulls, which appear as null references here. Children are handled
        // before the field is added below, so the added object is not extended in its turn.
        parts.OfType<JsonNode>().ToList().ForEach(part => WithUnknownFields(part));
        if (node is JsonObject)
            node["ofTomorrow"] = new JsonObject { ["depth"] = 1 };
        return node;
    }

    private string[] HeroIds() => [.. Ask<GetPlayerReply>(new GetPlayerRequest()).CharacterSummaries.Select(hero => hero.Id)];

    /// <summary>
    /// Flushing first brings the file up to date. Each call parses a new tree, which the caller may
    /// change freely.
    /// </summary>
    private JsonObject Saved()
    {
        Preferences.Flush();
        return JsonNode.Parse(DataFolder.Files.ReadText(Preferences.FileName))!.AsObject();
    }

    /// <summary>
    /// Puts the given bytes in place of the save and starts again at the same game time. The game
    /// is stopped before the files are written, so that it does not run while they change. The save
    /// before is deleted even when none is passed, or one left by earlier play could rescue a test
    /// that means to have none.
    /// </summary>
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
