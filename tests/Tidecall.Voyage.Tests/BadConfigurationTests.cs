/*
 * Gives the game a configuration with one mistake while the mock server keeps playing by its own
 * model, and collects whatever goes wrong. Each case patches the sound document and hands it to
 * Play, which stores the sound one on the device, starts the nested Server and goes through sea,
 * fights, boss and pages. Server answers the request for the model with the patched document and
 * passes other requests on. Battles are counted through the message hub, and the waits for fights
 * and for the boss read these counters.
 */
using Google.Protobuf;
using Tidecall.Content.Tables;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

/// <summary>The server plays by a sound configuration, and sends one with a mistake.</summary>
public sealed class BadConfigurationTests : IMessageReceiver<Message.Battle.BattleEnded>
{
    /// <summary>
    /// The test framework makes a new instance of the class for each case, so each has its own
    /// game. Play disposes it and can therefore run only once per instance.
    /// </summary>
    private readonly TestGame game = new();
    private int fights, bossFights;

    /// <summary>
    /// The mistake is a single JSON Patch operation, which the test wraps in brackets because a
    /// patch is an array. The optional second value is isVeteran, for mistakes in rows about
    /// skills, looks or mobs.
    /// </summary>
    [Theory]
    [InlineData("""{"op":"replace","path":"/settings/softCurrencyItemId","value":""}""")]
    [InlineData("""{"op":"replace","path":"/settings/ChallengeUnlockCondition","value":""}""")]
    [InlineData("""{"op":"replace","path":"/availabilityConditions/0/gearsCount","value":"!=7"}""")]
    [InlineData("""{"op":"replace","path":"/stages/0/region","value":"atlantis"}""")]
    [InlineData("""{"op":"replace","path":"/bossSkillVisuals/0/definitionId","value":"sneeze"}""")]
    [InlineData("""{"op":"replace","path":"/characterClassCards/0/AssetName","value":"joker"}""")]
    [InlineData("""{"op":"add","path":"/stages/-","value":{"id":""}}""")]
    [InlineData("""{"op":"replace","path":"/characterClassAssets/1/gender","value":"Femal"}""", true)]
    [InlineData("""{"op":"replace","path":"/skillsProgressionDps1/4/level","value":55}""", true)]
    [InlineData("""{"op":"remove","path":"/mobsTemplates/0"}""", true)]
    public void OneMistakeSpoilsNobodysGame(string mistake, bool isVeteran = false) =>
        Assert.Empty(Play(JsonPatch.Patch(ConfigurationDocument.Json, $"[{mistake}]"), isVeteran));

    /// <summary>Two fights, a boss and every page, on a device that knows yesterday's configuration.</summary>
    /// <param name="isVeteran">The player has a hero of each class and gender, with all skills, and sails with the first.</param>
    /// <returns>What went wrong.</returns>
    public List<string> Play(string document, bool isVeteran)
    {
        // The hash "old" differs from the Id "new" that Handle sends, so the stored configuration
        // doesn't pass for the server's. Both files must be there before the game starts on its
        // way to sea.
        const string Index = """{"manifestEntries":{"model":{"data":{"filename":"data.json","hash":"old"}}}}""";
        DataFolder.Files.WriteText("manifest/manifest.json", Index);
        DataFolder.Files.WriteText("manifest/model/data.json", ConfigurationDocument.Json);
        var harm = new List<string>();
        using (game)
        using (var server = new Server(game, document))
        {
            if (isVeteran)
                server.AddVeterans();
            // Without reaching the sea the other parts would only repeat the same failure, so they
            // are skipped. Once there, each part runs even if an earlier one failed, and the list
            // names them all.
            if (Succeeds("sea", () => game.ToSea().ClosePopups()))
            {
                game.Service<IMessageHub>().Subscribe(this);
                Succeeds("fight", () => game.RunUntil(() => fights >= 2, seconds: 150, step: 0.05f));
                Succeeds("boss", FightABoss);
                game.InHarbour();
                TestGame.MetaPages.ForEach(page => Succeeds(page.Name, () => game.Visit(page)));
            }
        }

        // The log is read after the game is disposed, so exceptions logged while it shuts down
        // count too. Other errors are left out, and an exception that repeats with the same text
        // in many frames is listed once.
        return [.. harm, .. game.Problems.Where(line => line.Kind == LogKind.Exception).Select(line => $"{line}").Distinct()];

        bool Succeeds(string part, Action deed)
        {
            // Record.Exception returns what the deed threw, or null. Timeouts and failed
            // assertions thus become entries in the list instead of ending the test.
            var failure = Record.Exception(deed);
            if (failure is not null)
                harm.Add($"{part}: {failure.Message}");
            return failure is null;
        }
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        fights++;
        // A boss battle counts in both fields. Should one of the first two fights have been with a
        // boss, FightABoss finds its condition met and ends at once.
        bossFights += message.BattleInfo.MetaData.IsWithBoss ? 1 : 0;
        return MessageAction.Ignored;
    }

