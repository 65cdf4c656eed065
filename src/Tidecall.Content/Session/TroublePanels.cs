/*
 * Builds the panels for connection and server trouble on one layer and puts that layer into the
 * loader scene. Sign lays out what they share, a tinted ground with a picture, title, text and
 * button, and returns these parts as a tuple. Each caller then hands the parts to its own
 * component on the panel's root, so a part added to Sign must also be passed on there.
 */
using Tidecall.Content.App;
using Tidecall.Content.Screens;
using Tidecall.Content.UI;
using Tidecall.Game.Session;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Session;

/// <summary>What the player sees when the connection or the server fails. It lies over all else, later panels on top.</summary>
public sealed class TroublePanels : IContentModule
{
    public void Build(ContentWriter content)
    {
        var layer = StartParts.Layer("Trouble panels", CanvasOrder.ErrorPanels);
        SlowConnection(layer.Area("Slow connection"));
        NoConnection(layer.Area("No connection"));
        Notice<ErrorPanel>(layer, "spot-error", Tone.Teal, icon: null);
        Notice<MaintenancePanel>(layer, "spot-maintenance", Tone.Gold, "icon-refresh");
        Notice<ForcedUpgradePanel>(layer, "spot-upgrade", Tone.Gold, icon: null);
        content.Scene(AppScenes.Names.Loader, layer);
    }

    private static void SlowConnection(UiRect root)
    {
        var slow = root.Area("Slow").Hidden();
        // The tint takes taps, so that nothing under it can be pressed while it shows.
        slow.Tint(Palette.Backdrop.WithAlpha(0.4f)).TakesTaps = true;
        var sign = slow.HudPanel(Centered(424, 680, 232));
        var line = sign.Row(Centered(448, 600, 88), spacing: 28);
        line.Throbber(Size(88));
        line.Label(TextRole.Heading, Size(0, 88)).Offline("connection_slow");
        var reload = sign.PlainButton("", Tone.Gold, Centered(580, 480, 128), "icon-refresh");
        reload.Caption().Offline("connection_reload");

        var lost = Sign(root, "spot-no-connection", Tone.Gold, "icon-refresh");
        lost.Title.Offline("DisconnectPopup_Text_Title");
        lost.Text.Offline("DisconnectPopup_Text_Description");
        lost.Button.Caption().Offline("connection_reload");
        root.Add(new UiGroup { Alpha = 0 });
        // Both contents start hidden, each under the same root, so that one can show without the
        // other. Their two reload buttons go into one list and so reach the same component.
        root.Add(new SlowConnectionFeedback
        {
            SlowConnectionContent = slow,
            NoConnectionContent = lost.Root.Hidden(),
            RetryConnectionButtons = [reload, lost.Button],
        });
    }

    private static void NoConnection(UiRect root)
    {
        var sign = Sign(root, "spot-no-connection", Tone.Gold, "icon-refresh");
        sign.Button.Caption().Offline("connection_retry");
        // The sign itself is not hidden here, as it is in the other panels; the root's alpha of 0
        // keeps it out of sight at the start.
        root.Add(new UiGroup { Alpha = 0 });
        root.Add(new NoConnectionPanel
        {
            ErrorMessageTitle = sign.Title,
            ErrorMessageContent = sign.Text,
            RetryConnectionButton = sign.Button,
        });
    }

    private static void Notice<T>(UiRect layer, string picture, Tone tone, string? icon) where T : NoticePanel, new()
    {
        var root = layer.Area(typeof(T).Name);
        var sign = Sign(root, picture, tone, icon);
        // The component sits on the root and only the sign below it is hidden, so hiding the
        // content does not hide the component too.
        root.Add(new T
        {
            Content = sign.Root.Hidden(),
            Title = sign.Title,
            Text = sign.Text,
            Button = sign.Button,
            ButtonLabel = sign.Button.Caption(),
        });
    }

    private static (UiRect Root, Label Title, Label Text, PressReleaseButton Button) Sign(
        UiRect parent, string picture, Tone tone, string? icon)
    {
        var root = parent.Area("Sign");
        root.Tint(Palette.Backdrop).TakesTaps = true;
        var panel = root.Panel(Centered(770, 872, 440).Middle);
        panel.AsColumn(spacing: 6, new Padding(46, 134, 46, 80), stretch: false).FitHeight(keep: 0.5f);
        panel.Picture(picture, Around(540, 730, 470, 352).Floating);
        var title = panel.Label(TextRole.SailHeading.Sized(46), Size(780, 64));

        // What a server says may have any length.
        var text = panel.Label(TextRole.Body.Sized(32) with { Fit = TextFit.WrapThenShrink }, Size(760, 0));
        // The label is given no height of its own: a short text still takes 156, a long one grows
        // to 1000, and only beyond that must it shrink.
        var room = text.UiRect.GetOrAdd<LayoutElement>();
        (room.MinHeight, room.MaxHeight) = (156, 1000);
        return (root, title, text, panel.PlainButton("", tone, Centered(1146, 480, 128).Bottom.Floating, icon));
    }
}
