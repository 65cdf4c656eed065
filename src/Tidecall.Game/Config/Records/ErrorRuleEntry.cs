namespace Tidecall.Game.Config;

/// <summary>How the game reacts to one error.</summary>
public sealed class ErrorRuleEntry : BaseModelItem
{
    /// <summary>The full name of the enumeration of errors.</summary>
    public string Type { get; init; } = "";

    /// <summary>One of its values, or "default" for all that have no rule.</summary>
    public string Value { get; init; } = "";

    public bool NeedRestart { get; init; }
    public bool NeedLogout { get; init; }
    public bool Visible { get; init; }
    public LogLevel Severity { get; init; }

    [TextKey]
    public string Title { get; init; } = "";

    [TextKey]
    public string Message { get; init; } = "";

    public bool ExtraInfoVisible { get; init; }
}
