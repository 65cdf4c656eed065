namespace Tidecall.Core;

// Authored data is what content sets, templates copy and content files store: every public `init` property of a
// component, an asset or an IData class.

/// <summary>Makes a property with an ordinary setter authored too, for values that content sets and the game changes later.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>A plain class that may stand in authored data. It needs a parameterless constructor and is copied with its owner.</summary>
public interface IData;

/// <summary>Authored data with limits, which are checked as soon as a content file has been read.</summary>
public interface IVerified
{
    /// <exception cref="InvalidDataException">It would harm the program; its whole file is refused.</exception>
    void Verify();
}

/// <summary>Authored data with an identity: copies of a template share it.</summary>
public abstract class Asset : IData
{
    [Authored]
    public string Name { get; set; } = "";

    public event Action<Asset>? Released;

    /// <summary>Called once when everything in the content file that holds this asset has been read.</summary>
    public virtual void OnLoaded()
    {
    }

    /// <summary>Says that nobody will use this asset again, so that whatever mirrors it (a texture on the graphics card) can go.</summary>
    public void Release()
    {
        Released?.Invoke(this);
        Released = null;
    }

    public override string ToString() => $"{Name} ({GetType().Name})";
}

/// <summary>Asks for a service: on a field or property for its value, on a method for its parameters.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method)]
public sealed class InjectAttribute : Attribute;
