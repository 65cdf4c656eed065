/*
 * Lists pairs of screens together with what to report when the player goes from one to the other.
 * MetagameUITracker looks up each change here and picks the action by direction.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Analytics;

/// <summary>The changes of screen that are reported to the server.</summary>
public sealed class TrackingScreenSettings : Asset
{
    public List<TrackingScreenData> TrackingScreens { get; init; } = [];

    /// <summary>
    /// Both names must match exactly, including case. The first match wins, and null means the
    /// change isn't reported.
    /// </summary>
    public TrackingScreenData? FindScreenTransitionData(string oldScreen, string newScreen) =>
        TrackingScreens.Find(entry => entry.Screen.Name == newScreen && entry.FromScreen.Name == oldScreen);

    public sealed class TrackingScreenData : IData
    {
        public SmItemReference FromScreen { get; init; } = new();

        public SmItemReference Screen { get; init; } = new();

        public string Location { get; init; } = "";

        public string UiType { get; init; } = "";

        public string ForwardAction { get; init; } = "opened";

        public string BackwardAction { get; init; } = "";
    }
}
