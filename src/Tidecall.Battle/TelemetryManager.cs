/*
 * Folds damage events and the battle's end into a running 32-bit hash, in the order they arrive.
 * Clear seeds the hash and has to run before a battle's first event, as the constructor only
 * subscribes. The HashOf overloads turn each value into an int and Step mixes it in, so the order,
 * number and type of the steps are all part of the result. Full telemetry adds readable lines but
 * leaves the hash the same.
 */
using System.Text;
using static System.FormattableString;

namespace Tidecall.Battle;

public enum TelemetryType { Hash, Full }

/// <summary>Rolls every blow and the end of a battle into the hash that is compared with the server's.</summary>
public sealed class TelemetryManager : IMessageReceiver<IDamageEvent>, IMessageReceiver<EndBattleEvent>
{
    // The server seeds its hash with this text, whatever the engine's version is.
    private const string HashVersion = "2.5.0";

    private readonly TelemetryType telemetryType;

    public TelemetryManager(BattleContext context, TelemetryType type)
    {
        telemetryType = type;
        context.MessageHub.Subscribe(this, 0);
    }

    /// <summary>One line for each event; empty unless the telemetry is full.</summary>
    public List<string> Entries { get; } = [];

    public int Hash { get; private set; }

    private bool IsFull => telemetryType == TelemetryType.Full;

    /// <summary>
    /// Written out because .NET's own string hash differs between processes. Null and empty text
    /// both give 17; "A" gives 17 * 331 = 5627, then 5627 ^ 65 = 5562.
    /// </summary>
    public static int HashOf(string? text)
    {
        var hash = 17;
        foreach (var character in text ?? "")
            hash = (hash * 331) ^ (char.IsAscii(character) ? character : '?');
        return hash;
    }

    public static int HashOf(bool value) => value ? 7109 : 5351;

    /// <summary>
    /// Folds the exact bits, so a difference in the last binary digit already changes the hash; 1.0
    /// gives 0x3FF00000.
    /// </summary>
    public static int HashOf(double value)
    {
        var bits = BitConverter.DoubleToInt64Bits(value);
        return (int)bits ^ (int)(bits >> 32);
    }

    public void Clear()
    {
        Entries.Clear();
        Hash = 0;
        if (IsFull)
            Entries.Add($"RPG Engine Version: {HashVersion}");
        Step(HashOf(HashVersion));
    }

    public MessageAction OnMessageReceived(IDamageEvent message, bool consumed)
    {
        // A miss goes through the same eight steps as a hit, though its text line names only the
        // two fighters.
        Step(HashOf(message.AttackerID));
        Step(HashOf(message.DefenderID));
        Step(message.Damage);
        Step(message.CriticalHitDamage);
        Step(message.BlockedDamage);
        Step(HashOf(message.IsHit));
        Step(HashOf(message.IsCriticalHit));
        Step(HashOf(message.IsBlocked));
        if (IsFull)
            Entries.Add(Describe(message));
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(EndBattleEvent message, bool consumed)
    {
        Step(HashOf(message.Duration));
        // Without an outcome the duration has still been hashed, but no outcome step or text line
        // follows.
        if (message.Outcome is not { } outcome)
            return MessageAction.Ignored;

        Step((int)outcome);
        if (IsFull)
            Entries.Add(Invariant($"{Describe(outcome)} after {message.Duration:0.00}s."));
        return MessageAction.Ignored;
    }

    private static string Describe(BattleOutcome outcome) => outcome switch
    {
        BattleOutcome.PlayerWin => "Player won the battle",
        BattleOutcome.PlayerLoss => "Player lost the battle",
        _ => "The battle expired",
    };

    private static string Describe(IDamageEvent blow)
    {
        if (!blow.IsHit)
            return $"{blow.AttackerID} missed {blow.DefenderID}";

        var line = new StringBuilder(Invariant($"{blow.AttackerID} dealt {blow.Damage} total damage to {blow.DefenderID}."));
        // Damage is what remains after the block and includes the critical part: 120 dealt with 30
        // blocked and 50 critical gives 100 base damage.
        if (blow.CriticalHitDamage != 0 || blow.BlockedDamage != 0)
            line.Append(Invariant($" {blow.Damage + blow.BlockedDamage - blow.CriticalHitDamage} is base damage."));
        if (blow.IsCriticalHit)
            line.Append(Invariant($" {blow.CriticalHitDamage} is Critical Hit."));
        if (blow.IsBlocked)
            line.Append(Invariant($" Defender blocked {blow.BlockedDamage} damage."));
        line.Append(blow.DefenderHP < 1 ? " Defender was killed." : Invariant($" Defender has {blow.DefenderHP} HP now."));
        return line.ToString();
    }

    /// <summary>
    /// Multiplying first makes order count: from 0, stepping 2 then 3 gives 793, but 3 then 2 gives
    /// 1189. Overflow simply wraps.
    /// </summary>
    private void Step(int value) => Hash = (Hash * 397) ^ value;
}
