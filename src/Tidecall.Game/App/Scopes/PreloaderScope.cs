using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Registers nothing; it outlasts its scene until a newer one replaces it.</summary>
public sealed class PreloaderScope : BaseLifetimeScope
{
    private static PreloaderScope? instance;

    protected override IEnumerable<BaseDependenciesDeclaration> GetDeclarations() => [];

    protected override void OnCreated()
    {
        if (instance.Exists())
            instance.Object.Destroy();
        instance = this;
        base.OnCreated();
        Scenes.Lasting.Add(Object);
    }
}
