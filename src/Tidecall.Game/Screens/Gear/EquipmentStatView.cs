/*
 * Shows a stat's value with a plus sign, in a colour and with an arrow that follow the sign of its
 * difference from the worn gear. The size of the difference is never shown.
 */
using Tidecall.Battle;

namespace Tidecall.Game.Screens;

/// <summary>A stat of a piece of gear: its own value, coloured by how it compares with what is worn.</summary>
public sealed class EquipmentStatView : Component
{
    public SceneObject Root { get; init; } = null!;

    public StatView StatView { get; init; } = null!;

    public SceneObject? IncreaseArrow { get; init; }

    public SceneObject? DecreaseArrow { get; init; }

    public Color IncreaseTextColor { get; init; } = Color.Green;

    public Color DecreaseTextColor { get; init; } = Color.Red;

    public void Setup(StatType statType, int statValue, int comparisonValue)
    {
        // A value of zero or less hides the whole row, and the old text can stay since nobody sees
        // it.
        Root.Active = statValue > 0;
        if (statValue <= 0)
            return;

        var value = $"+{StatView.GetStatFormatted(statType, statValue)}";
        var color = comparisonValue > 0 ? IncreaseTextColor : DecreaseTextColor;
        StatView.SetupStatType(statType);
        // 12 with a comparison of -3 reads +12 in the decrease colour. At 0 there is no colour
        // tag, so the label keeps its own colour.
        StatView.SetupCustomValue(comparisonValue == 0 ? value : $"<color=#{color.ToHex()}>{value}</color>");
        IncreaseArrow?.Active = comparisonValue > 0;
        DecreaseArrow?.Active = comparisonValue < 0;
    }
}
