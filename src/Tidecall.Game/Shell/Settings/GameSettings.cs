/*
 * Exposes the player's display and sound options as reactive properties that are saved under
 * string keys, with an interface for the code that only needs to use them.
 */
namespace Tidecall.Game.Shell;

/// <summary>What the player chose on the settings page.</summary>
public interface IGameSettings
{
    ReactiveSavedProperty<bool> HighFps { get; }

    ReactiveSavedProperty<bool> HighResolution { get; }

    ReactiveSavedProperty<bool> MuteAll { get; }

    ReactiveSavedProperty<float> MusicVolume { get; }

    ReactiveSavedProperty<float> SoundsVolume { get; }

    ReactiveSavedProperty<float> UiVolume { get; }
}

/// <summary>
/// The first argument is the key a value is saved under, so changing it loses what players saved
/// before; the second is the value used until then.
/// </summary>
public sealed class GameSettings : IGameSettings
{
    public ReactiveSavedProperty<bool> HighFps { get; } = new("GameSettings_HighFps", true);

    public ReactiveSavedProperty<bool> HighResolution { get; } = new("GameSettings_HighResolution", true);

    public ReactiveSavedProperty<bool> MuteAll { get; } = new("GameSettings_MuteAll", false);

    public ReactiveSavedProperty<float> MusicVolume { get; } = new("GameSettings_MusicVolume", 1);

    public ReactiveSavedProperty<float> SoundsVolume { get; } = new("GameSettings_SoundsVolume", 1);

    public ReactiveSavedProperty<float> UiVolume { get; } = new("GameSettings_UiVolume", 1);
}
