using Tidecall.Battle;

namespace Tidecall.Game.Tests;

/// <summary>A battle simulated to its end, with what it published and logged.</summary>
internal sealed class Fight : Logger, IMessageReceiver<EventBase>
{
    /// <param name="isFought">False leaves everybody where they start.</param>
    public Fight(BattleData data, bool isFought = true)
    {
        Engine = new BattleManagerCore(this, TelemetryType.Hash);
        Engine.SubscribeMessageListener(this);
        Engine.StartBattle(data, unpause: true);
        if (isFought)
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
