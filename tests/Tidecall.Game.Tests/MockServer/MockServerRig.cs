/*
 * Runs the built-in server in a container on a test host, with a data folder that outlives
 * restarts. Start builds host and container, Stop takes them down, and Restart does both while
 * carrying over the saved preferences and the login. Tests talk to the server through Ask, which
 * drives the host until the reply is there. Host and container are replaced by a restart, so
 * nothing resolved earlier may be used after it.
 */
using Google.Protobuf;
using Tidecall.Content.Tables;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

/// <summary>The built-in server alone, with a guest who asks it.</summary>
public abstract class MockServerRig : IDisposable
{
    protected const string Coins = "item_coins", Pearls = "item_pearls", Dust = "item_tide_dust", Experience = "item_experience";

    private static readonly ConnectionConfig Config = new()
    {
        UseMockServer = true,
        MockServerDelayMax = 0,
        OverrideModelJson = new TextAsset { Text = ConfigurationDocument.Json },
        OverrideLocalizationJson = { ["en-GB"] = new TextAsset { Text = "{}" } },
    };

    protected readonly string folder = Directory.CreateTempSubdirectory("tidecall-").FullName;
    protected readonly JsonParserService json = new();
    protected TestHost host = null!;
    protected Container scope = null!;
    protected string heroId = "";

    /// <summary>
    /// A fixed noon, so that a daily reset can be placed before or after it.
    /// </summary>
    protected MockServerRig() => Start(new DateTime(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc));

    protected static Model Model => BuiltInModel.Instance;

    protected IConnectionManager Server => scope.Resolve<IConnectionManager>();

    public void Dispose()
    {
        Stop();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The host comes first because it sets the folder and clock that the saved game and the server
    /// then use.
    /// </summary>
    protected void Start(DateTime time, ConnectionConfig? config = null)
    {
        host = new TestHost(folder, time);
        SavedGame.Choose();
        scope = new Container(null, builder =>
        {
            builder.RegisterInstance(json);
            builder.RegisterInstance<Logger>(new EngineLogger());
            new MockServerScope(config ?? Config).Install(builder);
        });
    }

    protected void Stop()
    {
        scope.Dispose();
        host.Dispose();
    }

    /// <summary>Like a kill: the next start sees only what had reached the disk.</summary>
    protected void Restart(TimeSpan away, ConnectionConfig? config = null)
    {
        Preferences.Flush();
        // Time and file are read before Stop, since disposing may still write. Putting the text
        // back afterwards discards such late writes.
        var (time, saved) = (Clock.UtcNow + away, DataFolder.Files.ReadText(Preferences.FileName));
        Stop();
        File.WriteAllText(Path.Combine(folder, Preferences.FileName), saved);
        // Without a config the next server gets the default one, so a test with its own must pass
        // it at each restart.
        Start(time, config);
        Ask<LoginReply>(new LoginRequest { AuthInfo = new() { Token = "kept" } });
        if (heroId.Length > 0)
            Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroId });
    }

    protected void CreateHero()
    {
        heroId = Ask<AddCharacterReply>(new AddCharacterRequest { Name = "Ann", ClassType = ClassType.Support2 }).CharacterId;
        Ask<SetActiveCharacterReply>(new SetActiveCharacterRequest { CharacterId = heroId });
    }

    /// <summary>
    /// Parses a new copy of the server's state at each call; changing it does not change the
    /// server.
    /// </summary>
    protected CharacterState Hero()
    {
        var hero = json.DeserializeObject<CharacterState>(Ask<GetCharacterReply>(new GetCharacterRequest()).Data);
        hero.OnParsed(Model);
        return hero;
    }

    /// <summary>
    /// The server books the item itself. The returned JSON lets a test apply the same reward to a
    /// client's inventory.
    /// </summary>
    protected string Give(string item, long quantity) =>
        Ask<BufferedRewardReply>(new AddTestItemRequest { FakeModelId = item, Quantity = quantity }).JsonReward;

    /// <summary>
    /// Covers up to 40 * 30 s = 20 minutes of game time. Time passes before the first look, and the
    /// reply to beforeEach may be a refusal, since any message is accepted.
    /// </summary>
    protected GetCurrentBattleReply BattleUntil(Func<GetCurrentBattleReply, bool> isWanted, IMessage? beforeEach = null)
    {
        for (var tries = 0; tries < 40; tries++)
        {
            host.Run(30, step: 0.25f);
            Ask<IMessage>(beforeEach ?? new Ping());
            var battle = Ask<GetCurrentBattleReply>(new GetCurrentBattleRequest());
            if (isWanted(battle))
                return battle;
        }

        throw new TimeoutException("The battle that the test waited for never came.");
    }

    /// <summary>
    /// Fails on null as well as on another type, so an expected refusal is asked for as
    /// ServerError.
    /// </summary>
    protected T Ask<T>(IMessage request) => Assert.IsAssignableFrom<T>(host.Finish(Server.SendRequestAsync(request)));
}
