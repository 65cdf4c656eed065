/*
 * Builds the place of a page or popup: a container with a canvas of its own, the copied template
 * inside it and, for a popup, a backdrop. Both Add methods end in Keep, which files the result
 * under the record's name and hides it. From then on the base classes find it by that name to
 * show, pose or remove it.
 */
namespace Tidecall.Game.Navigation;

/// <summary>Holds pages and popups.</summary>
public sealed class SMCanvasHandler : SMRectHandler
{
    internal override string Kind => "CanvasHandler";

    /// <summary>The page starts hidden.</summary>
    public SMPage AddPage(ScreenStateDescription description, SMPage template)
    {
        var canvas = new Canvas();
        var container = GenerateRect(Object, description.Name, canvas);
        var page = Instantiate(template, container, container, element => element.DescriptionOfOwingState = description);
        Keep(description, new InnerItem(page, container)
        {
            Body = container.Require<UiGroup>(),
            Switch = description.SupportLightWaiting ? canvas : null,
        });
        return page;
    }

    /// <summary>The popup starts hidden.</summary>
    public SMPopup AddPopup(PopupDescription description)
    {
        var container = GenerateRect(Object, description.Name + "Container", new Canvas());
        var backdrop = description is { Background: PopupDescription.BackgroundType.CustomTemplate, BackgroundTemplate: { } custom }
            ? custom.Copy(container)
            : GenerateBackdrop(container, description);
        // Made after the backdrop so that it is drawn over it. The popup is copied in here, but a
        // failed copy destroys the whole container, backdrop included.
        var foreground = GenerateRect(container, description.Name);
        var popup = Instantiate(description.PopupTemplate, foreground, container, element => element.DescriptionOfPopup = description);
        Keep(description, new InnerItem(popup, container)
        {
            Body = foreground.Require<UiGroup>(),
            Backdrop = backdrop.GetOrAdd<UiGroup>(),
        });
        return popup;
    }

    /// <summary>Moves containers until each of the named ones is drawn over the one named before it.</summary>
    public void PrioritizeItemsRendering(IEnumerable<string> names)
    {
        // With A at index 5 and B at 2, naming A then B moves B to index 5. The first container is
        // compared with null, which is false, so it stays. Names without a live container are
        // skipped.
        SceneObject? below = null;
        foreach (var container in names.Select(name => Held(name)?.Container).OfType<SceneObject>())
        {
            if (container.SiblingIndex < below?.SiblingIndex)
                container.SiblingIndex = below.SiblingIndex;
            below = container;
        }
    }

    private void Keep(StackItemDescription description, InnerItem item)
    {
        Items[description.Name] = item;
        item.SetShown(false);
    }

    private UiRect GenerateBackdrop(UiRect container, PopupDescription description)
    {
        // Without the standard colour the image is clear, yet it still takes taps.
        var color = description.Background == PopupDescription.BackgroundType.StandardColored ? description.BackgroundColor : Color.Clear;
        var button = new Button();
        // Manager is read on the click, so an unregistered handler ignores it.
        if (description.AutoCloseWhenClickOutside)
            button.Clicked += () => Manager?.EnqueueHidePopup(description.Name, description.AutoCloseTransition);
        return GenerateRect(container, "Background", new Image { Color = color, TakesTaps = true }, button);
    }
}
