namespace Tidecall.Game.Meta;

/// <summary>Small values by key, wherever they are kept. A getter yields its default for a key that is absent or unreadable.</summary>
public interface IClientDataStorage
{
    void SetBool(string key, bool value);

    void SetInt(string key, int value);

    void SetFloat(string key, float value);

    void SetString(string key, string value);

    void SetObject<T>(string key, T value);

    void Delete(string key);

    void Flush();

    bool HasKey(string key);

    bool GetBool(string key, bool defaultValue = false);

    int GetInt(string key, int defaultValue = 0);

    float GetFloat(string key, float defaultValue = 0);

    string GetString(string key, string defaultValue = "");

    T? GetObject<T>(string key, T? defaultValue = default);
}
