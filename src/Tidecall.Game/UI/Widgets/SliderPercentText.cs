namespace Tidecall.Game.UI;

/// <summary>Writes how far a slider is moved, from 0 to 100.</summary>
public sealed class SliderPercentText : Component
{
    public Slider Slider { get; init; } = null!;

    public Label Text { get; init; } = null!;

    protected override void OnCreated() => Slider.Changed += _ => Show();

    protected override void OnEnabled() => Show();

    private void Show() => Text.SetNumber((long)MathF.Round(Slider.NormalizedValue * 100));
}
