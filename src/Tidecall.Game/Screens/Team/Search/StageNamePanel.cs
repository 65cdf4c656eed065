using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>A stage's name, and whether it lies ahead of the player's or behind.</summary>
public sealed class StageNamePanel : Component
{
    [Inject] private readonly MainStageService stages = null!;

    public Label NameText { get; init; } = null!;

    public SceneObject Up { get; init; } = null!;

    public SceneObject Down { get; init; } = null!;

    public SceneObject Equal { get; init; } = null!;

    /// <summary>Null, for a stage that this client doesn't know, hides the panel.</summary>
    public void Initialize(StageEntry? stage)
    {
        Object.Active = stage is not null;
        if (stage is null)
            return;

        NameText.Text = stages.GetStageName(stage);
        var lead = stage.StageNumber - stages.CurrentStage.StageNumber;
        (Up.Active, Down.Active, Equal.Active) = (lead > 0, lead < 0, lead == 0);
    }
}
