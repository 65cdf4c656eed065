namespace Tidecall.Game.UI;

/// <summary>The name of a page, popup or overlay in authored data.</summary>
public sealed class SmItemReference : IData
{
    public string Name { get; init; } = "";
}
