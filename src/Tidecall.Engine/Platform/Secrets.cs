/*
 * Encrypts texts with AES-GCM and keeps them in the preferences as Base64. Set and Get share one
 * layout, which is nonce, tag, ciphertext, and one key, which KeyHolder loads from its file or
 * makes at random. Set offers the key to the disk before it stores the text. A text that no longer
 * fits the key reads as null.
 */
using System.Security.Cryptography;
using System.Text;

namespace Tidecall.Engine;

/// <summary>Texts kept in the preferences encrypted, with a key file that only the user can read.</summary>
public static class Secrets
{
    public const string KeyFile = "secrets.key";

    /// <summary>
    /// In bytes. A text of 5 bytes gives a box of 12 + 16 + 5 = 33, which is 44 characters of
    /// Base64.
    /// </summary>
    private const int KeySize = 32, NonceSize = 12, TagSize = 16;

    /// <summary>Null when nothing is stored, or what is stored can no longer be opened.</summary>
    public static string? Get(string key)
    {
        if (!Preferences.HasKey(key))
            return null;
        try
        {
            var box = Convert.FromBase64String(Preferences.GetString(key));
            // A box of fewer than 28 bytes gets an empty text here and then fails in AsSpan with
            // an ArgumentException, which is caught below. A negative array size would throw an
            // OverflowException, which is not.
            var text = new byte[Math.Max(0, box.Length - NonceSize - TagSize)];
            using var cipher = new AesGcm(Key(), TagSize);
            cipher.Decrypt(box.AsSpan(0, NonceSize), box.AsSpan(NonceSize + TagSize), box.AsSpan(NonceSize, TagSize), text);
            return Encoding.UTF8.GetString(text);
        }
        catch (Exception failure) when (failure is FormatException or CryptographicException or ArgumentException or IOException)
        {
            PlatformLog.Warning($"The stored secret '{key}' cannot be read.");
            return null;
        }
    }

    /// <summary>Null deletes it. Saves the preferences.</summary>
    public static void Set(string key, string? value)
    {
        if (value is null)
        {
            Preferences.DeleteKey(key);
        }
        else
        {
            var text = Encoding.UTF8.GetBytes(value);
            // Random bytes fill the whole box, but only the first 12 remain, as the nonce; Encrypt
            // writes over the rest. GCM needs a new nonce for each text under the same key.
            var box = RandomNumberGenerator.GetBytes(NonceSize + TagSize + text.Length);
            using var cipher = new AesGcm(Key(), TagSize);
            cipher.Encrypt(box.AsSpan(0, NonceSize), text, box.AsSpan(NonceSize + TagSize), box.AsSpan(NonceSize, TagSize));
            // Comes before the text is stored, so that the key is tried first. A refused key is
            // only logged, and the text is stored all the same.
            Host.Current.Get<KeyHolder>().Save();
            Preferences.SetString(key, Convert.ToBase64String(box));
        }

        Preferences.Save();
    }

    private static byte[] Key() => Host.Current.Get<KeyHolder>().Key;

    /// <summary>A key that the disk refused is offered again with every later secret, and when the host ends.</summary>
    private sealed class KeyHolder : IDisposable
    {
        private readonly SafeFolder files = DataFolder.Files;
        private bool isSaved, isFailing;

        public KeyHolder()
        {
            // A file of another length counts as no key: the random one from the initializer
            // stays, and the next Save writes it.
            if (files.FileExists(KeyFile) && files.ReadBytes(KeyFile) is { Length: KeySize } stored)
                (Key, isSaved) = (stored, true);
        }

        public byte[] Key { get; } = RandomNumberGenerator.GetBytes(KeySize);

        public void Save()
        {
            if (isSaved)
                return;

            try
            {
                files.Save(KeyFile, Key);
                isSaved = true;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // isFailing is not reset, so a holder logs this once however often it tries.
                if (!isFailing)
                    PlatformLog.Error($"The key for secrets could not be saved: {failure.Message}");
                isFailing = true;
            }
        }

        public void Dispose() => Save();
    }
}
