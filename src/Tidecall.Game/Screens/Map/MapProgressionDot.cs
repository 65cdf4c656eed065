/*
 * Represents one stage on the map and keeps that stage for whoever handles a click on its button.
 */
using Tidecall.Game.Config;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The mark of a stage on the map.</summary>
public sealed class MapProgressionDot : Component
{
    public SceneObject StateCommon { get; init; } = null!;

    public SceneObject StateFinished { get; init; } = null!;

    public SceneObject StateLast { get; init; } = null!;

    public UberUiComponent Button { get; init; } = null!;

    public StageEntry Stage { get; private set; } = null!;

    public void Initialize(StageEntry stage, bool finished, bool last)
    {
        // Exactly one state is active. Last wins over finished, so a finished last stage still
        // shows StateLast.
        Stage = stage;
        (StateLast.Active, StateFinished.Active, StateCommon.Active) = (last, !last && finished, !last && !finished);
    }
}
