namespace Tidecall.Engine;

/// <summary>A document, such as a JSON text, that travels as content.</summary>
public sealed class TextAsset : Asset
{
    public string Text { get; init; } = "";
}
