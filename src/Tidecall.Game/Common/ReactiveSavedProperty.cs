namespace Tidecall.Game;

/// <summary>A <see cref="SavedProperty{T}"/> that tells its subscribers of every write, also of one that changes nothing.</summary>
public sealed class ReactiveSavedProperty<T>(string name, T defaultValue)
{
    private readonly SavedProperty<T> content = new(name, defaultValue);
    private Action<T>? subscribers;

    public T Value
    {
        get => content.Value;
        set
        {
            content.Value = value;
            subscribers?.Invoke(Value);
        }
    }

    public void Subscribe(Action<T>? callback, bool instantCallback = false)
    {
        subscribers += callback;
        if (instantCallback)
            callback?.Invoke(Value);
    }

    public void Unsubscribe(Action<T>? callback) => subscribers -= callback;
}
