namespace Tidecall.Game.Config;

public sealed record ParseResult(IReadOnlyList<ErrorData> Errors)
{
    public string ErrorsSummary => string.Concat(Errors.Select(error => $"{error}\n"));
}

/// <summary>One problem in a document. The entity is the record or nested object concerned, if any.</summary>
public sealed record ErrorData(object? Entity, Exception? Exception, string Message, bool Critical, ModelParserLoggingSettings Setting)
{
    public override string ToString()
    {
        var entity = $"{Setting.WrapClassName(Entity?.GetType().Name ?? "root")}:{Setting.WrapEntityId(IdOf(Entity))}";
        return $"Error parsing model entity {entity}: {Message}, {(Setting.ShortException ? Exception?.Message : Exception?.ToString())}";
    }

    internal static string IdOf(object? entity) => (entity as IIdentifiable)?.Id ?? entity?.GetType().Name ?? "";
}
