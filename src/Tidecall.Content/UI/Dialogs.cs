/*
 * Builds the templates of four popups and a toast, and registers each under its screen manager
 * name. Titles and most captions are left empty, since the texts arrive when a dialog is opened.
 * Each builder therefore lays out labels and containers and hands them to the popup's component,
 * through which the game's code fills them. Where the number of entries varies, a single item is
 * built apart from the popup and given to a container as its template.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.UI;

/// <summary>The dialogs that any screen can open with texts of its own.</summary>
public sealed class Dialogs : IContentModule
{
    private static TextRole Message => TextRole.Body.Sized(32);

    public void Build(ContentWriter content)
    {
        content.Popup(SMItem.SMPopup.ChoicePopup, Choice());
        content.Popup(SMItem.SMPopup.DynamicContentChoicePopup, ChoiceWithContent());
        content.Popup(SMItem.SMPopup.ConfirmationPopup, Confirmation());
        content.Popup(SMItem.SMPopup.InfoPopup, Information());
        // It lies in the top layer but takes no taps, so whatever is beneath stays usable.
        content.Overlay(SMItem.SMOverlay.ToastNotificationOverlay, Toast(), OverlayLayer.Top, takesTaps: false);
    }

    private static ChoicePopup Choice()
    {
        var popup = new PopupFrame("Choice", top: 560, height: 760).Flowing(bottom: 56, spacing: 32);
        var title = popup.Ribbon("", "ribbon-coral");
        popup.CloseButton();
        var message = popup.Panel.Label(Message, Size(800, 0));
        // Choices adds its column to the panel here, after the message, and so the buttons flow
        // below the text.
        return popup.Root.Add(new ChoicePopup { Title = title, MessageLabel = message, ButtonsContainer = Choices(popup) });
    }

    private static DynamicContentChoicePopup ChoiceWithContent()
    {
        var popup = new PopupFrame("Choice", top: 560, height: 760).Flowing(top: 118);
        var title = popup.Ribbon("", width: 780);
        popup.CloseButton();
        // Left empty for the content that the caller supplies.
        var holder = popup.Panel.Column(Size(840, 0), stretch: false);

        var cell = Piece("Choice", 420, 128);
        var button = cell.Button("", Tone.Gold, cell.Box());
        // Both skins are the large kind, which fits because the cell's height of 128 is above the
        // 104 up to which the kit makes a button small. A cell of 104 or less would need isSmall
        // passed to Skin, or the skins would not match the button's other measures.
        var item =
            cell.Add(new ChoicePopupItem { Button = button, Text = button.Caption(), Skin = Skin(Tone.Gold), LastSkin = Skin(Tone.Sail) });
        // The row is centred on the panel's lower edge and floats outside the flow, so 64 of its
        // 128 hang below the panel. Two cells of 420 and the gap of 32 take 872 of the 880; a
        // third would not fit at that width.
        var choices = popup.Panel.Row(Around(ScreenWidth / 2, popup.Panel.Box().EndY, 880, 128).Bottom.Floating, spacing: 32)
            .Add(new ChoicePopupItemContainer { ItemTemplate = item });
        return popup.Root.Add(new DynamicContentChoicePopup { Title = title, ContentContainer = holder, ButtonsContainer = choices });
    }

    private static ChoicePopupItemContainer Choices(PopupFrame popup)
    {
        // Stacked in a column here, so the cells can be 700 wide and their number isn't bound by
        // the panel's width. The same rule about large skins holds.
        var cell = Piece("Choice", 700, 128);
        var button = cell.Button("", Tone.Teal, cell.Box());
        var item =
            cell.Add(new ChoicePopupItem { Button = button, Text = button.Caption(), Skin = Skin(Tone.Teal), LastSkin = Skin(Tone.Sail) });
        return popup.Panel.Column(Size(700, 0), spacing: 18).Add(new ChoicePopupItemContainer { ItemTemplate = item });
    }

    private static ConfirmationPopup Confirmation()
    {
        // The bottom padding of 136 keeps the flowing texts clear of the main button. The title is
        // a wrapping label in the panel, as there is no ribbon.
        var popup = new PopupFrame("Confirmation", top: 760, height: 372, width: 872).Flowing(top: 64, bottom: 136, spacing: 16);
        popup.CloseButton();
        var title = popup.Panel.Label(TextRole.SailHeading.Sized(46).Wrapping, Size(740, 0));
        var message = popup.Panel.Label(Message, Size(740, 0));
        var button = popup.MainButton("");
        // Unlike the button of the information popup, this one isn't marked as closing; what a tap
        // does is left to the popup's component, which also gets the caption to set.
        return popup.Root.Add(
            new ConfirmationPopup { Title = title, MessageLabel = message, ConfirmButton = button, Confirm = button.Caption() });
    }

    private static InfoPopup Information()
    {
        // The template of one row, made outside the popup; the pool-based container below holds it
        // as its ItemTemplate.
        var cell = Piece("Row", 840, 160).Faced("card-sail").AsColumn(spacing: 4, new Padding(32, 20, 32, 32));
        var row = cell.Add(new InfoPopupItem
        {
            Title = cell.Label(TextRole.CardTitle.Left.Sized(32).Wrapping),
            MessageLabel = cell.Label(TextRole.Body.Left),
        });

        var popup = new PopupFrame("Information", top: 560, height: 800).Flowing(bottom: 96);
        var title = popup.Ribbon("");
        popup.CloseButton();
        var rows = popup.Panel.Column(Size(840, 0)).Add(new PoolBasedItemsContainer<InfoPopupItem> { ItemTemplate = row });
        // Its text is fixed and it closes the popup by itself, so InfoPopup needs no reference to
        // it.
        popup.MainButton("Got it").Closing();
        return popup.Root.Add(new InfoPopup { Title = title, Rows = rows });
    }

    private static ToastNotificationOverlay Toast()
    {
        var screen = Screen("Toast");
        var sign = screen.Area("Sign", Centered(136, 740, 88)).Faced("plaque").AsRow(padding: new Padding(48, 0, 48, 8));
        // The sign grows with its message between these limits. Less the padding of 48 on either
        // side, the text has 644 to 920 to itself.
        sign.FitWidth(min: 740, max: 1016);
        return screen.Add(new ToastNotificationOverlay { MessageText = sign.Label(TextRole.CardTitle.OnNavy.Sized(32)) });
    }
}
