/*
 * Equips its TooltipCanvas on creation: with the main scope's token, fetched anew at each use, and
 * with injection for the views that it copies from templates.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

public sealed class TooltipOverlay : SMUIOverlay
{
    [Inject] private IResolver resolver = null!;
    [Inject] private GetMainScopeCancellationToken getCancellationToken = null!;

    public TooltipCanvas TooltipCanvas { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        TooltipCanvas.Initialize(getCancellationToken.Invoke, view => resolver.InjectTree(view.Object));
    }
}
