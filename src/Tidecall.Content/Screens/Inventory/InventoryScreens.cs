/*
 * Builds the bag page and the question that precedes smelting everything, and registers each under
 * its navigation item. Both methods work the same way: they lay out the controls, then add one
 * view to the root and hand it the controls it drives. Texts left empty here are passed to the
 * view as labels. The grid's cell size comes from ItemKit, which also sizes the templates for the
 * inventory context, so the two stay in step.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The bag, and the question before all of it is smelted.</summary>
public sealed class InventoryScreens : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Page(SMItem.SMScreen.InventoryPage, Bag());
        content.Popup(SMItem.SMPopup.AutoSmeltConfirmationPopup, Question());
    }

    private static InventoryPage Bag()
    {
        var page = new PageFrame("Inventory", "Inventory", belowCurrencies: true);
        page.Root.Backdrop("harbour-background");
        var sheet = page.Sheet(top: 266);
        // Five columns need 5 × 170 + 4 × 14 = 906 of the 950 units; a sixth would need 1090. A
        // change to the inventory cell in ItemKit can therefore change the number of columns that
        // fit.
        var grid = sheet.VirtualGrid(At(68, 304, 950, 1146).Tall, ItemKit.CellOf(ItemContext.Inventory), spacing: 14, new Padding(0, 14));
        // Starts hidden and shares the grid's part of the sheet; the page receives both, as
        // EmptyState and InventoryView.
        var empty = sheet.Area("Empty", Centered(600, 760, 480).Middle).Hidden();
        empty.Picture("spot-empty-chest", Centered(600, 480, 360));
        empty.Text("Nothing in the bag. The sea will see to that.", TextRole.Note.Sized(30), Centered(976, 760, 90));
        sheet.Divider(At(84, 1450, 912, 3).Bottom);
        sheet.Picture("icon-inventory", Around(134, 1542, 88).Bottom);

        return page.Root.Add(new InventoryPage
        {
            BackButton = page.BackButton,
            InfoButton = page.InfoButton(),
            InventoryView = sheet.Add(
                new OptimizedComplexInventoryView { OptimizedScrollRect = grid, ScrollerContent = grid.EntriesContentContainer }),
            EmptyState = empty,
            AmountOfItemsText = sheet.Label(TextRole.SailHeading.Left.Sized(40), At(190, 1512, 340, 60).Bottom),
            AutoSmeltButton = sheet.Button("Smelt all", Tone.Teal, At(560, 1476, 432, 128).Bottom, "character-smelt")
                .WithId(UiElementId.AutoSmeltGearButton),
            SmeltSoundTrack = Tracks.Get("smelt"),
        });
    }

    private static AutoSmeltConfirmationPopup Question()
    {
        var popup = new PopupFrame("Smelt all", top: 712, height: 532).Flowing(top: 80, spacing: 16, keep: 0);
        popup.Behind.Picture("glow", Around(540, 500, 640));
        popup.Behind.Picture("character-cauldron", Around(540, 490, 400));
        var title = popup.Ribbon("", width: 656);
        popup.CloseButton();
        var message = popup.Panel.Label(TextRole.Body.Sized(32), Size(790, 0));
        var legendary = popup.Panel.Label(TextRole.Note.Bold.Sized(28).In(Palette.Worse), Size(790, 0));
        // The caption and the toggle are children of this row, so showing or hiding
        // AutoSmeltChoice takes both along.
        var choice = popup.Panel.Well(Size(760, 126)).AsRow(padding: new Padding(38, 0, 32, 0));
        choice.Text("“Smelt all” without asking", TextRole.CardTitle.Left.Sized(32), Size(0, 60).Growing);
        // The caption starts empty and is handed over as ButtonText.
        var button = popup.MainButton("", width: 460);
        return popup.Root.Add(new AutoSmeltConfirmationPopup
        {
            TitleText = title,
            MessageText = message,
            LegendaryText = legendary,
            AutoSmeltChoice = choice,
            AutoSmeltToggle = choice.Toggle(Size(144, 76)),
            AcceptButton = button,
            ButtonText = button.Caption(),
        });
    }
}
