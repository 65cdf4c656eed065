namespace Tidecall.Game.UI;

/// <summary>Shows whether the button on its object is pressed or inactive.</summary>
public sealed class ButtonLook : Component
{
    private const float PressTime = 0.06f, ReleaseTime = 0.16f, InactiveIconAlpha = 0.75f;

    private PressReleaseButton? button;
    private (bool Pressed, bool Inactive)? shown;
    private Tween? motion;
    private float depth;
    private Vector2 rest;

    public Image? Face { get; init; }

    [Authored]
    public ButtonSkin? Skin { get; set { field = value; shown = null; } }

    /// <summary>Without one, the button keeps its skin while inactive.</summary>
    public ButtonSkin? InactiveSkin { get; init; }

    /// <summary>The object that the activity module shows for the inactive state.</summary>
    public SceneObject? InactiveState { get; init; }

    /// <summary>Sinks and shrinks under the finger. The button's own rectangle stays, so the finger can't slip off.</summary>
    public UiRect Content { get; init; } = null!;

    public float Sink { get; init; }

    public float PressedScale { get; init; } = 1;

    public Label? Caption { get; init; }

    public Image? Icon { get; init; }

    protected override void OnCreated() => (button, rest) = (Object.Get<PressReleaseButton>(), Content.AnchoredPosition);

    protected override void OnDisabled()
    {
        motion?.Kill();
        SetDepth(0);
        shown = null;
    }

    protected override void OnLateUpdate()
    {
        var inactive = InactiveState?.Active ?? button is { Interactable: false };
        var pressed = button is { IsPressed: true } && !(inactive && InactiveSkin != null);
        if (shown == (pressed, inactive))
            return;

        if (pressed != (shown?.Pressed ?? false) || (!pressed && depth != 0))
            Move(pressed);
        shown = (pressed, inactive);
        Icon?.Grey = inactive ? 1 : 0;
        Icon?.Alpha = inactive ? InactiveIconAlpha : 1;
        if ((inactive ? InactiveSkin ?? Skin : Skin) is { } skin)
            Wear(skin, pressed);
    }

    private void Wear(ButtonSkin skin, bool pressed)
    {
        Face?.Sprite = pressed ? skin.Pressed ?? skin.Normal : skin.Normal;
        Caption?.Color = skin.TextColor;
        Caption?.Look = skin.TextLook;
    }

    private void Move(bool down)
    {
        motion?.Kill();
        motion = Tween.Between(this, depth, down ? 1 : 0, down ? PressTime : ReleaseTime, SetDepth)
            .SetEase(down ? Ease.OutQuad : Ease.OutBack).IgnoreTimeScale();
    }

    private void SetDepth(float value)
    {
        depth = value;
        if (Sink != 0)
            Content.AnchoredPosition = rest - new Vector2(0, Sink * depth);
        if (PressedScale != 1)
            Content.LocalScale = new Vector3(float.Lerp(1, PressedScale, depth));
    }
}

/// <summary>The pictures and the lettering of a button in one colour.</summary>
public sealed class ButtonSkin : IData
{
    public Sprite Normal { get; init; } = null!;

    public Sprite? Pressed { get; init; }

    public Color TextColor { get; init; } = Color.White;

    public TextLook TextLook { get; init; }
}
