using System.Globalization;
using System.Text.Json;

namespace Tidecall.Engine;

/// <summary>Small values by key, kept in one file. Changes reach the disk at <see cref="Save"/> and when the host ends.</summary>
public static class Preferences
{
    public const string FileName = "preferences.json";

    /// <summary>The disk refused the last save.</summary>
    public static bool IsFailing => Current.IsFailing;

    private static Store Current => Host.Current.Get<Store>();

    public static bool HasKey(string key) => Current.Values.ContainsKey(key);

    public static string GetString(string key, string fallback = "") => Current.Values.TryGetValue(key, out var text) ? text : fallback;

    public static int GetInt(string key, int fallback = 0) => Parse(key, fallback);

    public static float GetFloat(string key, float fallback = 0) => Parse(key, fallback);

    public static bool GetBool(string key, bool fallback = false) => GetInt(key, fallback ? 1 : 0) != 0;

    public static void SetString(string key, string value)
    {
        Current.IsChanged |= !Current.Values.TryGetValue(key, out var old) || old != value;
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

    /// <summary>A disk that refuses is logged once; the values stay in memory and the next save tries again.</summary>
    public static void Save() => Current.Save();

    private static T Parse<T>(string key, T fallback) where T : IParsable<T> =>
        T.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    private sealed class Store : IDisposable
    {
        private readonly SafeFolder files = DataFolder.Files;

        public Store()
        {
            try
            {
                if (!files.FileExists(FileName))
                    return;
                using var document = JsonDocument.Parse(files.ReadBytes(FileName));
                Values = document.RootElement.EnumerateObject().ToDictionary(entry => entry.Name, entry => entry.Value.ToString());
            }
            catch (Exception failure) when (failure is JsonException or InvalidOperationException or ArgumentException)
            {
                PlatformLog.Warning($"The preferences are damaged and start empty; the old file is kept beside them. {failure.Message}");
                files.MoveFile(FileName, FileName + ".damaged");
            }
        }

        public Dictionary<string, string> Values { get; } = [];

        public bool IsChanged { get; set; }

        public bool IsFailing { get; private set; }

        public void Save()
        {
            if (!IsChanged)
                return;
            try
            {
                files.WriteBytes(FileName, Encode());
                IsChanged = IsFailing = false;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                if (!IsFailing)
                    PlatformLog.Error($"The preferences could not be saved: {failure.Message}");
                IsFailing = true;
            }
        }

        public void Dispose() => Save();

        private byte[] Encode()
        {
            var stream = new MemoryStream();
            using (var writer = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true }))
            {
                writer.WriteStartObject();
                foreach (var (key, value) in Values)
                    writer.WriteString(key, value);
                writer.WriteEndObject();
            }

            return stream.ToArray();
        }
    }
}
