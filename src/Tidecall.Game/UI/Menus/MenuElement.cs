namespace Tidecall.Game.UI;

/// <summary>A button of a menu, with a look for each of its two states.</summary>
public abstract class MenuElementBase : Component
{
    public UberUiComponent Button { get; init; } = null!;

    public SceneObject NotSelectedStateView { get; init; } = null!;

    public SceneObject SelectedStateView { get; init; } = null!;

    public virtual void SetSelected(bool selected) => (SelectedStateView.Active, NotSelectedStateView.Active) = (selected, !selected);
}

/// <summary>A tab of a <see cref="MenuBar{TEnum}"/>.</summary>
public class MenuElement<TEnum> : MenuElementBase where TEnum : struct, Enum
{
    public TEnum ScreenType { get; init; }
}

/// <summary>An entry of a menu of pages.</summary>
public sealed class SMMenuElement : MenuElementBase
{
    public SmItemReference SmItem { get; init; } = new();

    public string ScreenType => SmItem.Name;
}
