/*
 * Shows one configuration as a tile and reports clicks on it, while the highlight is left to the
 * owner of the tiles: OnClick only raises OnSelected, and whoever handles it sets IsSelected.
 */
namespace Tidecall.Game.DevTools;

/// <summary>The tile of one settings asset: its name and its values.</summary>
public sealed class UrlSelector : Component, IClickHandler
{
    public event Action? OnSelected;

    public Color SelectedColor { get; init; }

    public Color UnselectedColor { get; init; }

    public Image Background { get; init; } = null!;

    public Label UrlValue { get; init; } = null!;

    public SceneObject Selected { get; init; } = null!;

    public ObjectListViewer Viewer { get; init; } = null!;

    /// <summary>
    /// Selected.Active is the only store of this state; setting it does not raise OnSelected.
    /// </summary>
    public bool IsSelected
    {
        get => Selected.Active;
        set => (Selected.Active, Background.Color) = (value, value ? SelectedColor : UnselectedColor);
    }

    public void Setup(Asset configuration, bool isSelected)
    {
        UrlValue.Text = configuration.Name;
        Viewer.ShowObject(configuration);
        IsSelected = isSelected;
    }

    public void OnClick(PointerEvent pointer)
    {
        if (!IsSelected)
            OnSelected?.Invoke();
    }
}
