namespace Tidecall.Game.Navigation;

/// <summary>A handler on a canvas. Its containers fill it, and later ones are drawn over earlier ones.</summary>
public abstract class SMRectHandler : SMHandler
{
    public void SetInteractable(string name, bool value) => Held(name)?.Container.Require<UiGroup>().Interactable = value;

    public void SetAsLastSibling(string name) => Held(name)?.Container.SetAsLastSibling();

    /// <summary>Poses a page, an overlay or a popup's foreground. A popup's backdrop only fades.</summary>
    public void Manipulate(string name, in Pose pose, float backdropAlpha)
    {
        if (Held(name) is not { Body: { } body } item)
            return;

        var rect = body.UiRect;
        body.Alpha = pose.Alpha;
        rect.AnchoredPosition = pose.Displacement * rect.Size;
        rect.LocalRotation = Rotations.Euler(0, 0, pose.Rotation);
        rect.LocalScale = new Vector3(pose.Scale, pose.Scale, 1);
        item.Backdrop?.Alpha = backdropAlpha;
    }

    /// <summary>Plays a state of the element's animator, if it has one, from a normalised time.</summary>
    public void ManipulateAnimator(string name, string animationName, float normTime)
    {
        if (Held(name)?.Element.Object.Get<Animator>() is not { } animator)
            return;

        for (var layer = 0; layer < animator.LayerCount; layer++)
        {
            if (!animator.HasState(layer, Animator.Hash(animationName)))
                continue;

            animator.Play(animationName, layer, normTime);
            return;
        }
    }

    private protected static UiRect GenerateRect(SceneObject parent, string name, params Component[] components)
    {
        var rect = new UiRect(name).Stretch();
        foreach (var component in components.Append(new UiGroup()))
            rect.Add(component);
        parent.Add(rect);
        return rect;
    }

    private protected InnerItem? Held(string name) => Items.TryGetValue(name, out var item) && item.Container.Exists() ? item : null;
}
