using System.Text.Json;

namespace Tidecall.Game.Config;

/// <summary>A value to be read: JSON, or a piece cut out of a list or map that was written as one text.</summary>
internal readonly struct Cell
{
    private readonly string? piece;

    public Cell(JsonElement json) => Json = json;

    public Cell(string piece) => this.piece = piece;

    public JsonElement Json { get; }

    public JsonValueKind Kind => Json.ValueKind;

    public string Text => piece ?? Kind switch
    {
        JsonValueKind.String => Json.GetString()!,
        JsonValueKind.Null => "",
        _ => Json.GetRawText(),
    };
}
