/*
 * Holds the settings of one custom transition: its cover, its duration and how each canvas moves.
 * For chooses the canvas transition by the handler's name, with the main one as fallback; null
 * leaves that canvas still.
 */
namespace Tidecall.Game.Navigation;

/// <summary>The record of a custom transition.</summary>
public sealed class SMTransitionAnimation : Asset
{
    public SMCanvasTransition? MainCanvasTransition { get; init; }

    public List<CanvasTransitionContainer> OtherCanvasesTransitions { get; init; } = [];

    public bool ApplyMainCanvasTransitionOnAllNonDefinedCanvases { get; init; }

    public SMFullScreenTransition? FullScreenTransitionTemplate { get; init; }

    public bool FullScreenTransitionIsRemovedAfterNewStateIsInForeground { get; init; } = true;

    public float DefaultDuration { get; init; }

    internal SMCanvasTransition? For(SMHandler handler)
    {
        foreach (var other in OtherCanvasesTransitions)
        {
            // The first entry with the name decides, even if its transition is null. Such an entry
            // keeps a canvas still although the main transition applies to all others.
            if (other.CanvasHandlerName == handler.Name)
                return other.CanvasTransition;
        }

        return handler.IsMain || ApplyMainCanvasTransitionOnAllNonDefinedCanvases ? MainCanvasTransition : null;
    }

    public sealed class CanvasTransitionContainer : IData
    {
        public string CanvasHandlerName { get; init; } = "";
        public SMCanvasTransition? CanvasTransition { get; init; }
    }
}
