namespace Tidecall.Engine;

/// <summary>A texture that a camera draws into. Its colours are multiplied by their alpha.</summary>
public sealed class RenderTexture : Texture;
