using System.Globalization;

namespace Tidecall.Engine;

/// <summary>
/// Small values by key, kept in one file. Changes reach the disk at <see cref="Save"/> and when the host ends. The file that is there
/// serves, wherever it comes from; one that can't be read gives way to the save before.
/// </summary>
public static class Preferences
{
    public const string FileName = "preferences.json";

    /// <summary>The last save has failed.</summary>
    public static bool IsFailing => Current.IsFailing;

    /// <summary>What the player should hear of; null when nothing was damaged, or once he has been told.</summary>
    public static PreferencesDamage? Damage
    {
        get => Current.Damage;
        set => Current.Damage = value;
    }

    private static PreferencesStore Current => Host.Current.Get<PreferencesStore>();

    public static bool HasKey(string key) => Current.Values.ContainsKey(key);

    public static string GetString(string key, string fallback = "") => Current.Values.GetValueOrDefault(key)?.Value ?? fallback;

    public static int GetInt(string key, int fallback = 0) => Parse(key, fallback);

    public static float GetFloat(string key, float fallback = 0) => Parse(key, fallback);

    public static bool GetBool(string key, bool fallback = false) => GetInt(key, fallback ? 1 : 0) != 0;

    public static void SetString(string key, string value)
    {
        Current.IsChanged |= !Current.Values.TryGetValue(key, out var old) || old.Value != value;
        Current.Values[key] = new(value);
    }

    /// <summary>For a long text. The thread that saves it makes it, unless it is asked for before.</summary>
    public static void SetString(string key, Lazy<string> value)
    {
        Current.IsChanged = true;
        Current.Values[key] = value;
    }

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    public static void DeleteKey(string key) => Current.IsChanged |= Current.Values.Remove(key);

    public static void DeleteAll()
    {
        Current.Values.Clear();
        Current.IsChanged = true;
    }

    /// <summary>
    /// Another thread writes what is there now. A failure is logged once; the values stay in memory and the next save tries again.
    /// </summary>
    public static void Save() => Current.Save();

    /// <summary>Waits until the last save is on the disk, or has failed.</summary>
    public static void Flush() => Current.Write();

    /// <summary>
    /// Goes back to the save before if the program can't read the present one. It has to ask before it changes anything, since a new save
    /// takes the place of the save before.
    /// </summary>
    /// <param name="isReadable">Is told whether the file was altered since it was written: damaged, or edited.</param>
    /// <param name="isWorthIt">Asked of the save before.</param>
    public static void GoBackUnless(Func<bool, bool> isReadable, Func<bool> isWorthIt) => Current.GoBackUnless(isReadable, isWorthIt);

    private static T Parse<T>(string key, T fallback) where T : IParsable<T> =>
        T.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;
}

/// <param name="KeptIn">The file in which the damaged text was kept.</param>
/// <param name="IsMadeUpFor">The save before has taken its place. Else what can't be read begins anew.</param>
public sealed record PreferencesDamage(string KeptIn, bool IsMadeUpFor);
