namespace Tidecall.Game.Config;

/// <summary>Who hears of parse errors, and how the names in their texts are decorated.</summary>
public sealed class ModelParserLoggingSettings
{
    public Action<ErrorData>? OnError { get; init; }

    /// <summary>Only a failure's message, without its stack trace.</summary>
    public bool ShortException { get; init; } = true;

    public Func<string, string> WrapClassName { get; init; } = Unchanged;
    public Func<string, string> WrapEntityId { get; init; } = Unchanged;
    public Func<string, string> WrapMemberName { get; init; } = Unchanged;
    public Func<string, string> WrapTableName { get; init; } = Unchanged;
    public Func<string, string> WrapValue { get; init; } = Unchanged;

    private static string Unchanged(string text) => text;
}
