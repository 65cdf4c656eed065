/*
 * Shows or hides a tab's content; MenuBar deactivates the old sheet before it activates the next.
 */
namespace Tidecall.Game.UI;

public interface IMenuSheet
{
    void OnActivate();

    void OnDeactivate();
}

/// <summary>What a tab shows.</summary>
public class MenuSheet : ComponentSubscriber, IMenuSheet
{
    public virtual void OnActivate() => Object.Active = true;

    public virtual void OnDeactivate() => Object.Active = false;
}
