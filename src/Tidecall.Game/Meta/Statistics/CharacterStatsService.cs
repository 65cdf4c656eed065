/*
 * Holds the counters in memory, loaded from storage in OnReady and saved as JSON. Change alters
 * them, announces it and schedules a delayed save; Save(true) runs the save without the delay.
 * Loading replaces the Stats object, so changes belong after OnReady.
 */
namespace Tidecall.Game.Meta;

/// <summary>Keeps the character's counters among its client values. A burst of changes is written once.</summary>
public sealed class CharacterStatsService(StateServiceContext context) : BaseStateService(context)
{
    public const string StatsKey = "Stats";

    /// <summary>
    /// Null until OnReady, and Save does nothing until then.
    /// </summary>
    private DelayedAction? saveAction;

    public CharacterStats Stats { get; private set; } = new();

    public override void OnReady()
    {
        base.OnReady();
        using (new PerformanceCheck("Initialize Stats"))
            Stats = Load();
        // Stats is serialized when the action runs, not when it is scheduled, so one write holds
        // all changes made up to then.
        saveAction = new DelayedAction(
            () => Storage.SetString(StatsKey, Json.SerializeObject(Stats)), Model.Settings.StatsCollectorSaveDelay, TimeBase.Real, Token);
    }

    public void Change(Action<CharacterStats> change)
    {
        // Applied before the message, so that listeners read the new counters.
        change(Stats);
        MessageHub.PublishMessage(new Message.State.CharacterStatsChanged());
        Save(instant: false);
    }

    public void Save(bool instant)
    {
        if (instant)
            saveAction?.RunInstantly();
        else
            saveAction?.Schedule();
    }

    private CharacterStats Load()
    {
        // An empty text means that nothing has been stored yet, which is no error, unlike text
        // that cannot be parsed.
        var text = Storage.GetString(StatsKey);
        if (text.Length == 0)
            return new CharacterStats();
        if (Json.TryDeserializeObject<CharacterStats>(text, out var stats))
            return stats;
        Logger.LogRelease(LogLevel.Error, "The character's statistics cannot be read and begin anew");
        return new CharacterStats();
    }
}
