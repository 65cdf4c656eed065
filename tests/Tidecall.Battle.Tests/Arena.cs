/*
 * Builds a small battle from data, drives the engine tick by tick and records what comes out, so
 * that tests can compare plain lists. A test fills Data through Add or Duel, and the first Run
 * hands it to the engine. Published messages pass through Note into Events, which Blows, Damage,
 * All and Timed read, while log output goes to Lines. Changes to the set-up therefore belong
 * before the first Run.
 */
namespace Tidecall.Battle.Tests;

/// <summary>A battle put together by a test, with everything that it publishes and logs. Texts may use ' for ".</summary>
internal sealed class Arena : Logger, IMessageReceiver<EventBase>, IMessageReceiver<StatusEndedEvent>
{
    public Arena(int seed = 1)
    {
        // Neither line has a spread, so members of a team share one point, and the teams begin 12
        // apart along Y.
        Data = new BattleData { RngSeed = seed, PlayerTeamData = Line(0, -6), EnemyTeamData = Line(0, 6) };
        Data.SkillsData["idle"] = Skill("1000");
        ShowLogTags = false;
        Engine = new BattleManagerCore(this, TelemetryType.Full);
        Engine.SubscribeMessageListener(this);
    }

    public BattleData Data { get; }
    public BattleManagerCore Engine { get; }
    public List<string> Lines { get; } = [];

    /// <summary>Each with the tick, counted from 1, in which it was published.</summary>
    public List<(int Tick, object Message)> Events { get; } = [];

    public IEnumerable<(int Tick, int Damage)> Blows => Timed<DamageDealtEvent>().Select(blow => (blow.Tick, blow.Message.Damage));
    public IEnumerable<int> Damage => Blows.Select(blow => blow.Damage);

    public static string Json(string text) => text.Replace('\'', '"');

    /// <summary>
    /// The damage is written in quotes, so it may be a number or the name of a parameter: Hit("x")
    /// deals what x holds.
    /// </summary>
    public static string Hit(object damage, string defender = "Focus", string more = "") =>
        $"{{'type':'DealDamage','attacker':'Self','defender':'{defender}','damage':'{damage}','isHit':'True'{more}}}";

    public static string Wait(string seconds) => $"{{'type':'Delay','seconds':'{seconds}'}}";

    /// <summary>
    /// Each action becomes a string inside the JSON. Its apostrophes are replaced before it is
    /// escaped, because a later call of Json would turn any that were left into bare quotes and end
    /// the string early.
    /// </summary>
    public static string Container(params string[] actions) =>
        $"{{'type':'ActionContainer','actionObjects':{EngineJsonWriter.Serialize(actions.Select(Json))}}}";

    public static TeamData Line(int spread, int distance) =>
        new() { Entities = [], TeamLayouterJSON = Json($"{{'distance':{distance},'spread':{spread},'type':'LineLayouter'}}") };

    public static SkillContainer Skill(string speed, params string[] actions) =>
        new() { Actions = [.. actions.Select(Json)], ExposedParameters = { ["AttackSpeed"] = speed } };

    /// <summary>P1 runs the actions once, in tick 2, with E1 as its focus; nobody else does anything.</summary>
    public static Arena Duel(params string[] actions)
    {
        var arena = new Arena();
        arena.Data.SkillsData["once"] = Skill("0", actions);
        arena.Add("P1", 100, "once", attack: 7).StatData.Stats.Add(new StatPair(StatType.AttackSpeed, 1_000_000));
        arena.Add("E1", 100, armor: 20);
        return arena;
    }

    /// <summary>An ID that begins with P joins the players.</summary>
    public EntityData Add(string id, int health, string skill = "idle", int attack = 1, int armor = 1)
    {
        var entity = new EntityData
        {
            ID = id,
            Size = 0.5,
            RegularAttackSkillId = skill,
            MoveBehaviourJSON = Json("{'type':'StaticMove'}"),
            ListFocusBehaviours = [Json("{'type':'FocusOnClosest'}")],
            StatData = new StatData { Stats = [new(StatType.Health, health), new(StatType.Attack, attack), new(StatType.Armor, armor)] },
        };
        (id.StartsWith('P') ? Data.PlayerTeamData : Data.EnemyTeamData).Entities.Add(entity);
        // The team holds this same object, so what a caller changes on it before the first Run is
        // part of the battle.
        return entity;
    }

    public Arena Run(int ticks)
    {
        // The duration is below zero until a battle has started, so a second Run goes on with the
        // same one, and Run(0) starts it without a tick.
        if (Engine.Duration < 0)
            Engine.StartBattle(Data, unpause: true);
        for (var i = 0; i < ticks; i++)
            Engine.OnTick(BattleManagerCore.FixedTick);
        return this;
    }

    /// <summary>Any entity, once somebody has used a skill.</summary>
    public Entity Find(string id)
    {
        var team = All<SkillUsedEvent>().First().Entity.Team;
        return team.GetEntityWithId(id) ?? team.OpponentTeam.GetEntityWithId(id)!;
    }

    public IEnumerable<T> All<T>() => Events.Select(entry => entry.Message).OfType<T>();

    public IEnumerable<(int Tick, T Message)> Timed<T>() =>
        from entry in Events where entry.Message is T select (entry.Tick, (T)entry.Message);

    public MessageAction OnMessageReceived(EventBase message, bool consumed) => Note(message);

    public MessageAction OnMessageReceived(StatusEndedEvent message, bool consumed) => Note(message);

    protected override void DoLog(LogLevel level, string message) => Lines.Add($"{level} {message}");

    private MessageAction Note(object message)
    {
        // A tick is 1/30 s, so a duration of 0.1 gives 3 + 1 = 4. Rounding comes before the cast,
        // which alone would cut 2.9999 down to 2.
        Events.Add(((int)Math.Round(Engine.Duration * 30) + 1, message));
        return MessageAction.Ignored;
    }
}
