using System.Globalization;

namespace Tidecall.Game.UI;

/// <summary>The badge that says something is waiting.</summary>
public sealed class RedDotView : Component
{
    public SceneObject? Container { get; init; }

    public Label? Counter { get; init; }

    public SceneObject Content => Container ?? Object;

    /// <summary>A single notification is a bare dot.</summary>
    public void SetText(int count) => Counter?.Text = count < 2 ? "" : count.ToString(CultureInfo.InvariantCulture);
}
