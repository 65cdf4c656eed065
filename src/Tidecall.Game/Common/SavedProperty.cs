namespace Tidecall.Game;

/// <summary>A bool, int, float or text in the preferences. Every read goes to the store, and every write is saved at once.</summary>
public sealed class SavedProperty<T>(string name, T defaultValue)
{
    public string PropertyName { get; } = "_sv_pr_" + name;

    public T Value
    {
        get => !Preferences.HasKey(PropertyName) ? defaultValue : (T)(defaultValue switch
        {
            bool flag => (object)(Preferences.GetInt(PropertyName, flag ? 1 : 0) > 0),
            int number => Preferences.GetInt(PropertyName, number),
            float number => Preferences.GetFloat(PropertyName, number),
            _ => Preferences.GetString(PropertyName),
        });
        set
        {
            if (value is bool flag)
                Preferences.SetBool(PropertyName, flag);
            else if (value is int whole)
                Preferences.SetInt(PropertyName, whole);
            else if (value is float number)
                Preferences.SetFloat(PropertyName, number);
            else if (value is null)
                Preferences.DeleteKey(PropertyName);
            else
                Preferences.SetString(PropertyName, $"{value}");
            Preferences.Save();
        }
    }

    public void Clear()
    {
        Preferences.DeleteKey(PropertyName);
        Preferences.Save();
    }
}
