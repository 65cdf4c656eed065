namespace Tidecall.Battle;

/// <summary>Puts a property into engine JSON, under the given key or else its own name with a small first letter.</summary>
[AttributeUsage(AttributeTargets.Property)]
public abstract class RPGEngineFieldAttribute(string? key) : Attribute
{
    public string? Key => key;
}

/// <summary>A plain member: its JSON value is the property's value.</summary>
public sealed class ExposedObjectAttribute(string? key = null) : RPGEngineFieldAttribute(key);

/// <summary>Its JSON value names the parameter to read before every run, or is a literal.</summary>
public sealed class InputValueAttribute(string? key = null) : RPGEngineFieldAttribute(key);

/// <summary>Its JSON value names the parameter to write when the action has finished.</summary>
public sealed class OutputValueAttribute(string? key = null) : RPGEngineFieldAttribute(key);

/// <summary>The base of a family of classes, of which JSON picks one by its "type".</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface, Inherited = false)]
public sealed class RPGEngineObjectAttribute : Attribute;
