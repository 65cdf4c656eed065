/*
 * The building blocks of a bundle's row, which hold references to widgets and little logic.
 * UIAssetBundleStateDebug uses one BundleStatePanel for the stored state and one for the loaded
 * state, and fills the counters and user rows itself.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.UI;

namespace Tidecall.Game.DevTools;

/// <summary>How a bundle stands on disk, or in memory.</summary>
public sealed class BundleStatePanel : Component
{
    public Button Button { get; init; } = null!;

    public Image Background { get; init; } = null!;

    public Label TitleText { get; init; } = null!;

    public Label VariantText { get; init; } = null!;

    public BundleCounter Errors { get; init; } = null!;

    public BundleCounter Dependents { get; init; } = null!;

    /// <summary>
    /// Generic over the enum, so that storing and loading states share it. A state without a colour
    /// is drawn white. Compromised errors replace the title but leave the state's colour, and the
    /// error counter is visible only while there are errors.
    /// </summary>
    public void Show<T>(T state, Dictionary<T, Color> colors, CumulativeErrors errors, string? variant) where T : Enum
    {
        Background.Color = colors.GetValueOrDefault(state, Color.White);
        TitleText.Text = errors.IsCompromised ? "COMPROMISED!" : state.ToString();
        VariantText.Text = variant ?? "";
        (Errors.Object.Active, Errors.Text.Text) = (errors.HasErrors, $"{errors.Points}");
    }
}

public sealed class BundleCounter : Component
{
    public Image Background { get; init; } = null!;

    public Label Text { get; init; } = null!;
}

/// <summary>A holder of a bundle, or a bundle that needs it.</summary>
public sealed class BundleUserDebug : Component
{
    public Label NameText { get; init; } = null!;

    public PressReleaseButton RemoveButton { get; init; } = null!;
}
