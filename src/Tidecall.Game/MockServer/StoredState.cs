using System.Text.Json;

namespace Tidecall.Game.MockServer;

internal static class StoredState
{
    /// <summary>Null when nothing usable is stored. Unreadable text is set aside, since it may be all of a player's progress.</summary>
    public static T? Read<T>(string key, Func<string, T?> parse) where T : class
    {
        try
        {
            return Parse(key, parse);
        }
        catch (JsonException failure)
        {
            var asideKey = $"{key}_Unreadable";
            Preferences.SetString(asideKey, Preferences.GetString(key));
            Preferences.DeleteKey(key);
            Preferences.Damage = new(DataFolder.Files.FullPath(Preferences.FileName), IsMadeUpFor: false);
            PlatformLog.Error($"The mock server cannot read {key} and starts afresh; the text is kept as {asideKey}. {failure.Message}");
            return null;
        }
    }

    /// <summary>Null when nothing is stored.</summary>
    /// <exception cref="JsonException">What is stored can't be read.</exception>
    public static T? Parse<T>(string key, Func<string, T?> parse) where T : class =>
        Preferences.GetString(key) is { Length: > 0 } text ? parse(text) : null;
}
