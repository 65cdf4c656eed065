namespace Tidecall.Game.Localization;

/// <summary>A key and its parameters, as authored data holds them.</summary>
public abstract class LocalizationTextData<T> : IData
{
    public string KeyName { get; init; } = "";

    public List<T> Parameters { get; init; } = [];
}

public sealed class LocalizationTextData : LocalizationTextData<LocalizationTextDataParameter>;

/// <summary>A key whose parameters may be translated texts themselves.</summary>
public sealed class LocalizationTextDataComplex : LocalizationTextData<LocalizationTextDataParameterComplex>;

public class LocalizationTextDataParameter : IData
{
    public string Name { get; init; } = "";

    public string Value { get; init; } = "";
}

public sealed class LocalizationTextDataParameterComplex : LocalizationTextDataParameter
{
    /// <summary>When there is one, its translation takes the place of the value.</summary>
    public LocalizationTextData? ComplexValue { get; init; }
}
