namespace Tidecall.Engine;

public enum PassFormat
{
    /// <summary>As the camera's own picture.</summary>
    Color,

    /// <summary>Floating-point colour without alpha.</summary>
    FloatColor,

    /// <summary>One channel of 16 bits.</summary>
    Half,

    /// <summary>One floating-point channel of 32 bits.</summary>
    Float,
}

public readonly record struct PassTexture(int Width, int Height, PassFormat Format = PassFormat.Color, int MipCount = 1);

/// <summary>What a <see cref="RenderFeature"/> can do to one camera's frame. Textures go by numbers that the feature chooses.</summary>
public interface IRenderPasses
{
    /// <summary>The number of the camera's own picture. It may be source and target of the same copy.</summary>
    const int CameraColor = -1;

    int Width { get; }

    int Height { get; }

    /// <summary>Makes the number stand for a texture of this kind until the camera's frame ends.</summary>
    void RequestTexture(int id, PassTexture description);

    /// <summary>Copies one texture over another, plainly or through a pass of one of the <see cref="PassShaders"/>.</summary>
    void Blit(int source, int target, Material? material = null, int pass = 0);

    void GenerateMips(int id);

    /// <summary>Lets every later pass of the frame read the texture under this name.</summary>
    void SetGlobalTexture(string name, int id);

    /// <summary>Clears the target and draws the camera's models of these layers and queues into it, all with one material.</summary>
    void DrawModels(int target, int layers, int lastQueue, Material material);
}
