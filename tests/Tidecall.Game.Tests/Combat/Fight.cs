using Tidecall.Battle;

namespace Tidecall.Game.Tests;

/// <summary>A battle simulated to its end, with what it published and logged.</summary>
internal sealed class Fight : Logger, IMessageReceiver<EventBase>
{
    public Fight(BattleData data)
    {
        Engine = new BattleManagerCore(this, TelemetryType.Hash);
        Engine.SubscribeMessageListener(this);
        Engine.StartBattle(data, unpause: true);
        Engine.FastForwardBattle(0, autoUnpause: true);
    }

    public BattleManagerCore Engine { get; }
    public List<EventBase> Events { get; } = [];
    public List<string> Lines { get; } = [];

    public MessageAction OnMessageReceived(EventBase message, bool consumed)
    {
        Events.Add(message);
        return MessageAction.Ignored;
    }

    protected override void DoLog(LogLevel level, string message) => Lines.Add(message);
}
