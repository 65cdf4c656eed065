using System.Text.Json;

namespace Tidecall.Battle;

/// <summary>Turns action texts and names of shared sequences into actions, reusing the copies that have been released.</summary>
public sealed class ActionManager(BattleContext battleContext)
{
    private const int MaxOriginals = 2048;

    private readonly Dictionary<string, ActionData> actions = [];

    // Texts as they were read. These never run, so each battle can take its prototypes from them.
    private readonly Dictionary<string, ActionBase?> originals = [];
    private readonly Dictionary<int, Stack<ActionBase?[]>> spareArrays = [];

    // The same long texts are asked for at every blow; knowing them by identity saves hashing them.
    private readonly Dictionary<object, ActionData> byIdentity = new(ReferenceEqualityComparer.Instance);

    public void InitActions(Dictionary<string, ActionSequenceData> sharedSequences)
    {
        actions.Clear();
        byIdentity.Clear();
        if (originals.Count > MaxOriginals)
            originals.Clear();
        foreach (var original in originals.Values)
            original?.ResetSpares();
        foreach (var (name, sequence) in sharedSequences)
            actions[name] = new ActionData(new ActionContainer { ActionObjects = sequence.Actions }, sequence);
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
        return Init(known, known.Action?.Copy(), parameters);
    }

    internal ActionBase?[] RentArray(int length) => SpareArrays(length).TryPop(out var spare) ? spare : new ActionBase?[length];

    /// <summary>Releases the actions and takes their array back.</summary>
    internal void Release(ActionBase?[] children)
    {
        if (children.Length == 0)
            return;

        foreach (var child in children)
            child?.Release();
        Array.Clear(children);
        SpareArrays(children.Length).Push(children);
    }

    private Stack<ActionBase?[]> SpareArrays(int length) =>
        spareArrays.TryGetValue(length, out var spares) ? spares : spareArrays[length] = [];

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
            if (!originals.TryGetValue(text, out var original))
                original = originals[text] = battleContext.JsonSettings.Deserialize<ActionBase>(text);
            return actions[text] = new ActionData(original?.NewPrototype(), null);
        }
        catch (JsonException failure)
        {
            LogFailure(text, failure.Message);
            return null;
        }
    }

    private ActionBase? Init(ActionData data, ActionBase? action, ParameterSet parameters)
    {
        data.IsInitialising = true;
        action?.Init(battleContext, parameters);
        data.IsInitialising = false;
        return action;
    }

    private void LogFailure(string text, string reason) =>
        battleContext.LogError($"ActionManager could not find action for:\n{EngineJson.Shorten(text)} \n{reason}");

    private sealed record ActionData(ActionBase? Action, ActionSequenceData? SequenceData)
    {
        public bool IsInitialising { get; set; }
    }
}
