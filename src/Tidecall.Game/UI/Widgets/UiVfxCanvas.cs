namespace Tidecall.Game.UI;

/// <summary>Marks the layer above the screens on which click effects are drawn.</summary>
public sealed class UiVfxCanvas : Component;
