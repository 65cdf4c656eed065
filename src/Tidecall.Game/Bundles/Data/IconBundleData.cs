/*
 * Carries an icon's sprite, to which skills add a frame.
 */
namespace Tidecall.Game.Bundles;

public class IconBundleData : Asset
{
    public Sprite? Sprite { get; init; }
}

public sealed class SkillIconBundleData : IconBundleData
{
    public Sprite? FrameSprite { get; init; }
}
