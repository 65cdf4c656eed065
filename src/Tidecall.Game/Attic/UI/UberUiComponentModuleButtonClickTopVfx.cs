using Tidecall.Game.Common;
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>Spawns an effect above all screens, at the button's place, at each tap.</summary>
public sealed class UberUiComponentModuleButtonClickTopVfx : UberUiComponentModule
{
    private readonly Dictionary<SceneObject, QueuePool<LifeTime>> pools = [];
    [Inject] private GetMainScopeCancellationToken getCancellationToken = null!;
    [Inject] private UiVfxCanvas vfxCanvas = null!;
    [Inject] private IResolver resolver = null!;

    public SceneObject? ActiveVfxTemplate { get; init; }

    public SceneObject? InactiveVfxTemplate { get; init; }

    /// <summary>Where an effect is placed; without one, at the button.</summary>
    public SceneObject? PositionContainer { get; init; }

    /// <summary>The parent of the effects; without one, the effects canvas.</summary>
    public SceneObject? CustomSpawnContainer { get; init; }

    private SceneObject Origin => PositionContainer ?? Parent.Object;

    protected override void HandleTriggerClick()
    {
        if ((Parent.IsActive ? ActiveVfxTemplate : InactiveVfxTemplate) is not { } template)
            return;

        if (template.Get<LifeTime>() is not { } timed)
        {
            Spawn(template);
            return;
        }

        if (!pools.TryGetValue(template, out var pool))
            pools[template] = pool = new QueuePool<LifeTime>(() => Spawn(template).Require<LifeTime>()).SetDefaultCallbacks();

        // The button may have moved since a pooled effect was made.
        var effect = pool.GetItem();
        effect.Object.Position = Origin.PointToWorld(timed.Object.LocalPosition);
        effect.Play(pool.FreeItem, getCancellationToken());
    }

    private SceneObject Spawn(SceneObject template)
    {
        var effect = template.Copy(Origin, resolver);
        effect.SetParent(CustomSpawnContainer ?? vfxCanvas.Object, keepWorldPlacement: true);
        return effect;
    }
}
