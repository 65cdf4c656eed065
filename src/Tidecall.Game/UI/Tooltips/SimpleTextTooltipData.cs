/*
 * Carries the text of a simple tooltip, either literal or localized. If both are set,
 * LocalizationData wins: SimpleTextTooltipView looks at it first and uses Text only without it.
 */
using Tidecall.Game.Localization;

namespace Tidecall.Game.UI;

/// <summary>A text as it stands, or a key with parameters.</summary>
public sealed class SimpleTextTooltipData() : TooltipData
{
    public SimpleTextTooltipData(string text) : this() => Text = text;

    public SimpleTextTooltipData(LocalizationTextDataComplex localizationData) : this() => LocalizationData = localizationData;

    public string Text { get; init; } = "";

    public LocalizationTextDataComplex? LocalizationData { get; init; }

    public bool IsSimpleText => LocalizationData == null;
}
