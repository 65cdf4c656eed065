namespace Tidecall.Game.Navigation;

/// <summary>
/// A name that says what it names, so that a popup cannot be asked for as a state. With a type argument it also says what its
/// screen is opened with. A plain text converts to each kind.
/// </summary>
public abstract class SMItemName(string name)
{
    public string Name => name;

    public static implicit operator string(SMItemName item) => item.Name;

    public static bool operator ==(SMItemName? one, SMItemName? other) => one?.Name == other?.Name;

    public static bool operator !=(SMItemName? one, SMItemName? other) => !(one == other);

    public sealed override bool Equals(object? other) => other is SMItemName item && item == this;

    public sealed override int GetHashCode() => Name.GetHashCode(StringComparison.Ordinal);

    public sealed override string ToString() => Name;
}

/// <summary>The argument of a screen that takes none.</summary>
public abstract class NoArgument
{
    private NoArgument()
    {
    }
}

public class SMScreenItemName(string name) : SMItemName(name)
{
    public static implicit operator SMScreenItemName(string name) => new(name);
}

public sealed class SMScreenItemName<TArgument>(string name) : SMScreenItemName(name)
{
    public static implicit operator SMScreenItemName<TArgument>(string name) => new(name);
}

public class SMPopupItemName(string name) : SMItemName(name)
{
    public static implicit operator SMPopupItemName(string name) => new(name);
}

public sealed class SMPopupItemName<TArgument>(string name) : SMPopupItemName(name)
{
    public static implicit operator SMPopupItemName<TArgument>(string name) => new(name);
}

public class SMOverlayItemName(string name) : SMItemName(name)
{
    public static implicit operator SMOverlayItemName(string name) => new(name);
}

public sealed class SMOverlayItemName<TArgument>(string name) : SMOverlayItemName(name)
{
    public static implicit operator SMOverlayItemName<TArgument>(string name) => new(name);
}

public sealed class SMContextItemName(string name) : SMItemName(name)
{
    public static implicit operator SMContextItemName(string name) => new(name);
}
