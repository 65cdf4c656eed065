namespace Tidecall.Game.Attic;

/// <summary>Settings for a tool that packs the pictures of rich text. The game does not read them.</summary>
public sealed class TextSpriteAtlasGenerator : Asset
{
    public List<SpriteDescription> Sprites { get; init; } = [];
    public Texture? ExportAtlas { get; init; }
    public (int Width, int Height) ExportAtlasSize { get; init; } = (256, 256);
    public int ExportAtlasItemsSpace { get; init; } = 2;
    public TextAsset? ExportDescription { get; init; }
    public Asset? ExportSpriteAsset { get; init; }
}

public sealed class SpriteDescription : IData
{
    public string Name { get; init; } = "";
    public Sprite? Sprite { get; init; }
    public Vector2 Pivot { get; init; } = new(0, 0.85f);
}
