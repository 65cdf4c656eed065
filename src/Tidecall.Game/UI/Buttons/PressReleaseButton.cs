using Tidecall.Game.Audio;
using Tidecall.Game.Common;
using Tidecall.Game.Shell;

namespace Tidecall.Game.UI;

/// <summary>A press-release object fed by the pointer: over the interface on a rectangle, else over its object's collider.</summary>
public class PressReleaseButton : PressReleaseObject, IPressHandler, IHoverHandler
{
    [Inject] private GetMainScopeCancellationToken? getCancellationToken = null;
    private UiGroup? group;
    private AudioService? audioService;
    private bool isUi, isLetGo;

    public bool PlayClickSound { get; init; } = true;

    public SoundIdReference SoundId { get; init; } = new() { Value = "normal-click" };

    protected override bool IsLocked => group is { Interactable: false };

    void IPressHandler.OnPointerDown(PointerEvent pointer)
    {
        isLetGo = false;
        if (!isUi)
            PressInWorld().Forget();
        else if (!IsLocked)
            PointerDown();
    }

    void IHoverHandler.OnPointerEnter(PointerEvent pointer)
    {
        if (!isUi)
            EnterInWorld().Forget();
        else if (!IsLocked)
            PointerEnter();
    }

    // Exit and up also pass while the group is locked, or a button under a rising popup would stay pressed.
    void IHoverHandler.OnPointerExit(PointerEvent pointer) => PointerExit();

    void IPressHandler.OnPointerUp(PointerEvent pointer)
    {
        isLetGo = true;
        if (isUi ? IsLocked : Input.IsPointerOverUi)
            PointerExit();
        PointerUp(doClick: !Input.IsPointerHeld);
    }

    protected override void OnCreated()
    {
        isUi = Object is UiRect;
        group = isUi ? Object.GetAbove<UiGroup>() : null;
        OnClick += PlaySound;
    }

    private void PlaySound()
    {
        if (PlayClickSound)
            (audioService ??= Env.Di.TryResolve<AudioService>())?.Play(SoundId);
    }

    private async Task PressInWorld()
    {
        if (!await IsClearOfUi())
            return;

        PointerDown();

        // The whole tap took less than the frame in which its press was held back.
        if (isLetGo)
            PointerUp(doClick: true);
    }

    private async Task EnterInWorld()
    {
        if (await IsClearOfUi())
            PointerEnter();
    }

    private async Task<bool> IsClearOfUi()
    {
        await Wait.For(Phase.BeforeLateWaits, getCancellationToken?.Invoke() ?? default);
        return IsActiveAndEnabled && !Input.IsPointerOverUi;
    }
}