    private void FightABoss()
    {
        game.Service<MechanicsAvailabilityService>().ChallengeBoss.SetValue(true, priority: 1000);
        // The loop looks twice per second of game time and ends when a boss battle has ended, not
        // when it begins. Until then the button is tapped whenever it is interactable and within
        // reach.
        for (var end = Clock.Time + 150; bossFights == 0; game.Run(0.5f, step: 0.05f))
        {
            Assert.True(Clock.Time < end, "No boss was fought.");
            if (game.Service<UiElementsRegistry>().GetComponent(UiElementId.ChallengeBossButton) is { Interactable: true } button
                && button.Object.CanBeTapped())
                game.Tap(button);
        }
    }

    private sealed class Server(TestGame game, string document) : MockBehindSocket(game, isAlone: true)
    {
        /// <summary>
        /// The mock server's own model, without the mistake. Skills are drawn from it, so a patched
        /// row can't change what the server hands out.
        /// </summary>
        private static Model Sound => Env.MockServerDi!.Resolve<MockModelFactory>().GetModel();

        private static MockServerState State => Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState;

        public void AddVeterans()
        {
            foreach (var type in Enum.GetValues<ClassType>())
            {
                foreach (var gender in Enum.GetValues<Gender>())
                    CarryOut(new AddCharacterRequest { Name = $"{gender} {type}", ClassType = type, Gender = gender });
            }

            foreach (var hero in State.Characters)
            {
                hero.Level = 20;
                // SkillsOf yields one row per skill, so the item's id serves as the inventory id
                // without duplicates. It counts back from the last level: with five levels, skill
                // 0 gets the fifth, skill 1 the fourth, skill 4 the first, and skill 5 the fifth
                // again.
                hero.Backpack.Items.AddRange(
                    SkillsOf(hero.ClassTypeRaw).Select(row => new SkillInventoryItem(row.SkillItem.Id, row.Id, row.Level)));
            }
        }

        protected override void Handle(IMessage request)
        {
            if (request is GetDataRequest { Type: DataType.Model })
                Server.ReplyTo(request, new GetDataReply { Id = "new", Data = new() { Data_ = ByteString.CopyFromUtf8(document) } });
            else
                base.Handle(request);
        }

        /// <summary>Everybody fights with all the skills of their class, which the mock server's crew doesn't.</summary>
        protected override IMessage CarryOut(IMessage request)
        {
            var reply = base.CarryOut(request);
            if (reply is GetCurrentBattleReply battle)
            {
                foreach (var sailor in battle.TeamEntities)
                {
                    // Battle entities carry no class here, so it is looked up by id in the team.
                    // An entity that isn't a member of the team would throw.
                    var type = State.Voyage.TeamState.Characters.Find(member => member.Id == sailor.Id)!.ClassType(Sound).Type;
                    sailor.EquippedSkills.Add(SkillsOf(type).Select(row =>
                        new GetCurrentBattleReply.Types.EntityData.Types.EquippedSkill { ModelId = row.SkillItem.Id, Level = row.Level }));
                }
            }

            return reply;
        }

        /// <summary>Each at another level, the first at its highest.</summary>
        private static IEnumerable<SkillProgressionEntry> SkillsOf(ClassType type) => Sound.GetAll<SkillProgressionEntry>()
            .Where(row => row.ClassType == type).GroupBy(row => row.SkillItem)
            .Select((levels, index) => levels.ElementAt(^(index % levels.Count() + 1)));
    }
}
