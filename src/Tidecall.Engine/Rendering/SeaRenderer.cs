namespace Tidecall.Engine;

/// <summary>An endless sea at height 0, coloured by its first material.</summary>
public sealed class SeaRenderer : Renderer
{
    public SeaRenderer() => SharedMaterials = [new Material { Shader = Shaders.Sea }];

    public override void Draw(WorldDrawList list) => list.Sea = SharedMaterials[0];
}
