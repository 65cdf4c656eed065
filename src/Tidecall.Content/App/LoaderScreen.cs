/*
 * Builds the interface of the loader scene: a seascape with a connection line and a sign-in panel
 * on it, and two separate layers that block touches and show loading. Build makes the screen
 * first, because Connecting and SignIn hang their parts on its body and TidecallLoader takes the
 * whole of it as its container. The components get their parts by reference here, so a part that
 * is replaced must be handed on again.
 */
using Tidecall.Content.Screens;
using Tidecall.Content.UI;
using Tidecall.Game.App;
using Tidecall.Game.Navigation;
using Tidecall.Game.Session;
using Tidecall.Proto;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.App;

/// <summary>What covers the window until the main scene is loaded, and the session's input blockers.</summary>
public sealed class LoaderScreen : IContentModule
{
    public void Build(ContentWriter content)
    {
        var screen = StartParts.Layer("Loader screen", CanvasOrder.LoaderScreen);
        var body = screen.Area("Body");
        body.Seascape();
        Connecting(body);
        SignIn(body);
        var loader = new SceneObject("Loader") { new TidecallLoader { LoaderScreenContainer = screen } };
        content.Scene(AppScenes.Names.Loader, screen, loader, TouchBlocker(), LoadingIndicator());
    }

    private static void Connecting(UiRect screen)
    {
        var line = screen.Row(Centered(1592, 900, 88).Bottom, spacing: 28).Named("Connecting");
        line.Throbber(Size(88));
        var text = line.Label(TextRole.Heading.Sized(38), Size(0, 88));
        // At zero alpha the whole line, throbber and text alike, is there but not seen until
        // something raises the group's alpha.
        line.Add(new UiGroup { Alpha = 0 });
        line.Add(new ConnectionPanel { ConnectionText = text });
    }

    private static void SignIn(UiRect screen)
    {
        var holder = screen.Area("Sign in");
        var panel = holder.Panel(At(64, 1490, 952, 352).Bottom, Surface.Navy).Hidden();
        panel.Ribbon("", Centered(1424, 680, 124)).Offline("loader_welcome");
        // Places count from the screen and not from the panel: 116 - 64 leaves 52 on the left, and
        // 952 - 848 - 52 leaves 52 on the right. The height is the button row, the gap and the
        // note: 128 + 22 + 52 = 202.
        var choice = panel.Column(At(116, 1580, 848, 202), spacing: 22, align: 0.5f);
        // Two buttons of 408 with a gap of 32 fill the 848 exactly, so a third provider needs
        // other sizes.
        var row = choice.Row(Size(848, 128), spacing: 32);
        Provider(row, AuthProviderType.Guest, Tone.Gold, "icon-character", "loader_play_as_guest");
        Provider(row, AuthProviderType.GooglePlayServices, Tone.Sail, "icon-account", "loader_sign_in");
        var note = choice.Label(TextRole.Note.OnNavy.Sized(27), Size(848, 52));
        note.Offline("loader_guest_note");
        // The wrapper sits on the holder, outside the hidden panel that it refers to, so hiding
        // the panel leaves the wrapper's own object as it is.
        holder.Add(new LoaderLoginPanelWrapper { Panel = panel.Add(new LoginPanel { Content = row }), GuestNote = note.Object });
    }

    private static void Provider(UiRect row, AuthProviderType type, Tone tone, string icon, string key)
    {
        var button = row.PlainButton("", tone, Size(408, 128), icon, textSize: 38);
        button.Caption().Offline(key);

        // Nobody is signed in while this panel shows, so the signed-in look has nothing to draw.
        var signedIn = button.UiRect.Area("Signed in").Hidden();
        button.Object.Add(new LoginPanelItem { Type = type, Button = button, NotLoggedInView = button.Content(), LoggedInView = signedIn });
    }

    private static UiRect TouchBlocker()
    {
        var layer = StartParts.Layer("Touch blocker", CanvasOrder.TouchBlocker);
        // The blocker is on the layer and its cover is a child that starts hidden, so the two can
        // be switched apart.
        layer.Add(new Blocker { Cover = layer.TapCatcher().Hidden() });
        return layer;
    }

    /// <summary>Its place is low, because the pages that load have what they show in their middle.</summary>
    private static UiRect LoadingIndicator()
    {
        var layer = StartParts.Layer("Loading indicator", CanvasOrder.Throbber);
        layer.Add(new UiGroup());
        layer.TapCatcher();
        var sign = layer.Picture("porthole", Around(540, 1604, 124).Bottom).UiRect;
        // Has the same centre as the porthole, so move both together; 76 within 124 leaves a rim
        // of 24 all round.
        sign.Throbber(Around(540, 1604, 76));
        layer.Add(new LoadingFeedback { ThrobberGroup = sign.Add(new UiGroup { Alpha = 0 }) });
        return layer;
    }
}
