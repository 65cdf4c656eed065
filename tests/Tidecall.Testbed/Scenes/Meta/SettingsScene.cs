/*
 * Walks one game from the title to the settings, signing in along the way. The order matters: the
 * title's popup is left before going to sea, and the conflicting sign-in is declined before the
 * plain one is made.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The sign-in popup of the title, both sheets of the settings, and a sign-in with and without a conflict.</summary>
public sealed class SettingsScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().ToTitle();
        Step("look at the sign-in");
        game.Tap("Sign in");
        game.AwaitFront(SMItem.SMPopup.LoginPopup);
        Picture("login");
        game.PressBack();

        Step("open the settings");
        game.ToSea().ClosePopups();
        game.TapElement(UiElementId.SettingsButton);
        game.AwaitFront(SMItem.SMScreen.SettingsPage);
        game.Run(0.5f);
        Picture("account");

        Step("sign in to an account that is taken");
        // Control stays down from before the tap until the conflict popup is in front, and is
        // released ahead of the second sign-in, which has to run without it.
        Input.Queue.PressKey(Key.LeftControl);
        game.Tap("Sign in");
        game.AwaitFront(SMItem.SMPopup.ProfileConflictPopup);
        Input.Queue.ReleaseKey(Key.LeftControl);
        Picture("conflict");
        game.Tap("Stay here");

        Step("sign in");
        game.Tap("Sign in");
        game.RunUntil(() => game.Shows("Collect"));
        game.Run(1);
        Picture("signed-in");

        Step("turn the settings");
        var sheet = Scenes.Find<SettingsPageSettingsSheet>()!;
        // The sheet was looked up before this switch, and the pause lets the switch play out
        // before its controls are tapped.
        game.Tap(Scenes.Find<SettingsPageMenuBar>()!.Buttons[1].Button);
        game.Run(0.4f);
        game.Tap(sheet.MusicVolumeSlider);
        game.Tap(sheet.HighResolutionInfoButton);
        game.Run(0.4f);
        Picture("switches");
    }
}
