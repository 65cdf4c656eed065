using Tidecall.Content.App;
using Tidecall.Game.BattleActions;

namespace Tidecall.Content.Effects;

public sealed class VisualActions : IContentModule
{
    public void Build(ContentWriter content) =>
        content.Scene(AppScenes.Names.Boating, new SceneObject("Visual actions") { new BattleActionAssetManager() });
}
