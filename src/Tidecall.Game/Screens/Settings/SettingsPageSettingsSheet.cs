/*
 * Connects toggles and sliders to saved settings. OnCreated binds each control: it takes the
 * stored value first, and from then on each change is written back. Muting also locks the three
 * volume sliders through FollowMute. The info buttons get timed tooltips, and the link buttons
 * open addresses from the model's settings.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Config;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Picture, sound and the links to help and to the legal texts. It only stores the settings; whoever applies them listens to those.</summary>
public sealed class SettingsPageSettingsSheet : SlidingSheet
{
    private static readonly TimeSpan InfoDuration = TimeSpan.FromSeconds(3.5);

    [Inject] private Model model = null!;
    [Inject] private IGameSettings settings = null!;
    [Inject] private AudioService audio = null!;
    [Inject] private SystemUtilsService systemUtils = null!;

    public UberUiComponent HelpCenterButton { get; init; } = null!;

    public UberUiComponent PrivacyPolicyButton { get; init; } = null!;

    public UberUiComponent TermsOfServiceButton { get; init; } = null!;

    public Toggle HighFpsToggle { get; init; } = null!;

    public Toggle HighResolutionToggle { get; init; } = null!;

    public Toggle MuteAllToggle { get; init; } = null!;

    public SoundSlider MusicVolumeSlider { get; init; } = null!;

    public SoundSlider SoundsVolumeSlider { get; init; } = null!;

    public SoundSlider UiVolumeSlider { get; init; } = null!;

    public UberUiComponent HighFpsInfoButton { get; init; } = null!;

    public UberUiComponent HighResolutionInfoButton { get; init; } = null!;

    protected override void OnCreated()
    {
        Bind(HighFpsToggle, settings.HighFps, PlayConfirmation);
        Bind(HighResolutionToggle, settings.HighResolution, PlayConfirmation);
        // Muting leaves the stored volumes alone, so they are still there when it is switched off.
        Bind(MuteAllToggle, settings.MuteAll, FollowMute);
        Bind(MusicVolumeSlider, settings.MusicVolume);
        Bind(SoundsVolumeSlider, settings.SoundsVolume, sample: "hit-wood");
        Bind(UiVolumeSlider, settings.UiVolume, sample: "normal-click");
        // The handler above runs only on a change, so the sliders need this call to start out
        // right when the sound is already muted.
        FollowMute();
        Explain(HighFpsInfoButton, "SettingsPage_InfoButton_HighFps_Description", TooltipOrientation.Up);
        Explain(HighResolutionInfoButton, "SettingsPage_InfoButton_HighResolution_Description", TooltipOrientation.UpLeft);
        // The address is read at the click, not when the handler is attached.
        HelpCenterButton.OnClick += () => systemUtils.OpenLink(model.Settings.HelpCenterUrl);
        PrivacyPolicyButton.OnClick += () => systemUtils.OpenLink(model.Settings.PrivacyPolicyUrl);
        TermsOfServiceButton.OnClick += () => systemUtils.OpenLink(model.Settings.TermsOfServiceUrl);
    }

    private static void Bind(Toggle toggle, ReactiveSavedProperty<bool> setting, Action afterChange)
    {
        // Set before the handler is attached, so that showing the stored value neither writes it
        // back nor plays the confirmation.
        toggle.IsOn = setting.Value;
        toggle.Changed += isOn =>
        {
            setting.Value = isOn;
            // Has to follow the write, because FollowMute reads the setting and not the toggle.
            afterChange();
        };
    }

    /// <param name="sample">Sounds at every tenth of the way, for a channel that is otherwise silent on this page.</param>
    private void Bind(SoundSlider slider, ReactiveSavedProperty<float> setting, string? sample = null)
    {
        slider.Value = setting.Value;
        slider.OnValueChanged += volume =>
        {
            // Compares with the setting while it still holds the previous volume, so it must stand
            // before the write. Going from 0.38 to 0.41 turns 3 into 4 and plays the sample, and
            // so does the way back. From 0.41 to 0.48 both give 4 and it stays silent. Without
            // this check a drag would start the sample at every small step.
            var passesTenth = (int)(volume * 10) != (int)(setting.Value * 10);
            setting.Value = volume;
            if (passesTenth && sample is not null)
                audio.Play(sample);
        };
    }

    private static void Explain(UberUiComponent button, string key, TooltipOrientation side) =>
        button.Tooltip.SetData(AvailabilityConditionTooltipData.ByLocalizationKey(key, side, InfoDuration), priority: 0);

    private void PlayConfirmation() => audio.Play("ui-click-confirm");

    /// <summary>
    /// All three sliders get the same value, the opposite of the stored mute setting.
    /// </summary>
    private void FollowMute() => MusicVolumeSlider.Interactable = SoundsVolumeSlider.Interactable = UiVolumeSlider.Interactable =
        !settings.MuteAll.Value;
}
