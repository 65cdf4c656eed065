using Tidecall.Game.Navigation;

namespace Tidecall.Game.Bundles;

/// <summary>Shows the downloads that the start waits for, and keeps trying those that fail.</summary>
public sealed class BundlesDownloadPage : SMPage
{
    private const float RetrySeconds = 3;

    [Inject] private readonly BundlesDownloadService downloadService = null!;
    [Inject] private readonly Logger logger = null!;

    private Action? onDownloadFinished;
    private float nextRetry, shownPercentage = -1;

    public Image FillImage { get; init; } = null!;

    /// <summary>Uncovered from the left, between the two shares of its width that <see cref="PictureSpan"/> gives.</summary>
    public Image Picture { get; init; } = null!;

    public Vector2 PictureSpan { get; init; } = Vector2.UnitY;

    public Label PercentageText { get; init; } = null!;

    /// <summary>Shown from a failure until the downloads move again.</summary>
    public SceneObject TroubleNotice { get; init; } = null!;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        if (!goingForward || isCachedArgument)
            return;

        onDownloadFinished = (argument as Argument)?.OnDownloadFinished;
        if (argument is not Argument)
            logger.LogRelease(LogLevel.Error, "BundlesDownloadPage was called with invalid argument");
        ShowProgress();
    }

    public override void Ongoing()
    {
        if (ShowProgress() >= 1)
        {
            (var finished, onDownloadFinished) = (onDownloadFinished, null);
            finished?.Invoke();
        }
        else if (Clock.RealTime >= nextRetry)
        {
            nextRetry = Clock.RealTime + RetrySeconds;
            TroubleNotice.Active |= downloadService.HasFailedDownloads;
            downloadService.RetryFailedDownloads();
        }
    }

    private float ShowProgress()
    {
        var percentage = downloadService.GetDownloadProgress(PriorityLayer.Standard);
        if (percentage == shownPercentage)
            return percentage;

        shownPercentage = percentage;
        FillImage.FillAmount = percentage;
        Picture.FillAmount = float.Lerp(PictureSpan.X, PictureSpan.Y, percentage);
        PercentageText.Text = (MathF.Floor(percentage * 100) / 100).ToString("P0");
        TroubleNotice.Active &= downloadService.HasFailedDownloads;
        return percentage;
    }

    public sealed record Argument(Action OnDownloadFinished);
}
