/*
 * Keeps client values in Preferences under their keys; booleans travel as integers and objects as
 * ClientValueJson text. Each setter, like Delete, goes through Change, which hands the write to
 * Preferences at once and leaves the Save to the next frame. Flush saves right away and calls off
 * a save that is still waiting.
 */
namespace Tidecall.Game.Meta;

/// <summary>Small values kept on this device. All writes of a frame are saved together in the next one.</summary>
public sealed class PreferencesClientDataStorage : IClientDataStorage
{
    private bool scheduledFlush;

    public void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    public void SetInt(string key, int value) => Change(() => Preferences.SetInt(key, value));

    public void SetFloat(string key, float value) => Change(() => Preferences.SetFloat(key, value));

    public void SetString(string key, string value) => Change(() => Preferences.SetString(key, value));

    public void SetObject<T>(string key, T value) => SetString(key, ClientValueJson.Write(value));

    public void Delete(string key) => Change(() => Preferences.DeleteKey(key));

    public void Flush()
    {
        scheduledFlush = false;
        Preferences.Save();
    }

    public bool HasKey(string key) => Preferences.HasKey(key);

    /// <summary>
    /// Only a stored 1 reads as true; another number, such as 2, reads as false.
    /// </summary>
    public bool GetBool(string key, bool defaultValue = false) => GetInt(key, defaultValue ? 1 : 0) == 1;

    public int GetInt(string key, int defaultValue = 0) => Preferences.GetInt(key, defaultValue);

    public float GetFloat(string key, float defaultValue = 0) => Preferences.GetFloat(key, defaultValue);

    public string GetString(string key, string defaultValue = "") => Preferences.GetString(key, defaultValue);

    public T? GetObject<T>(string key, T? defaultValue = default) => ClientValueJson.Read(GetString(key), defaultValue);

    private void Change(Action write)
    {
        write();
        if (!scheduledFlush)
            FlushNextFrame().Forget();
    }

    private async Task FlushNextFrame()
    {
        // Set before the wait, so that a second write in the same frame starts no second flush.
        scheduledFlush = true;
        await Wait.NextFrame();
        // A Flush during the wait has cleared the flag, and then this save is skipped.
        if (scheduledFlush)
            Flush();
    }
}
