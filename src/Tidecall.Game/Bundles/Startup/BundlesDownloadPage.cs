using System.Globalization;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Bundles;

/// <summary>Shows the downloads that the start waits for, and what is wrong when they fail.</summary>
public sealed class BundlesDownloadPage : SMPage
{
    private const float PatienceSeconds = 1;

    [Inject] private readonly BundlesDownloadService downloadService = null!;
    [Inject] private readonly Logger logger = null!;

    private Action? onDownloadFinished;
    private float shownPercentage = -1;
    private double troubleSince;

    public Image FillImage { get; init; } = null!;

    /// <summary>Uncovered from the left, between the two shares of its width that <see cref="PictureSpan"/> gives.</summary>
    public Image Picture { get; init; } = null!;

    public Vector2 PictureSpan { get; init; } = Vector2.UnitY;

    public Label PercentageText { get; init; } = null!;

    /// <summary>Shown from a failure until what failed has arrived.</summary>
    public SceneObject TroubleNotice { get; init; } = null!;

    public Dictionary<DownloadError, Label> TroubleTexts { get; init; } = [];

    public override void OnOpened(object? argument)
    {
        onDownloadFinished = (argument as Argument)?.OnDownloadFinished;
        if (argument is not Argument)
            logger.LogRelease(LogLevel.Error, "BundlesDownloadPage was called with invalid argument");
        ShowProgress();
    }

    public override void Ongoing()
    {
        ShowTrouble(downloadService.Trouble);
        if (ShowProgress() < 1)
            return;

        (var finished, onDownloadFinished) = (onDownloadFinished, null);
        finished?.Invoke();
    }

    private void ShowTrouble(DownloadError trouble)
    {
        // What the next attempt mends at once is not worth a word.
        if (trouble == DownloadError.None)
            troubleSince = Clock.RealTime;
        TroubleNotice.Active = Clock.RealTime - troubleSince >= PatienceSeconds;
        foreach (var (cause, text) in TroubleTexts)
            text.Object.Active = cause == trouble;
    }

    private float ShowProgress()
    {
        var percentage = downloadService.GetDownloadProgress(PriorityLayer.Standard);
        if (percentage == shownPercentage)
            return percentage;

        shownPercentage = percentage;
        FillImage.FillAmount = percentage;
        Picture.FillAmount = float.Lerp(PictureSpan.X, PictureSpan.Y, percentage);
        PercentageText.Text = (MathF.Floor(percentage * 100) / 100).ToString("P0", CultureInfo.InvariantCulture);
        return percentage;
    }

    public sealed record Argument(Action OnDownloadFinished);
}
