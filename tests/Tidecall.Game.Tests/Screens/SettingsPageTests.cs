/*
 * Drives the settings page through simulated taps and checks what the player sees, what reaches
 * the device and what survives a restart. OpenSettings starts a game, sails past the title and
 * waits until the page is in front, and three of the tests begin with it. The sign-in test walks
 * there from the title by itself. The device and the audio output are reached through static
 * Current members, so the tests hook into them only after their game has been opened.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.UI;
using Tidecall.Scripted;
using AccountLinkingRewardState = Tidecall.Proto.AccountLinkingRewardState;

namespace Tidecall.Game.Tests.Screens;

public sealed class SettingsPageTests
{
    public const string Invitation = "Sign in and get <color=#C8343F>100 pearls</color>!";

    /// <summary>
    /// Clips at least this long are left out of what the volume test records, so background tracks
    /// do not count as heard sounds.
    /// </summary>
    private const float LengthOfMusic = 10;

    /// <summary>
    /// Looked up anew at each use, because the restart test runs two games in turn and a kept
    /// reference would still point into the first.
    /// </summary>
    private static SettingsPageSettingsSheet Sheet => Scenes.Find<SettingsPageSettingsSheet>()!;

    [Fact]
    public void EverySettingIsKeptOverARestartAndTheLinksAndCopyButtonsWork()
    {
        // Both games get this folder, and it is what carries the settings from the first to the
        // second.
        var folder = Directory.CreateTempSubdirectory("tidecall-settings").FullName;
        using (var game = OpenSettings(new TestGame(folder)))
        {
            // Copies and opened links land here in the order they happen: index 0 is the version,
            // 1 the player ID, and the links follow from 2.
            List<string> handedOut = [];
            Device.Current.WriteClipboard = handedOut.Add;
            Device.Current.ShowInBrowser = link =>
            {
                handedOut.Add(link.OriginalString);
                // Only the terms link reports that no browser opened, which brings up the message
                // with its address further down.
                return link.OriginalString != game.Service<Model>().Settings.TermsOfServiceUrl;
            };
            game.TapElement(UiElementId.SettingsAppVersionId).TapElement(UiElementId.SettingsPlayerId);
            Assert.True(game.Shows($"Version {handedOut[0]}") && game.Shows($"Player ID {handedOut[1]}"));

            game.TapElement(UiElementId.SettingsPageMenuSettingsButton).TapElement(UiElementId.SettingsPageMenuAccountButton);
            game.TapElement(UiElementId.SettingsPageMenuSettingsButton).Run(0.5f);
            game.Tap("Help");
            game.Tap("Privacy policy");
            game.Tap("Terms of service");
            var links = game.Service<Model>().Settings;
            Assert.Equal([links.HelpCenterUrl, links.PrivacyPolicyUrl, links.TermsOfServiceUrl], handedOut[2..]);
            game.Run(0.5f);
            Assert.True(game.Shows($"No browser has opened. You can read it at {links.TermsOfServiceUrl}"));

            // The order matters. The music and UI sliders are tapped while sound is on and move to
            // about 0.5, then Mute all locks the sliders, so the later tap on the sounds slider
            // must leave it at 1.
            Component[] controls =
                [Sheet.HighFpsToggle, Sheet.HighResolutionToggle, Sheet.MusicVolumeSlider, Sheet.UiVolumeSlider, Sheet.MuteAllToggle];
            Array.ForEach(controls, game.Tap);
            game.Tap(Sheet.SoundsVolumeSlider);
        }

        using (var game = OpenSettings(new TestGame(folder)))
        {
            Assert.Equal((false, false, true), (Sheet.HighFpsToggle.IsOn, Sheet.HighResolutionToggle.IsOn, Sheet.MuteAllToggle.IsOn));
            var sliders = new[] { Sheet.MusicVolumeSlider, Sheet.SoundsVolumeSlider, Sheet.UiVolumeSlider };
            // Rounding to one decimal allows for a tap that lands slightly beside the middle.
            Assert.Equal([0.5f, 1, 0.5f], sliders.Select(slider => MathF.Round(slider.Value, 1)));
            Assert.DoesNotContain(sliders, slider => slider.Interactable);

            game.Tap("Switch hero");
            game.RunWithServerUntil(
                () => Scenes.Find<CharacterSelectionPage>() is not null && game.IsInFront(SMItem.SMScreen.CharacterSelectionPage));
            Assert.Empty(game.Problems);
        }

        // Reached only if all assertions held, so a failed run leaves its folder behind.
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void TheSlidersLetTheirChannelsBeHeardAndTheUnseenFightsStaySilent()
    {
        using var game = OpenSettings(new TestGame());
        game.TapElement(UiElementId.SettingsPageMenuSettingsButton).Run(2);
        // Keyed by voice, so a sound that lasts over many steps is held once, with its latest
        // volume.
        var (output, heard) = ((SilentOutput)AudioSystem.Current.Output, new Dictionary<Voice, float>());
        game.Stepped += () => output.Voices.Where(voice => voice is { Volume: > 0, Clip.Length: < LengthOfMusic }).ToList()
            .ForEach(voice => heard[voice] = voice.Volume);

        game.Service<MechanicsAvailabilityService>().Notifications.SetValue(false, priority: 100);
        game.Run(120, step: 0.05f);
        // Comparing names instead of a count makes a failure tell which clip was heard.
        Assert.Empty(heard.Keys.Select(voice => voice.Clip.Name));

        game.Tap(Sheet.SoundsVolumeSlider);
        game.Tap(Sheet.UiVolumeSlider);
        Assert.Equal(["hit-wood", "normal-click"], heard.Keys.Select(voice => voice.Clip.Name));
        // A tap in the middle leaves a slider near 0.5, so a sample played at full volume would
        // fall outside this range.
        Assert.All(heard.Values, volume => Assert.InRange(volume, 0.35f, 0.5f));
    }

    [Fact]
    public void TheInvitationToSignInEndsWithTheSignInAndWithTheGift()
    {
        using var game = OpenSettings(new TestGame());
        Assert.True(game.Shows(Invitation));
        game.Tap("Sign in");
        game.RunUntil(() => game.Shows("Signed in"));
        Assert.False(game.Shows(Invitation));

        // The gift is marked as claimed and the player made a guest again before the message goes
        // out, because the page is to judge by both when it hears of the change. Being a guest
        // alone would bring the invitation back.
        game.Service<PlayerState>().AccountLinkingRewardState = AccountLinkingRewardState.Claimed;
        game.Service<IAuthTokenWriter>().SetAuthCredentials(AuthProviderData.Guest(""));
        game.Service<IMessageHub>().PublishMessage(new Message.State.AuthLinkingChanged());
        game.Frames(2);
        Assert.False(game.Shows(Invitation));
    }

    [Fact]
    public void WhoSignsInOnTheTitleLandsOnTheSwitchesAndCanSignOut()
    {
        using var game = new TestGame().Start().ToTitle();
        // The first tap opens the login popup and the second, with the same label, confirms inside
        // it.
        game.Tap("Sign in");
        game.AwaitFront(SMItem.SMPopup.LoginPopup);
        game.Tap("Sign in");
        game.AwaitFront(SMItem.SMScreen.InitialPage);
        Assert.True(game.Shows("Sign out"));

        game.ToSea().ClosePopups().TapElement(UiElementId.SettingsButton).AwaitFront(SMItem.SMScreen.SettingsPage);
        Assert.True(Sheet.MuteAllToggle.Object.CanBeTapped());
        game.TapElement(UiElementId.SettingsPageMenuAccountButton).Run(0.5f);

        game.TapElement(UiElementId.AccountPageRedeemLoginRewardButton).TapElement(UiElementId.ConfirmationPopupChoice1);
        game.AwaitFront(SMItem.SMPopup.AuthRewardPopup);
        game.PressBack();
        game.AwaitFront(SMItem.SMScreen.SettingsPage);
        Assert.False(game.Shows("Collect"));

        game.Tap("Sign out");
        game.RunWithServerUntil(() => game.Shows("Play as guest"));
        Assert.Empty(game.Problems);
    }

    /// <summary>
    /// Returns the game it was given, so that a caller can create, open and own it in a single
    /// using statement.
    /// </summary>
    private static TestGame OpenSettings(TestGame game)
    {
        game.Start().ToSea().ClosePopups().TapElement(UiElementId.SettingsButton).AwaitFront(SMItem.SMScreen.SettingsPage);
        return game;
    }
}
