using System.Globalization;
using Tidecall.Game.Audio;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>A banner that says for two seconds by how much the hero's power has changed.</summary>
public sealed class PowerChangedOverlay : StandardFlowOverlay
{
    private static readonly TimeSpan Stay = TimeSpan.FromSeconds(2);

    [Inject] private AudioService audioService = null!;

    public SceneObject IncreaseStrips { get; init; } = null!;

    public SceneObject DecreaseStrips { get; init; } = null!;

    public Label Text { get; init; } = null!;

    public SceneObject IncreaseIcon { get; init; } = null!;

    public SceneObject DecreaseIcon { get; init; } = null!;

    public AnimatedView Director { get; init; } = null!;

    public UberUiComponent ExitButton { get; init; } = null!;

    public AudioTrack? IncreaseSound { get; init; }

    /// <summary>Queues the banner, unless there is no difference.</summary>
    public static void Announce(ScreenManager screenManager, long powerDifference)
    {
        if (powerDifference != 0)
            screenManager.EnqueueShowUIOverlay(SMItem.SMOverlay.PowerChangedOverlay, new Argument(powerDifference), TransitionType.Default);
    }

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        ExitButton.OnClick += HandleBackPressed;
    }

    public override void OnArgument(object? argument)
    {
        base.OnArgument(argument);
        UpdateState(((Argument)argument!).PowerDifference);
        ScheduleAutoClose(Stay);
    }

    private void UpdateState(long powerDifference)
    {
        IncreaseStrips.Active = IncreaseIcon.Active = powerDifference > 0;
        DecreaseStrips.Active = DecreaseIcon.Active = powerDifference < 0;
        Text.Text = powerDifference > 0 ? $"+{powerDifference}" : powerDifference.ToString(CultureInfo.InvariantCulture);
        if (powerDifference <= 0)
        {
            Director.Finish();
            return;
        }

        Director.Restart();
        audioService.Play(IncreaseSound);
    }

    // No record: the screen manager ignores a request with an equal argument, and a second equal gain would not be shown.
    public sealed class Argument(long powerDifference)
    {
        public long PowerDifference => powerDifference;
    }
}
