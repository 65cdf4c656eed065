namespace Tidecall.Core.Attic;

/// <summary>Tells authoring tools which class the value must be of. Changes nothing at run time.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ObjectPickerTypeAttribute(string className, string assemblyName) : Attribute
{
    public string ClassName { get; } = className;
    public string AssemblyName { get; } = assemblyName;
}

/// <summary>Tells authoring tools to show the value without letting it be changed. Changes nothing at run time.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ReadOnlyAttribute : Attribute;
