/*
 * Lays out the page shown while bundles download and registers it with its component, which gets
 * the two fill pictures, the percentage and the trouble notice. Build adds everything to one
 * screen from back to front, so the order of its calls matters.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Bundles;
using Tidecall.Game.Navigation;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Bundles;

/// <summary>The sea fills a bottle while the first bundles arrive.</summary>
public sealed class DownloadScreen : IContentModule
{
    /// <summary>
    /// Each entry becomes a text of its own in Build, which adds "We keep trying." to it, so the
    /// sentences here must read well before that.
    /// </summary>
    private static readonly Dictionary<DownloadError, string> Troubles = new()
    {
        [DownloadError.InsufficientSpace] = "The disk is full, or the game may not write to it. Please make some room.",
        [DownloadError.NetworkUnstable] = "The content server gives no answer. Please check your connection.",
        [DownloadError.ServerError] = "The content server lacks something that the game needs.",
        [DownloadError.Other] = "The game has no usable address of its content server.",
    };

    public void Build(ContentWriter content)
    {
        var screen = Screen("Download");
        screen.Backdrop("chart-background");
        screen.Picture("glow", Around(540, 900, 1200).Middle).Color = Color.Hex(0xBFEFFF, 0.3f);
        screen.Picture("oriska-pleased", Around(780, 1650, 600, 675).Bottom);
        screen.Text("Filling the sea", TextRole.Title.Sized(68), Centered(406, 900, 100).Middle);
        screen.Text("Every wave is put in by hand. This happens only once.", TextRole.Note.OnNavy.Sized(31), Centered(516, 960, 50).Middle);

        var bottle = screen.Area("Bottle", Around(540, 880, 1000, 470).Middle);
        // The sea goes between the back and the front of the bottle, so these three calls must
        // keep their order.
        bottle.Picture("bottle-back");
        var sea = bottle.Picture("bottle-fill");
        bottle.Picture("bottle-front");

        var bar = screen.Area("Bar", Centered(1230, 860, 80).Middle).Faced("bar-large");
        var fill = bar.Picture("bar-fill-gold", bar.Box().Inset(14));
        fill.Fill = ImageFill.Bar;
        var percentage = screen.Label(TextRole.Title, Centered(1312, 400, 72).Middle);

        var notice = screen.HudPanel(Centered(150, 920, 200).Middle);
        notice.Picture("spot-no-connection", Around(200, 250, 170));
        // All the texts share one place in the notice and start hidden, so they would overlap if
        // more than one were shown. The component gets them keyed by error, and the notice around
        // them starts hidden as well.
        var troubles = Troubles.ToDictionary(
            trouble => trouble.Key,
            trouble => notice.Text($"{trouble.Value} We keep trying.", TextRole.Body.OnNavy.Sized(30), At(310, 170, 650, 160)).Hidden());

        content.Page(SMItem.SMScreen.BundlesDownloadPage, transition: null, template: screen.Add(new BundlesDownloadPage
        {
            FillImage = fill,
            Picture = sea,
            PictureSpan = new Vector2(0.08f, 0.91f),
            PercentageText = percentage,
            TroubleNotice = notice.Hidden(),
            TroubleTexts = troubles,
        }));
    }
}
