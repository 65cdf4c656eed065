using System.Globalization;
using Tidecall.Game.UI;

namespace Tidecall.Game.Battles;

public readonly record struct BarOwner(string? Name, Sprite? Portrait, int MaxHealth);

/// <summary>What a large bar says beside its gauge: whose it is, and the health in figures.</summary>
public sealed class HealthBarCaption : AbstractValueAnimator
{
    private const int LongestFigures = 32;

    private int maxHealth;

    public Label NameText { get; init; } = null!;
    public Label HealthText { get; init; } = null!;
    public Image Portrait { get; init; } = null!;

    public void Show(BarOwner owner)
    {
        (NameText.Text, Portrait.Sprite, maxHealth) = (owner.Name ?? "", owner.Portrait, owner.MaxHealth);
        SetValue(1, 1);
    }

    public override void Init() { }

    public override void Reset() { }

    public override void SetValue(float currentValue, float maxValue)
    {
        var health = (int)Math.Round((double)currentValue / maxValue * maxHealth);
        Span<char> figures = stackalloc char[LongestFigures];
        figures.TryWrite(CultureInfo.InvariantCulture, $"{health} / {maxHealth}", out var length);
        HealthText.SetText(figures[..length]);
    }

    public override bool IsAnimating() => false;
}
