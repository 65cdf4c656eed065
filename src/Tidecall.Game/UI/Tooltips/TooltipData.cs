using Tidecall.Game.Config;

namespace Tidecall.Game.UI;

/// <summary>The side of its caller on which a tooltip stands. The corner places hang from the caller's middle to that side.</summary>
public enum TooltipOrientation { None, Left, Up, Right, Down, UpLeft, UpRight, DownLeft, DownRight }

/// <summary>What a tooltip says. Its class chooses the view.</summary>
public abstract class TooltipData : IData
{
    [Authored]
    public TooltipOrientation Orientation { get; set; }

    /// <summary>How long it stays, if not as long as the settings say.</summary>
    [Authored]
    public TimeSpan? OverrideDefaultDuration { get; set; }
}

public sealed class InformationTooltipData : TooltipData
{
    public string? LocalizationKey { get; init; }

    /// <summary>Shown as it is, in place of the key's text.</summary>
    public string? Text { get; init; }

    public static InformationTooltipData ByLocalizationKey(string key, TooltipOrientation orientation, TimeSpan? duration = null) =>
        new() { LocalizationKey = key, Orientation = orientation, OverrideDefaultDuration = duration };

    public static InformationTooltipData ByText(string text, TooltipOrientation orientation, TimeSpan? duration = null) =>
        new() { Text = text, Orientation = orientation, OverrideDefaultDuration = duration };
}

/// <summary>Says when something unlocks: the key's text gets the figures of the condition.</summary>
public sealed class AvailabilityConditionTooltipData : TooltipData
{
    public AvailabilityConditionEntry? AvailabilityCondition { get; private set; }

    public string? LocalizationKey { get; init; }

    public string? Text { get; init; }

    public static AvailabilityConditionTooltipData ByCondition(
        AvailabilityConditionEntry? condition, string key, TooltipOrientation orientation, TimeSpan? duration = null) =>
        new() { AvailabilityCondition = condition, LocalizationKey = key, Orientation = orientation, OverrideDefaultDuration = duration };

    public static AvailabilityConditionTooltipData ByLocalizationKey(
        string key, TooltipOrientation orientation, TimeSpan? duration = null) =>
        ByCondition(null, key, orientation, duration);

    public static AvailabilityConditionTooltipData ByText(string text, TooltipOrientation orientation, TimeSpan? duration = null) =>
        new() { Text = text, Orientation = orientation, OverrideDefaultDuration = duration };
}
