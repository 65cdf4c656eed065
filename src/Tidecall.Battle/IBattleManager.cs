namespace Tidecall.Battle;

/// <summary>
/// An event, with the skill, status and lists in it, stays as it is until the next battle starts and is then used again.
/// A receiver copies the values that it needs for longer.
/// </summary>
public interface IBattleManager
{
    Version Version { get; }
    bool IsPaused { get; }
    bool IsBattleStarted { get; }
    BattleOutcome? Outcome { get; }

    /// <summary>Simulated seconds of the running or last battle; -1 before the first.</summary>
    double Duration { get; }

    /// <summary>Data that can't be fought is refused with a log line, and nothing changes.</summary>
    void StartBattle(BattleData model, bool unpause);

    /// <summary>Simulates that many seconds at once, or the whole battle for a time of 0 or less.</summary>
    void FastForwardBattle(double elapsedTime, bool autoUnpause);

    void PauseBattle();

    void UnpauseBattle();

    void StopBattle();

    Vector2d GetEntityPosition(string entityID);

    void SubscribeEntityObserver(IEntityObserver observer);

    void UnsubscribeEntityObserver(IEntityObserver observer);

    void SubscribeMessageListener<T>(IMessageReceiver<T> receiver, int priority = 0);

    void UnsubscribeMessageListener<T>(IMessageReceiver<T> receiver);

    bool IsMessageListenerSubscribed<T>(IMessageReceiver<T> receiver);

    void SubscribeMessageListener(object receiver, int priority = 0);

    void UnsubscribeMessageListener(object receiver);

    int GetTelemetryHash();

    IReadOnlyList<string> GetFullTelemetry();
}

public static class RPGEngineVersion
{
    public static readonly Version Value = new(2, 6, 0);
}
