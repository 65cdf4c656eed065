/*
 * A tap hides both effects, shows the one that matches the button's state, and schedules the same
 * hiding for `Duration` seconds later. `Initialize` and `Disable` also go through `Stop`, which
 * cancels the pending end as well.
 */
using Tidecall.Game.Common;
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>Shows one of the button's own objects for a while after each tap.</summary>
public sealed class UberUiComponentModuleButtonClickVfx : UberUiComponentModule
{
    private readonly LatestCall end = new();
    [Inject] private GetMainScopeCancellationToken getCancellationToken = null!;

    public SceneObject? ActiveVfx { get; init; }

    public SceneObject? InactiveVfx { get; init; }

    public float Duration { get; init; } = 1.5f;

    public override void Disable()
    {
        base.Disable();
        Stop();
    }

    protected override void Initialize() => Stop();

    protected override void HandleTriggerClick()
    {
        if ((Parent.IsActive ? ActiveVfx : InactiveVfx) is not { } effect)
            return;

        // Hiding first takes an effect that is still showing through inactive to active again.
        Stop();
        effect.Active = true;
        end.Start(TimeSpan.FromSeconds(Duration), Stop, getCancellationToken());
    }

    private void Stop()
    {
        ActiveVfx?.Active = false;
        InactiveVfx?.Active = false;
        end.Cancel();
    }
}
