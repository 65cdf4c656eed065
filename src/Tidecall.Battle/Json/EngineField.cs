/*
 * Reads and writes a property on an object whose type is known only at run time. For uses
 * reflection once to build a Typed for the owner and value types, and its two delegates do the
 * work from then on. Get and TrySet wrap the ParameterValue methods for callers that hold plain
 * objects.
 */
using System.Reflection;
using System.Text.Json;

namespace Tidecall.Battle;

/// <summary>A marked property of an engine class, with accessors that cost no reflection while a battle runs.</summary>
public abstract class EngineField(PropertyInfo property, string? key)
{
    public string Name => property.Name;
    public Type Type { get; } = property.PropertyType == typeof(ParameterValue) ? typeof(object) : property.PropertyType;
    public string Key { get; } = key ?? JsonNamingPolicy.CamelCase.ConvertName(property.Name);

    public object? Get(object target) => GetValue(target).ToObject();

    /// <summary>Assigns the value, converted if need be; null assigns the type's zero.</summary>
    public bool TrySet(object target, object? value) => TrySetValue(target, ParameterValue.Of(value));

    internal abstract ParameterValue GetValue(object target);

    /// <inheritdoc cref="TrySet"/>
    internal abstract bool TrySetValue(object target, ParameterValue value);

    /// <summary>
    /// Closed over the declaring class, so one accessor serves derived objects too. The property
    /// needs a getter and a setter; an init accessor serves as a setter here.
    /// </summary>
    internal static EngineField For(PropertyInfo property, string? key) => (EngineField)Activator.CreateInstance(
        typeof(Typed<,>).MakeGenericType(property.DeclaringType!, property.PropertyType), property, key)!;

    private sealed class Typed<TOwner, TValue>(PropertyInfo property, string? key) : EngineField(property, key)
    {
        private readonly Func<TOwner, TValue> get = property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue?> set = property.SetMethod!.CreateDelegate<Action<TOwner, TValue?>>();

        internal override ParameterValue GetValue(object target) => ParameterValue.Of(get((TOwner)target));

        internal override bool TrySetValue(object target, ParameterValue value)
        {
            // Tries the exact type, then null, then a conversion. Only a failed conversion returns
            // false, and the target is then untouched.
            if (!value.Is(out TValue? typed) && !value.IsNull && !Convert(value).Is(out typed))
                return false;

            set((TOwner)target, typed);
            return true;
        }

        /// <summary>
        /// An int or a member of another enum is carried over by its number; other values take the
        /// general conversion.
        /// </summary>
        private ParameterValue Convert(ParameterValue value) => typeof(TValue).IsEnum && value.ToObject() is (int or Enum) and var member
            ? ParameterValue.Of(Enum.ToObject(Type, member))
            : value.ChangeType(Type);
    }
}
