using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

/// <summary>Names a mechanic of <see cref="MechanicsAvailabilityService"/> in authored data.</summary>
public sealed class GameMechanicsReference : IData
{
    public string Field { get; init; } = "";
}

/// <summary>Names an unlock condition of the settings in authored data.</summary>
public sealed class AvailabilityConditionReference : IData
{
    public string Field { get; init; } = "";

    public AvailabilityConditionEntry? Find(Model model) =>
        typeof(Settings).GetProperty(Field)?.GetValue(model.Settings) as AvailabilityConditionEntry;
}
