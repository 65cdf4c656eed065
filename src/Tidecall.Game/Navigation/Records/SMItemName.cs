namespace Tidecall.Game.Navigation;

/// <summary>A name that says what it names, so that a popup cannot be asked for as a state. A plain text converts to each kind.</summary>
public abstract record SMItemName(string Name)
{
    public static implicit operator string(SMItemName item) => item.Name;

    public sealed override string ToString() => Name;
}

public sealed record SMScreenItemName(string Name) : SMItemName(Name)
{
    public static implicit operator SMScreenItemName(string name) => new(name);
}

public sealed record SMPopupItemName(string Name) : SMItemName(Name)
{
    public static implicit operator SMPopupItemName(string name) => new(name);
}

public sealed record SMOverlayItemName(string Name) : SMItemName(Name)
{
    public static implicit operator SMOverlayItemName(string name) => new(name);
}

public sealed record SMContextItemName(string Name) : SMItemName(Name)
{
    public static implicit operator SMContextItemName(string name) => new(name);
}
