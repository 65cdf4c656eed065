using System.Runtime.CompilerServices;

namespace Tidecall.Game;

/// <summary>A bool, int, float or text in the preferences. Every read goes to the store, and every write is saved at once.</summary>
public sealed class SavedProperty<T>(string name, T defaultValue)
{
    public string PropertyName { get; } = "_sv_pr_" + name;

    public T Value
    {
        get => Preferences.HasKey(PropertyName) ? Read() : defaultValue;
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

    // Volumes are read in every frame, so nothing is boxed here.
    private T Read()
    {
        if (typeof(T) == typeof(bool))
            return Unsafe.BitCast<bool, T>(Preferences.GetInt(PropertyName, Unsafe.BitCast<T, bool>(defaultValue) ? 1 : 0) > 0);
        if (typeof(T) == typeof(int))
            return Unsafe.BitCast<int, T>(Preferences.GetInt(PropertyName, Unsafe.BitCast<T, int>(defaultValue)));
        if (typeof(T) == typeof(float))
            return Unsafe.BitCast<float, T>(Preferences.GetFloat(PropertyName, Unsafe.BitCast<T, float>(defaultValue)));
        return (T)(object)Preferences.GetString(PropertyName);
    }
}
