/*
 * Resolves a value that is either stored or read by reflection. GetValue looks the property up
 * afresh on each call, so later changes to the object show. The closed types at the end give
 * authored data concrete classes.
 */
namespace Tidecall.Core.Attic;

/// <summary>An authored value that is either fixed or read from a named property of another object.</summary>
public abstract class DynamicField<T> : IData
{
    /// <summary>
    /// True by default, so a StaticValue is ignored until this is set to false.
    /// </summary>
    public bool HasDynamicValue { get; init; } = true;
    public object? CallingObject { get; init; }
    public string CallingProperty { get; init; } = "";
    public T? StaticValue { get; init; }

    public static explicit operator T?(DynamicField<T> field) => field.GetValue();

    public T? GetValue()
    {
        if (!HasDynamicValue)
            return StaticValue;
        if (CallingProperty.IsNullOrEmpty())
            return default;

        // A missing object or property and a failed cast all end as a logged error and the
        // default. Unboxing needs the exact type: a DynamicFloat pointed at an int property yields
        // 0.
        try
        {
            var property = CallingObject?.GetType().GetProperty(CallingProperty)
                ?? throw new MissingMemberException(CallingObject?.GetType().Name, CallingProperty);
            return (T?)property.GetValue(CallingObject);
        }
        catch (Exception failure)
        {
            PlatformLog.Error("[DynamicField] " + failure.Message);
            return default;
        }
    }
}

public sealed class DynamicBool : DynamicField<bool>;

public sealed class DynamicFloat : DynamicField<float>;

public sealed class DynamicInt : DynamicField<int>;

public sealed class DynamicString : DynamicField<string>;
