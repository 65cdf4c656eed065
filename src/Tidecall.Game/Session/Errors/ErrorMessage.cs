using Tidecall.Game.Config;

namespace Tidecall.Game.Session;

/// <summary>What the error panel shows. A key wins over the ready text beside it; without either, the title is the standard one.</summary>
public sealed record ErrorMessage(ErrorRuleEntry Rule)
{
    public string TitleKey { get; init; } = "";

    public string TitleText { get; init; } = "";

    public string MessageKey { get; init; } = "";

    public string MessageText { get; init; } = "";

    /// <summary>Shown under the message.</summary>
    public string ExtraText { get; init; } = "";

    /// <summary>Carried along, never shown.</summary>
    public string DebugText { get; init; } = "";

    /// <summary>Without one the panel has no button.</summary>
    public Action? OnErrorClosed { get; init; }

    /// <summary>Runs when the error is handled, before anything is shown.</summary>
    public Action? OnErrorShown { get; init; }
}
