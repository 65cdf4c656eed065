namespace Tidecall.Game.Navigation;

public enum TransitionType
{
    None,

    /// <summary>Whatever the record of the item that comes to the front says.</summary>
    Default,
    Custom,
    Fade,
    FadeFromRight,
    FadeFromLeft,
    FadeFromTop,
    FadeFromBottom,
    SlideFromRight,
    SlideFromLeft,
    SlideFromTop,
    SlideFromBottom,
    FadeZoom,
    InverseFadeZoom,

    /// <summary>The states "Entry" and "Exit" of the element's animator.</summary>
    Animator,
}

/// <summary>
/// The transition of a request: pass a <see cref="TransitionType"/> or the name of a custom one. Left out it is Default;
/// a custom one without a name is None.
/// </summary>
public readonly struct TransitionChoice
{
    private readonly TransitionType? type;

    public TransitionChoice(TransitionType type, string? customName)
    {
        CustomName = type == TransitionType.Custom && customName.NotNullOrEmpty() ? customName : null;
        this.type = type == TransitionType.Custom && CustomName is null ? TransitionType.None : type;
    }

    public TransitionType Type => type ?? TransitionType.Default;

    public string? CustomName { get; }

    public static implicit operator TransitionChoice(TransitionType type) => new(type, null);

    public static implicit operator TransitionChoice(string? customName) => new(TransitionType.Custom, customName);
}

/// <summary>The names of the game's custom transitions.</summary>
public static class Transition
{
    /// <summary>Pages slide and popups spring open: what nearly every record names as its default.</summary>
    public const string Standard = "Standard";

    public const string RightToLeftSlide = "RightToLeftSlide";
    public const string LeftToRightSlide = "LeftToRightSlide";

    /// <summary>A picture of the old screen fades away under the menus.</summary>
    public const string MainByTexture = "MainByTexture";

    /// <summary>A picture of the old screen fades away over everything.</summary>
    public const string OverlayByTexture = "OverlayByTexture";
}
