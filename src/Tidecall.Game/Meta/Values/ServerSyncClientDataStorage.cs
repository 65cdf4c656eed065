/*
 * Holds one scope of client values as text in a dictionary, answers reads from that copy alone and
 * reports changes to the server. The typed setters turn their value into text and end in
 * SetString, which updates the copy and sends the request; the getters parse the text back. Init
 * has to run before stored values can be read, since until then the dictionary is empty. The two
 * sealed classes differ just in the scope that their requests carry.
 */
using System.Globalization;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>The client's copy of one scope of values kept on the server. Every change is sent at once, and no answer awaited.</summary>
public abstract class ServerSyncClientDataStorage(IConnectionManager connection, ClientValueScope scope) : IClientDataStorage
{
    private Dictionary<string, string> data = [];

    /// <summary>Replaces all values with those that the server holds.</summary>
    public void Init(Dictionary<string, string> values) => data = values;

    /// <summary>Of a key that is listed twice, the last value holds.</summary>
    public void Init(GetAllClientValuesReply reply)
    {
        data = [];
        foreach (var value in reply.Values)
            data[value.Key] = value.Value;
    }

    public void SetBool(string key, bool value) => SetString(key, value.ToString());

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public void SetObject<T>(string key, T value) => SetString(key, ClientValueJson.Write(value));

    public void SetString(string key, string value)
    {
        // The request is built before the copy changes: protobuf string fields throw on null, so a
        // null key or value leaves the dictionary as it was and nothing is sent.
        var request = new PutClientValueRequest { Key = key, Value = value, Scope = scope };
        data[key] = value;
        connection.SendRequest(request);
    }

    public void Delete(string key)
    {
        data.Remove(key);
        connection.SendRequest(new RemoveClientValueRequest { Key = key, Scope = scope });
    }

    public void Flush()
    {
    }

    public bool HasKey(string key) => data.ContainsKey(key);

    public bool GetBool(string key, bool defaultValue = false) => Parse(key, defaultValue);

    public int GetInt(string key, int defaultValue = 0) => Parse(key, defaultValue);

    public float GetFloat(string key, float defaultValue = 0) => Parse(key, defaultValue);

    public string GetString(string key, string defaultValue = "") => data.GetValueOrDefault(key, defaultValue);

    /// <summary>
    /// An absent key and broken JSON end alike, since Read answers both with the default.
    /// </summary>
    public T? GetObject<T>(string key, T? defaultValue = default) => ClientValueJson.Read(GetString(key), defaultValue);

    /// <summary>
    /// The invariant culture matches the setters, so 1.5 is stored as "1.5" whatever the device's
    /// language. Text of another type fails to parse: GetInt on "1.5" yields its default.
    /// </summary>
    private T Parse<T>(string key, T defaultValue) where T : struct, IParsable<T> =>
        T.TryParse(data.GetValueOrDefault(key), CultureInfo.InvariantCulture, out var value) ? value : defaultValue;
}

public sealed class ServerSyncCharacterClientDataStorage(IConnectionManager connection)
    : ServerSyncClientDataStorage(connection, ClientValueScope.Character);

public sealed class ServerSyncPlayerClientDataStorage(IConnectionManager connection)
    : ServerSyncClientDataStorage(connection, ClientValueScope.Player);
