/*
 * Pairs a provider type with its button and two views, of which Initialize shows exactly one;
 * LoginPanel handles the clicks and sets the visibility of the whole item.
 */
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>The button of one provider.</summary>
public sealed class LoginPanelItem : Component
{
    public AuthProviderType Type { get; init; }

    public PressReleaseButton Button { get; init; } = null!;

    public SceneObject NotLoggedInView { get; init; } = null!;

    public SceneObject LoggedInView { get; init; } = null!;

    public void Initialize(bool loggedIn) => (LoggedInView.Active, NotLoggedInView.Active) = (loggedIn, !loggedIn);
}
