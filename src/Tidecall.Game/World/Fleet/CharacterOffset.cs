/*
 * On creation a missing position is logged as an error and replaced by the component's own object,
 * which then serves as the seat.
 */
namespace Tidecall.Game.World;

/// <summary>Marks where the rider stands on a ride.</summary>
public sealed class CharacterOffset : Component
{
    [Authored]
    public SceneObject CharacterPosition { get; set; } = null!;

    protected override void OnCreated()
    {
        if (CharacterPosition.Exists())
            return;

        PlatformLog.Error($"Missing character position object in {Object.Name}", this);
        CharacterPosition = Object;
    }
}
