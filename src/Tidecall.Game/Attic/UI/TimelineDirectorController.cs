/*
 * Maps names to timelines: setting TimelineAssetIndex loads the matching one into the player,
 * starts it and then raises OnVariableChange.
 */
namespace Tidecall.Game.Attic;

public readonly record struct TimelineAssetInput(string Name, Timeline TimelineAsset);

/// <summary>Plays one of several timelines, chosen by name.</summary>
public sealed class TimelineDirectorController : Component
{
    public event Action<string>? OnVariableChange;

    public TimelinePlayer Director { get; init; } = null!;

    public TimelineAssetInput[] TimelineAssetList { get; init; } = [];

    /// <summary>An unknown name plays the present timeline again.</summary>
    public string TimelineAssetIndex
    {
        get;
        set
        {
            // Setting the same name again neither replays nor raises the event.
            if (field == value)
                return;

            field = value;
            // The last of several equal names wins. No match gives a default struct with a null
            // asset, hence the fallback.
            Director.Load(TimelineAssetList.LastOrDefault(input => input.Name == value).TimelineAsset ?? Director.Timeline);
            Director.Play();
            OnVariableChange?.Invoke(value);
        }
    } = "";
}
