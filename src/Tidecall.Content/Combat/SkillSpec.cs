using System.Globalization;
using Tidecall.Battle;

namespace Tidecall.Content.Combat;

/// <summary>A skill or a regular attack. Its script is given the seconds after which the first effect lands.</summary>
public sealed record SkillSpec(string Name, int Energy, decimal Multiplier, double Impact, string Text, Action<Script, double> Write)
{
    public const int MaxLevel = 5;

    public string Key { get; init; } = Keys.Of(Name);
    public decimal Bonus { get; init; }

    /// <summary>Also the bundle and name of its icon; regular attacks have none.</summary>
    public string Id => $"skill_{Key}";

    /// <summary>Bundle and name of its visual action.</summary>
    public string VisualAction => $"action_{Key}";

    public bool IsRegularAttack => Energy == 0;

    /// <summary>A plain blow, or another script, as the regular attack of one figure.</summary>
    public static SkillSpec RegularAttack(string figureKey, double impact, Action<Script, double>? write = null, decimal multiplier = 1) =>
        new("Attack", 0, multiplier, impact, "", write ?? ((script, time) => script.Show(time).Blow())) { Key = $"attack_{figureKey}" };

    /// <summary>The values of "Multiplier" and "Bonus" at a skill level.</summary>
    public Dictionary<string, string> ParametersAt(int level)
    {
        var growth = Multiplier < 0.7m ? 0.08m : 0.12m;
        return new() { [Script.Multiplier] = Number(Multiplier * (1 + growth * (level - 1))), [Script.Bonus] = Number(Bonus) };
    }

    public ActionSequenceData Compile()
    {
        var script = new Script(VisualAction);
        Write(script, Impact);
        var data = script.Compile();
        data.ExposedParameters = ParametersAt(1);
        if (!IsRegularAttack)
            data.ExposedParameters[nameof(SkillContainer.RequiredEnergyPoints)] = Number(Energy);
        return data;
    }

    private static string Number(decimal value) => value.ToString("0.####", CultureInfo.InvariantCulture);
}

internal static class Keys
{
    public static string Of(string name) => name.ToLowerInvariant().Replace(' ', '_');
}
