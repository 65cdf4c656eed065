namespace Tidecall.Game.UI;

/// <summary>One button of a choice popup. The value is the caller's own.</summary>
public sealed record ChoiceDescription(string Label, object? Value = null);
