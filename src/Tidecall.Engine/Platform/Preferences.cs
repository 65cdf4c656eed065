using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Tidecall.Engine;

/// <summary>Small values by key, kept in one file. Changes reach the disk at <see cref="Save"/> and when the host ends.</summary>
public static class Preferences
{
    public const string FileName = "preferences.json";

    /// <summary>The last save has failed.</summary>
    public static bool IsFailing => Current.IsFailing;

    private static Store Current => Host.Current.Get<Store>();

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

    private static T Parse<T>(string key, T fallback) where T : IParsable<T> =>
        T.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    private sealed class Store : IDisposable
    {
        private readonly SafeFolder files = DataFolder.Files;
        private readonly object writing = new();
        private KeyValuePair<string, Lazy<string>>[]? unwritten;

        public Store()
        {
            if (TryRead(FileName))
                return;

            // The next save would put it in the place of the save before.
            var isDamaged = files.FileExists(FileName);
            if (isDamaged)
                files.MoveFile(FileName, FileName + ".damaged");
            IsChanged = TryRead(SafeFolder.PreviousOf(FileName));
            if (!isDamaged && !IsChanged)
                return;

            var (fault, start) = (isDamaged ? "damaged" : "missing", IsChanged ? "go back to the save before" : "start empty");
            PlatformLog.Warning($"The preferences are {fault} and {start}. A damaged file is kept beside them.");
            Save();
        }

        public Dictionary<string, Lazy<string>> Values { get; private set; } = [];

        public bool IsChanged { get; set; }

        public bool IsFailing { get; private set; }

        public void Save()
        {
            if (IsChanged)
                unwritten = [.. Values];
            IsChanged = false;
            if (unwritten is not null)
                Task.Run(Write);
        }

        public void Write()
        {
            lock (writing)
            {
                if (Interlocked.Exchange(ref unwritten, null) is not { } values)
                    return;
                try
                {
                    files.Save(FileName, Encode(values));
                    IsFailing = false;
                }
                catch (Exception failure)
                {
                    // Unless there is something newer by now.
                    Interlocked.CompareExchange(ref unwritten, values, null);
                    if (!IsFailing)
                        PlatformLog.Error($"The preferences could not be saved: {failure.Message}");
                    IsFailing = true;
                }
            }
        }

        public void Dispose()
        {
            Save();
            Write();
        }

        private bool TryRead(string file)
        {
            if (!files.FileExists(file))
                return false;
            try
            {
                using var document = JsonDocument.Parse(files.ReadBytes(file));
                Values = document.RootElement.EnumerateObject()
                    .ToDictionary(entry => entry.Name, entry => new Lazy<string>(entry.Value.ToString()));
                return true;
            }
            catch (Exception failure) when (failure is JsonException or InvalidOperationException or ArgumentException)
            {
                return false;
            }
        }

        private static byte[] Encode(KeyValuePair<string, Lazy<string>>[] values)
        {
            var stream = new MemoryStream();
            var options = new JsonWriterOptions { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
            using (var writer = new Utf8JsonWriter(stream, options))
            {
                writer.WriteStartObject();
                foreach (var (key, value) in values)
                {
                    writer.WritePropertyName(key);
                    WriteText(writer, value.Value);
                }

                writer.WriteEndObject();
            }

            return stream.ToArray();
        }

        /// <summary>Bit by bit: the writer takes six times a text's length from a pool, where each thread keeps what it has taken.</summary>
        private static void WriteText(Utf8JsonWriter writer, ReadOnlySpan<char> text)
        {
            const int Bit = 4096;
            for (; text.Length > Bit; text = text[Bit..])
                writer.WriteStringValueSegment(text[..Bit], isFinalSegment: false);
            writer.WriteStringValueSegment(text, isFinalSegment: true);
        }
    }
}
