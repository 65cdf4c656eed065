namespace Tidecall.Engine;

public sealed class Button : Control, IClickHandler
{
    public event Action? Clicked;

    /// <summary>What a tap does, for code that has no pointer.</summary>
    public void Click()
    {
        if (IsUsable)
            Clicked?.Invoke();
    }

    void IClickHandler.OnClick(PointerEvent pointer) => Click();
}
