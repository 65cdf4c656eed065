using System.Text.Json;

namespace Tidecall.Battle;

/// <summary>Turns action texts and names of shared sequences into actions.</summary>
public sealed class ActionManager(BattleContext battleContext)
{
    private const int MaxOriginals = 2048;

    /// <summary>Made for one call, those within them included. Sequences that name each other would double at every step.</summary>
    private const int MaxActions = 10_000;

    private readonly Dictionary<string, ActionData> actions = [];

    // Texts as they were read. These never run, so each battle can take its prototypes from them.
    private readonly Dictionary<string, ActionBase?> originals = [];

    // The same long texts are asked for at every blow; knowing them by identity saves hashing them.
    private readonly Dictionary<object, ActionData> byIdentity = new(ReferenceEqualityComparer.Instance);
    private int depth, made;

    public void InitActions(Dictionary<string, ActionSequenceData> sharedSequences)
    {
        actions.Clear();
        byIdentity.Clear();
        if (originals.Count > MaxOriginals)
            originals.Clear();
        foreach (var (name, sequence) in sharedSequences)
            Add(name, new ActionContainer { ActionObjects = sequence.Actions }, sequence);
    }

    /// <summary>Reads now what the first blows would have to. A text that can't be read is reported when it is asked for.</summary>
    public void ReadAhead(ActionSequenceData sequence)
    {
        foreach (var text in sequence.Actions ?? [])
        {
            try
            {
                if (text is not null && !actions.ContainsKey(text))
                    OriginalOf(text);
            }
            catch (JsonException)
            {
            }
        }
    }

    /// <summary>The first to ask for a text gets the prototype itself, later ones copies of it in the state it then has.</summary>
    public ActionBase? GetAction(string? text, ParameterSet parameters, bool setupParameters)
    {
        text ??= "";
        if (Find(text) is not { } known)
            return Read(text) is { } read ? Init(read, read.Action, parameters) : null;

        if (known.IsInitialising)
        {
            LogFailure(text, "It contains itself.");
            return null;
        }

        if (setupParameters)
            known.SequenceData?.SetExposedParameters(parameters);
        return Init(known, known.Action?.Copy(battleContext.Pool), parameters);
    }

    private ActionData Add(string text, ActionBase? prototype, ActionSequenceData? sequence)
    {
        var data = actions[text] = battleContext.Pool.New<ActionData>();
        (data.Action, data.SequenceData) = (prototype, sequence);
        return data;
    }

    private ActionData? Find(string text)
    {
        if (!byIdentity.TryGetValue(text, out var known) && actions.TryGetValue(text, out known))
            byIdentity[text] = known;
        return known;
    }

    private ActionData? Read(string text)
    {
        try
        {
            return Add(text, OriginalOf(text)?.Clone(battleContext.Pool), null);
        }
        catch (JsonException failure)
        {
            LogFailure(text, failure.Message);
            return null;
        }
    }

    private ActionBase? OriginalOf(string text) => originals.TryGetValue(text, out var original)
        ? original
        : originals[text] = battleContext.JsonSettings.Deserialize<ActionBase>(text);

    private ActionBase? Init(ActionData data, ActionBase? action, ParameterSet parameters)
    {
        made = depth == 0 ? 1 : made + 1;
        if (made > MaxActions)
        {
            if (made == MaxActions + 1)
                battleContext.LogError($"An action that holds more than {MaxActions} others is cut short.");
            return null;
        }

        depth++;
        try
        {
            data.IsInitialising = true;
            action?.Init(battleContext, parameters);
            data.IsInitialising = false;
            return action;
        }
        finally
        {
            depth--;
        }
    }

    private void LogFailure(string text, string reason) =>
        battleContext.LogError($"ActionManager could not find action for:\n{EngineJson.Shorten(text)} \n{reason}");

    private sealed class ActionData
    {
        public ActionBase? Action { get; set; }
        public ActionSequenceData? SequenceData { get; set; }
        public bool IsInitialising { get; set; }
    }
}
