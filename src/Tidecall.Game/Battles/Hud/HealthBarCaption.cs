using Tidecall.Game.UI;

namespace Tidecall.Game.Battles;

public readonly record struct BarOwner(string? Name, Sprite? Portrait, int Level, int MaxHealth);

/// <summary>What a large bar says beside its gauge: whose it is, and the health in figures.</summary>
public sealed class HealthBarCaption : TextValueAnimator
{
    private int maxHealth;

    public Label NameText { get; init; } = null!;
    public Image Portrait { get; init; } = null!;
    public Label LevelText { get; init; } = null!;

    public void Show(BarOwner owner)
    {
        (NameText.Text, Portrait.Sprite, maxHealth) = (owner.Name ?? "", owner.Portrait, owner.MaxHealth);
        LevelText.SetNumber(owner.Level);
        SetValue(1, 1);
    }

    public override void SetValue(double currentValue, double maxValue) =>
        Write(Math.Round(currentValue / maxValue * maxHealth), maxHealth);
}
