using System.Globalization;

namespace Tidecall.Battle;

/// <summary>A skill's sequence together with the values of one level or stage.</summary>
public sealed class SkillContainer : ActionSequenceData
{
    public SkillContainer()
    {
    }

    public SkillContainer(ActionSequenceData source) : base(source)
    {
    }

    public Dictionary<string, string> OverwrittenParameters { get; set; } = [];

    /// <summary>Seconds from this skill's use to the next attack; 0 leaves that to the entity's stat.</summary>
    public double AttackSpeed => Find(nameof(AttackSpeed)) is { } text ? double.Parse(text, CultureInfo.InvariantCulture) : 0;

    public int RequiredEnergyPoints => Find(nameof(RequiredEnergyPoints)) is { } text ? int.Parse(text, CultureInfo.InvariantCulture) : 0;

    public override void SetExposedParameters(ParameterSet parameters)
    {
        base.SetExposedParameters(parameters);
        parameters.SetTexts(OverwrittenParameters);
    }

    // Unlike in a running skill, overwritten values come last here.
    private string? Find(string key) =>
        ExposedParameters.GetValueOrDefault(key) ?? DefaultValues.GetValueOrDefault(key) ?? OverwrittenParameters.GetValueOrDefault(key);
}
