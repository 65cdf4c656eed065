using System.Globalization;
using System.Security.Cryptography;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Tidecall.Engine;

/// <summary>
/// Small values by key, kept in one file. Changes reach the disk at <see cref="Save"/> and when the host ends. A file that isn't as it
/// was written gives way to the save before.
/// </summary>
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

    /// <summary>
    /// Goes back to the save before if the program can read that one and not the present one: earlier versions wrote no checksum, and
    /// later ones may write what this one can't read. It has to ask before it changes anything, since a new save takes the place of the
    /// save before.
    /// </summary>
    public static void GoBackUnless(Func<bool> isReadable) => Current.GoBackUnless(isReadable);

    private static T Parse<T>(string key, T fallback) where T : IParsable<T> =>
        T.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    private sealed class Store : IDisposable
    {
        private const string Checksum = "checksum";

        private readonly SafeFolder files = DataFolder.Files;
        private readonly object writing = new();
        private SavedValues saved;
        private Dictionary<string, Lazy<string>>? unwritten;

        public Store()
        {
            var present = Read(FileName);
            saved = present ?? new([], IsWhole: false);
            if (saved.IsWhole)
                return;

            // An earlier version writes no checksum, or leaves that of an older save. Such a file is believed unless there is better.
            var before = Read(SafeFolder.PreviousOf(FileName));
            if (present is null || before is { IsWhole: true })
                GoBackTo(before);
        }

        public Dictionary<string, Lazy<string>> Values => saved.Values;

        public bool IsChanged { get; set; }

        public bool IsFailing { get; private set; }

        public void GoBackUnless(Func<bool> isReadable)
        {
            if (isReadable() || Read(SafeFolder.PreviousOf(FileName)) is not { } before)
                return;

            var present = saved;
            saved = before;
            if (isReadable())
                GoBackTo(before);
            else
                saved = present;
        }

        public void Save()
        {
            if (IsChanged)
                unwritten = new(Values);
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
                    var failure = PutIntoWords(values);
                    files.Save(FileName, Encode(values));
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
            Save();
            Write();
        }

        private void GoBackTo(SavedValues? before)
        {
            var isDamaged = files.FileExists(FileName);
            if (!isDamaged && before is null)
                return;

            // The next save would put it in the place of the save before.
            var aside = FileName + ".damaged";
            while (files.FolderExists(aside))
                aside += "_";
            if (isDamaged)
                files.MoveFile(FileName, aside);

            (saved, IsChanged) = (before ?? saved, before is not null);
            var (fault, start) = (isDamaged ? "damaged" : "missing", IsChanged ? "go back to the save before" : "start empty");
            PlatformLog.Warning($"The preferences are {fault} and {start}. A damaged file is kept beside them.");
            Save();
        }

        /// <summary>Null for a file that is missing or no JSON.</summary>
        private SavedValues? Read(string file)
        {
            if (!files.FileExists(file))
                return null;
            try
            {
                var text = files.ReadBytes(file);
                using var document = JsonDocument.Parse(text);
                var values = document.RootElement.EnumerateObject()
                    .ToDictionary(entry => entry.Name, entry => new Lazy<string>(entry.Value.ToString()));
                return new(values, IsWhole: values.Remove(Checksum, out var checksum) && checksum.Value == ChecksumOf(text));
            }
            catch (Exception failure) when (failure is JsonException or InvalidOperationException or ArgumentException)
            {
                return null;
            }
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
                    if (Read(FileName)?.Values.GetValueOrDefault(key) is { } former)
                        values[key] = former;
                    else
                        values.Remove(key);
                }
            }

            return lastFailure;
        }

        private void Report(Exception? failure)
        {
            if (failure is not null && !IsFailing)
                PlatformLog.Error($"The preferences could not be saved: {failure.Message}");
            IsFailing = failure is not null;
        }

        private static byte[] Encode(Dictionary<string, Lazy<string>> values)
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

                writer.WritePropertyName(Checksum);
                writer.Flush();
                writer.WriteStringValue(ChecksumOf(stream.GetBuffer().AsSpan(0, (int)stream.Length)));
                writer.WriteEndObject();
            }

            return stream.ToArray();
        }

        /// <summary>Of all that stands before it.</summary>
        private static string ChecksumOf(ReadOnlySpan<byte> text) =>
            Convert.ToHexStringLower(SHA256.HashData(text[..text.LastIndexOf("\"checksum\""u8)]), 0, 8);

        /// <summary>Bit by bit: the writer takes six times a text's length from a pool, where each thread keeps what it has taken.</summary>
        private static void WriteText(Utf8JsonWriter writer, ReadOnlySpan<char> text)
        {
            const int Bit = 4096;
            for (; text.Length > Bit; text = text[Bit..])
                writer.WriteStringValueSegment(text[..Bit], isFinalSegment: false);
            writer.WriteStringValueSegment(text, isFinalSegment: true);
        }

        /// <param name="IsWhole">Whether the file is as it was written.</param>
        private sealed record SavedValues(Dictionary<string, Lazy<string>> Values, bool IsWhole);
    }
}
