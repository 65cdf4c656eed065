using System.Reflection;
using System.Text.Json;

namespace Tidecall.Battle;

/// <summary>A marked property of an engine class, with accessors that cost no reflection while a battle runs.</summary>
public abstract class EngineField(PropertyInfo property, string? key)
{
    public string Name => property.Name;
    public Type Type { get; } = property.PropertyType;
    public string Key { get; } = key ?? JsonNamingPolicy.CamelCase.ConvertName(property.Name);

    public abstract object? Get(object target);

    /// <summary>Assigns the value, converted if need be; null assigns the type's zero.</summary>
    public abstract bool TrySet(object target, object? value);

    internal abstract ParameterValue GetValue(object target);

    /// <inheritdoc cref="TrySet"/>
    internal abstract bool TrySetValue(object target, ParameterValue value);

    internal static EngineField For(PropertyInfo property, string? key) => (EngineField)Activator.CreateInstance(
        typeof(Typed<,>).MakeGenericType(property.DeclaringType!, property.PropertyType), property, key)!;

    private sealed class Typed<TOwner, TValue>(PropertyInfo property, string? key) : EngineField(property, key)
    {
        private readonly Func<TOwner, TValue> get = property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue?> set = property.SetMethod!.CreateDelegate<Action<TOwner, TValue?>>();

        public override object? Get(object target) => get((TOwner)target);

        public override bool TrySet(object target, object? value)
        {
            if (value is TValue match)
                set((TOwner)target, match);
            else if (value is null)
                set((TOwner)target, default);
            else if (Convert(value) is TValue converted)
                set((TOwner)target, converted);
            else
                return false;
            return true;
        }

        internal override ParameterValue GetValue(object target) => ParameterValue.Of(get((TOwner)target));

        internal override bool TrySetValue(object target, ParameterValue value)
        {
            if (!value.TryGetNumber(out TValue number))
                return TrySet(target, value.ToObject());

            set((TOwner)target, number);
            return true;
        }

        private object? Convert(object value) =>
            Type.IsEnum && value is (int or Enum) ? Enum.ToObject(Type, value) : ValueConversion.TryChangeType(value, Type);
    }
}
