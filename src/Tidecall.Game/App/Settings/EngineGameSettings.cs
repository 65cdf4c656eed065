/*
 * Listens to the two graphics settings and writes the matching value from the model to the device
 * whenever one changes.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Makes the device follow the player's choice of frame rate and sharpness.</summary>
public sealed class EngineGameSettings(Model model, IGameSettings gameSettings) : IInitializable, IDisposable
{
    public void Initialize()
    {
        gameSettings.HighFps.Subscribe(ChangeFpsCount, true);
        gameSettings.HighResolution.Subscribe(ChangeResolution, true);
    }

    /// <summary>
    /// Needs the same methods that Initialize subscribed, or the settings would go on calling this
    /// object after its end.
    /// </summary>
    public void Dispose()
    {
        gameSettings.HighFps.Unsubscribe(ChangeFpsCount);
        gameSettings.HighResolution.Unsubscribe(ChangeResolution);
    }

    /// <summary>
    /// The model is read at each change, so nothing is cached from Initialize.
    /// </summary>
    private void ChangeFpsCount(bool highFpsEnabled) =>
        Device.Current.TargetFrameRate = highFpsEnabled ? model.Settings.HighFpsCount : model.Settings.LowFpsCount;

    private void ChangeResolution(bool highResolutionEnabled) =>
        Device.Current.RenderScale =
            highResolutionEnabled ? model.Settings.HighResolutionRenderScale : model.Settings.LowResolutionRenderScale;
}
