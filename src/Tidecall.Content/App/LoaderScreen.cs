using Tidecall.Game.App;

namespace Tidecall.Content.App;

/// <summary>Covers the window from the first frame of a session until the main scene is loaded.</summary>
public sealed class LoaderScreen : IContentModule
{
    public void Build(ContentWriter content)
    {
        var screen = new UiRect("Loader screen") { new Canvas { Order = 850 } };
        content.Scene(AppScenes.Names.Loader, screen, new SceneObject("Loader") { new TidecallLoader { LoaderScreenContainer = screen } });
    }
}
