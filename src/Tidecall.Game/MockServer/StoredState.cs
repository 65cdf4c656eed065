using System.Text.Json;
using Google.Protobuf;

namespace Tidecall.Game.MockServer;

internal static class StoredState
{
    /// <summary>Null when nothing usable is stored. Unreadable text is set aside, since it may be all of a player's progress.</summary>
    public static T? Read<T>(string key, Func<string, T?> parse) where T : class
    {
        var text = Preferences.GetString(key);
        if (text.Length == 0)
            return null;

        try
        {
            return parse(text);
        }
        catch (Exception failure) when (failure is JsonException or InvalidProtocolBufferException)
        {
            var asideKey = $"{key}_Unreadable";
            Preferences.SetString(asideKey, text);
            Preferences.DeleteKey(key);
            PlatformLog.Error($"The mock server cannot read {key} and starts afresh; the text is kept as {asideKey}. {failure.Message}");
            return null;
        }
    }
}
