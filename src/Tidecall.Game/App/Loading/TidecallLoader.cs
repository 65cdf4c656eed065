using Tidecall.Game.Common;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Adds the main scene when the session is loaded, and only then takes the loader screen away.</summary>
public sealed class TidecallLoader : Component
{
    [Inject] private readonly IMainLoader mainLoader = null!;
    [Inject] private readonly ScenesList scenes = null!;
    [Inject] private readonly GetMainScopeCancellationToken cancellationToken = null!;

    public SceneObject LoaderScreenContainer { get; init; } = null!;

    protected override void OnStarted() => mainLoader.OnExecutionDone += () => LoadMainScene().Forget();

    private async Task LoadMainScene()
    {
        await Scenes.Add(scenes.Main).WaitAsync(cancellationToken());
        LoaderScreenContainer.Active = false;
    }
}
