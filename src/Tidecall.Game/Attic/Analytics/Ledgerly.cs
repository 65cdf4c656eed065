using System.Text.Json;
using Tidecall.Game.Analytics;

namespace Tidecall.Game.Attic;

/// <summary>Keeps committed transactions in the preferences until a statistics backend has taken them.</summary>
/// <param name="homeUrl">Without a closing slash.</param>
public sealed class Ledgerly(string homeUrl)
{
    private bool isSending;

    /// <summary>Batches are numbered from 1 without a gap.</summary>
    public int NextId => Enumerable.Range(1, int.MaxValue).First(id => !Preferences.HasKey(Key(id)));

    public static string Key(int id) => $"stats.ledgerly.{id}";

    public ILedgerlyTransaction Transaction() => new LedgerlyTransaction(this);

    public void Add(string batch)
    {
        Preferences.SetString(Key(NextId), batch);
        Preferences.Save();
    }

    /// <summary>Posts every stored batch, unless a post is under way. After a failure they stay for the next time.</summary>
    public async Task Send()
    {
        if (isSending)
            return;

        var batches = StoredBatches();
        var data = JsonSerializer.Serialize(batches, TrackingData.Json);
        PlatformLog.Info($"Event Data sending: {data}");
        using var request = Http.PostForm($"{homeUrl}/event/track", [new("data", data)]);
        isSending = true;
        await request.Send();
        isSending = false;
        if (request.Outcome != HttpOutcome.Success)
        {
            PlatformLog.Warning($"Event Data not sent: {request.Error}");
            return;
        }

        Forget(batches.Count);
        PlatformLog.Info("Event Data Sent");
    }

    private List<string> StoredBatches() => [.. Enumerable.Range(1, NextId - 1).Select(id => Preferences.GetString(Key(id)))];

    /// <summary>What was committed during the post moves up.</summary>
    private void Forget(int sent)
    {
        var stored = StoredBatches();
        for (var id = 1; id <= stored.Count; id++)
        {
            if (id + sent <= stored.Count)
                Preferences.SetString(Key(id), stored[id + sent - 1]);
            else
                Preferences.DeleteKey(Key(id));
        }

        Preferences.Save();
    }
}
