namespace Tidecall.Game.App;

/// <summary>The names of the two transitions in which a still of the old screen dissolves off the new one.</summary>
public static class Transition
{
    public const string MainByTexture = nameof(MainByTexture);
    public const string OverlayByTexture = nameof(OverlayByTexture);
}
