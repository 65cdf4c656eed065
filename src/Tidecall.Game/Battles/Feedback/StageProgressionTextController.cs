/*
 * Shows a newly reached stage number as a text in the world that rises, waits and falls back. A
 * hidden popup or a direct call to Play starts it; Play waits out a delay, Leap runs the movement
 * and Hide ends it. The field animationTween holds first the delay and then the leap, so killing
 * it stops whichever is under way. The text is registered as a movable object of the world from
 * Leap until Hide.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>The number of a newly reached stage, which leaps out of the water ahead of the fleet and sinks again.</summary>
public sealed class StageProgressionTextController : ComponentSubscriber, IMessageReceiver<Message.ScreenManager.PopupHidden>
{
    [Inject] private readonly WorldManager worldManager = null!;
    [Inject] private readonly MainStageService mainStageService = null!;
    [Inject] private readonly AudioService audioService = null!;

    private Tween? animationTween;

    public Label Text { get; init; } = null!;
    public SceneObject SplashVfxContainer { get; init; } = null!;
    public SceneObject SplashVfxTemplate { get; init; } = null!;
    public AudioTrack Sound { get; init; } = null!;

    public bool IsPlaying { get; private set; }

    public float DisplayTextDelay { get; init; }

    /// <summary>The seconds of the rise, and again of the fall.</summary>
    public float DisplayTextAnimationTime { get; init; }

    /// <summary>The seconds of the fade during the fall.</summary>
    public float HideTextAnimationTime { get; init; }

    /// <summary>The seconds between rise and fall.</summary>
    public float DisplayTextAnimationDuration { get; init; }

    public float AnimationStartBoatOffsetZ { get; init; }
    public float AnimationStartPointOffsetY { get; init; }
    public float AnimationEndPointOffsetY { get; init; }
    public float SplashVfxAppearDelay { get; init; }
    public float SplashVfxDisappearDelay { get; init; }

    public MessageAction OnMessageReceived(Message.ScreenManager.PopupHidden message, bool consumed)
    {
        // A boss result counts only if it leads on and no region transition is running. The popup
        // for an unlocked region is recognised by its name instead and has no such condition.
        var wasStageWon = message.Element is BossFightResultPopup { LeadsOn: true } && !worldManager.IsInRegionTransition;
        if (wasStageWon || message.Element.Name == SMItem.SMPopup.RegionUnlockedPopup)
            Play(mainStageService.CurrentStage.StageNumber);
        return MessageAction.Ignored;
    }

    public void Play(int stageNumber)
    {
        // A second call starts the display over. The old tween has to stop first, or it would go
        // on moving the text; Hide then clears the registration and the visible text that an
        // interrupted leap leaves behind.
        animationTween?.Kill();
        Hide();
        // Set after Hide, which clears it. It is therefore already true during the delay, before
        // there is anything to see.
        IsPlaying = true;
        Text.Text = $"Stage: {stageNumber}";
        animationTween = Tween.Sequence(this).AppendInterval(DisplayTextDelay).OnComplete(Leap);
    }

    private void Leap()
    {
        var fleet = worldManager.Player.GetPlayerPosition();
        var (low, high) = (fleet.Y + AnimationStartPointOffsetY, fleet.Y + AnimationEndPointOffsetY);
        // With a rise of 0.5 seconds and a pause of 2, the fall begins at 2.5 and ends at 3.
        var fall = DisplayTextAnimationTime + DisplayTextAnimationDuration;

        worldManager.RegisterMovableObject(Object);
        audioService.Play(Sound, AudioVolumeGroups.Main);
        // Made transparent before it is activated, so that the text doesn't flash up at full
        // strength.
        Text.Color = Text.Color.WithAlpha(0);
        Text.Object.Active = true;
        Object.Position = new Vector3(fleet.X, low, fleet.Z + AnimationStartBoatOffsetZ);

        animationTween = Tween.Sequence(this)
            .Insert(0, Move(low, high).SetEase(Ease.OutBack))
            .Join(Text.TweenAlpha(1, DisplayTextAnimationTime).SetEase(Ease.OutQuart))
            .Join(Splash(SplashVfxAppearDelay))
            .Insert(fall, Move(high, low).SetEase(Ease.InBack))
            .Join(Text.TweenAlpha(0, HideTextAnimationTime).SetEase(Ease.InQuint))
            .Join(Splash(SplashVfxDisappearDelay))
            .OnComplete(Hide);
    }

    /// <summary>
    /// Sets only the height and reads X and Z anew at each step, so the tween doesn't undo the
    /// drift.
    /// </summary>
    private Tween<float> Move(float from, float to) =>
        Tween.Between(this, from, to, DisplayTextAnimationTime, height => Object.Position = Object.Position with { Y = height });

    // Where the text is by then: it has drifted with the world.
    private Tween Splash(float delay) => Tween.Sequence(this).AppendInterval(delay).AppendCallback(
        () => SplashVfxTemplate.Copy(SplashVfxContainer, beforeWaking: splash => splash.Position = Object.Position with { Y = 0 }));

    private void Hide()
    {
        worldManager.UnregisterMovableObject(Object);
        Text.Object.Active = IsPlaying = false;
    }
}
