using Tidecall.Game.UI;

namespace Tidecall.Game.Tutorial;

/// <summary>Names an element of the <see cref="UiElementsRegistry"/> in authored data.</summary>
public sealed class UiElementReference : IData
{
    public string Id { get; init; } = "";
}

/// <summary>Names a counter of <see cref="Meta.CharacterStats"/> in authored data.</summary>
public sealed class CharacterStatsReference : IData
{
    public string Field { get; init; } = "";
}

/// <summary>Names a number of the <see cref="Meta.CharacterStateStatsTracker"/> in authored data.</summary>
public sealed class CharacterStateStatsReference : IData
{
    public string Property { get; init; } = "";
}
