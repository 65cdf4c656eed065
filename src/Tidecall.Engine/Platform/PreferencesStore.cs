/*
 * Keeps the preferences in a dictionary and moves them between memory and two files, the present
 * save and the one before it. The constructor loads the present save or falls back through
 * GoBackTo. Save puts a snapshot into unwritten and starts Write on a worker thread; Write takes
 * it under the lock, encodes it and puts it back if that fails. Values and IsChanged are used
 * outside the lock, so the worker touches only the snapshot.
 */
namespace Tidecall.Engine;

/// <summary>The values in memory, and when they go to the disk and come back from it.</summary>
internal sealed class PreferencesStore : IDisposable
{
    private static readonly string Before = SafeFolder.PreviousOf(Preferences.FileName);

    private readonly SafeFolder files = DataFolder.Files;
    private readonly object writing = new();
    /// <summary>
    /// Tells of the file as it was read at the start; later saves do not change it.
    /// </summary>
    private readonly bool isAltered;
    private Dictionary<string, Lazy<string>>? unwritten;

    public PreferencesStore()
    {
        if (PreferencesFile.Read(files, Preferences.FileName) is { } present)
            (Values, isAltered) = (present.Values, present.IsAltered);
        else
            GoBackTo(ReadBefore());
    }

    public Dictionary<string, Lazy<string>> Values { get; private set; } = [];

    public bool IsChanged { get; set; }

    public bool IsFailing { get; private set; }

    public PreferencesDamage? Damage { get; set; }

    public void GoBackUnless(Func<bool, bool> isReadable, Func<bool> isWorthIt)
    {
        if (isReadable(isAltered) || ReadBefore() is not { } before)
            return;

        var present = Values;
        // isWorthIt is given no values, so the save before has to stand in Values while it is
        // asked; on a no the present ones return.
        Values = before;
        if (isWorthIt())
            GoBackTo(before);
        else
            Values = present;
    }

    public void Save()
    {
        if (IsChanged)
            unwritten = new(Values);
        IsChanged = false;
        // This holds without a new change too, when a failed write has put its snapshot back.
        if (unwritten is not null)
            Task.Run(Write);
    }

    public void Write()
    {
        lock (writing)
        {
            // Two saves in a row start two tasks: the first to get here takes the newest snapshot,
            // the second may find null. A caller that needs the result waits at the lock for a
            // write under way, or does the work itself.
            if (Interlocked.Exchange(ref unwritten, null) is not { } values)
                return;
            try
            {
                // Lazy texts are made here, so that one that throws does not stop Encode. The
                // others are saved, yet the save is reported as failing.
                var failure = PutIntoWords(values);
                files.Save(Preferences.FileName, PreferencesFile.Encode(values));
                Report(failure);
            }
            catch (Exception failure)
            {
                // Unless there is something newer by now.
                Interlocked.CompareExchange(ref unwritten, values, null);
                Report(failure);
            }
        }
    }

    public void Dispose()
    {
        // The task that Save starts may not have begun, so Write is called here as well.
        Save();
        Write();
    }

    /// <summary>Null for one that can't be read, for whatever reason: it must not keep the game from starting.</summary>
    private Dictionary<string, Lazy<string>>? ReadBefore()
    {
        try
        {
            return PreferencesFile.Read(files, Before)?.Values;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private void GoBackTo(Dictionary<string, Lazy<string>>? before)
    {
        // The next saves would take the place of both files.
        var kept = PutAside(Preferences.FileName);
        // With the present file moved away, the next save has nothing to replace, so a readable
        // save before stays where it is.
        var keptBefore = before is null ? PutAside(Before) : null;
        kept ??= keptBefore;
        if (kept is null && before is null)
            return;

        (Values, IsChanged) = (before ?? [], before is not null);
        var (fault, start) = (kept is null ? "missing" : "damaged", IsChanged ? "go back to the save before" : "start empty");
        PlatformLog.Warning($"The preferences are {fault} and {start}. A damaged file is kept beside them.");
        if (kept is not null)
            Damage = new(kept, IsMadeUpFor: IsChanged);
        Save();
    }

    /// <summary>Returns where to, or null if there is no such file.</summary>
    private string? PutAside(string file)
    {
        if (!files.FileExists(file))
            return null;

        var aside = file + ".damaged";
        // MoveFile overwrites, so a free name is needed: preferences.json.damaged, then
        // preferences.json.damaged2, then preferences.json.damaged3.
        for (var i = 2; files.FileExists(aside) || files.FolderExists(aside); i++)
            aside = $"{file}.damaged{i}";
        files.MoveFile(file, aside);
        return files.FullPath(aside);
    }

    /// <summary>A value for which there are no words stays on the disk as it was, and keeps no other from getting there.</summary>
    private Exception? PutIntoWords(Dictionary<string, Lazy<string>> values)
    {
        Exception? lastFailure = null;
        foreach (var (key, value) in values.ToList())
        {
            try
            {
                _ = value.Value;
            }
            catch (Exception failure)
            {
                lastFailure = failure;
                // The new file is not written yet, so the last save can still be asked for the
                // key. A key it lacks is dropped from the snapshot, not from Values.
                if (PreferencesFile.Read(files, Preferences.FileName)?.Values.GetValueOrDefault(key) is { } former)
                    values[key] = former;
                else
                    values.Remove(key);
            }
        }

        return lastFailure;
    }

    private void Report(Exception? failure)
    {
        // Of failures in a row the first is logged; a success clears IsFailing, so that a later
        // one is logged again.
        if (failure is not null && !IsFailing)
            PlatformLog.Error($"The preferences could not be saved: {failure.Message}");
        IsFailing = failure is not null;
    }
}
