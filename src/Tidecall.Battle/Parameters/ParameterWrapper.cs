namespace Tidecall.Battle;

/// <summary>Binds a field of an engine object to a parameter. An input's name may equally be a literal, such as 5.</summary>
public sealed record ParameterWrapper(string ParameterName, EngineField FieldInfo, object? DefaultValue = null)
{
    public void ReadValueToObject(ParameterSet set, object target)
    {
        var value = set.GetValue(ParameterName) is { IsNull: false } found ? found : ParameterValue.Of(DefaultValue);
        if (!FieldInfo.TrySetValue(target, value))
        {
            throw new InvalidCastException(
                $"{target.GetType().Name}.{FieldInfo.Key} needs a {FieldInfo.Type.Name}, "
                + $"but parameter '{ParameterName}' holds '{value.ToObject()}'.");
        }
    }

    public void WriteValueToSet(ParameterSet set, object target) => set.SetValue(ParameterName, FieldInfo.GetValue(target));
}
