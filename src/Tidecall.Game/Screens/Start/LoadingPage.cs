using System.Globalization;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Screens;

/// <summary>Adds a scene behind a picture and a progress bar.</summary>
public sealed class LoadingPage : SMPage
{
    [Inject] private readonly Logger logger = null!;

    private Argument? args;

    public Image ProgressValueImage { get; init; } = null!;

    public Label ValueText { get; init; } = null!;

    /// <summary>Rides the bar at the end of its fill.</summary>
    public UiRect Boat { get; init; } = null!;

    public override void OnOpened(object? argument)
    {
        if (argument is Argument given)
            args = given;
        else
            logger.LogRelease(LogLevel.Error, "LoadingPage was called with invalid argument");
    }

    public override void OnShow()
    {
        if (args is not null)
            Load(args, DestroyToken).Forget();
    }

    private async Task Load(Argument what, CancellationToken token)
    {
        // The page lies under the sea's own in the stack: one step back too many must not add a second sea.
        if (Scenes.Get(what.Scene) is null)
        {
            ShowProgress(0);
            await Scenes.Add(what.Scene).WaitAsync(token);
        }

        ShowProgress(1);
        what.Callback?.Invoke();
    }

    private void ShowProgress(float progress)
    {
        ProgressValueImage.FillAmount = progress;
        ValueText.Text = progress.ToString("P0", CultureInfo.InvariantCulture);
        Boat.AnchorMin = Boat.AnchorMax = Boat.AnchorMin with { X = progress };
    }

    public sealed record Argument(string Scene, Action? Callback);
}
