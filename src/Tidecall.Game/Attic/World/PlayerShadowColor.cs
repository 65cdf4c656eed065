/*
 * The values are written when the component is enabled, when it starts, and on a call to
 * `UpdateLight`, not every frame. As they are global, instances do not add up: the last one to
 * write sets what shaders read.
 */
namespace Tidecall.Game.Attic;

/// <summary>Publishes the crew's shadow and rim colours and three lookup textures as global shader values.</summary>
public sealed class PlayerShadowColor : Component
{
    public Color CharacterShadowColor { get; init; }

    public Color CharacterRimColor { get; init; }

    public Texture? DropletLUT { get; init; }

    public Texture? WaterLUT { get; init; }

    public Texture? TrailLUT { get; init; }

    public void UpdateLight()
    {
        var globals = RenderWorld.Current.Globals;
        globals.SetColor("_PlayerShadowColor", CharacterShadowColor);
        globals.SetColor("_PlayerRimColor", CharacterRimColor);
        globals.SetTexture("_DropletLut", DropletLUT);
        globals.SetTexture("_WaterLut", WaterLUT);
        globals.SetTexture("_TrailLut", TrailLUT);
    }

    protected override void OnEnabled() => UpdateLight();

    protected override void OnStarted() => UpdateLight();
}
