/*
 * Fades a panel in and out as connection attempts start, succeed or fail. Derived classes answer
 * the three events by calling SetVisible, which only sets the direction and the input blocking;
 * OnUpdate then moves the alpha a little each frame.
 */
using System.Globalization;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Session;

/// <summary>A panel of the loader screen that follows the connection attempts. Its object needs a <see cref="UiGroup"/>.</summary>
public abstract class FadingPanel : Component
{
    private UiGroup group = null!;

    /// <summary>In alpha per second.</summary>
    public float VisibilitySpeed { get; init; } = 4;

    /// <summary>Where the fade is heading.</summary>
    public bool Visible { get; private set; }

    [Inject]
    protected SessionHandler SessionHandler { get; private set; } = null!;

    [Inject]
    protected OfflineLocalizationHelper OfflineTexts { get; private set; } = null!;

    protected override void OnCreated()
    {
        group = Object.Require<UiGroup>();
        SessionHandler.OnConnectionAttempt += OnConnectionAttempt;
        SessionHandler.OnConnectionEstablished += OnConnectionEstablished;
        SessionHandler.OnConnectionFailed += OnConnectionFailed;
    }

    protected override void OnEnabled()
    {
        // SetVisible leaves the alpha alone, so without this line the panel would fade out from
        // its former alpha when enabled.
        group.Alpha = 0;
        SetVisible(false);
    }

    /// <summary>
    /// At speed 4 a full fade takes a quarter of a second: a frame of 0.02 s moves alpha by 0.08.
    /// The clamp ends it at 0 or 1.
    /// </summary>
    protected override void OnUpdate() =>
        group.Alpha = Math.Clamp(group.Alpha + (Visible ? 1 : -1) * Clock.DeltaTime * VisibilitySpeed, 0, 1);

    protected override void OnDestroyed()
    {
        SessionHandler.OnConnectionAttempt -= OnConnectionAttempt;
        SessionHandler.OnConnectionEstablished -= OnConnectionEstablished;
        SessionHandler.OnConnectionFailed -= OnConnectionFailed;
    }

    /// <summary>
    /// Input is blocked or let through at once, while the picture still fades.
    /// </summary>
    protected virtual void SetVisible(bool visible) => Visible = group.BlocksInput = visible;

    protected abstract void OnConnectionAttempt(OnConnectionAttemptEventArgs attempt);

    protected abstract void OnConnectionEstablished();

    protected abstract void OnConnectionFailed(OnConnectionFailedEventArgs failure);

    protected string Translate(string key, params ReadOnlySpan<object?> values) =>
        string.Format(CultureInfo.InvariantCulture, OfflineTexts.GetTranslation(key) ?? "", values);
}
