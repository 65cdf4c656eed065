/*
 * Builds three popups that show a player what was received and registers them under their popup
 * keys. A builder makes a PopupFrame, fills its panel, and last adds the popup's component to the
 * frame's root with references to the labels, grids and lists it works with. The two popups with a
 * treasure chest start from WithChest, which prepares frame, ribbon and chest. Positions count
 * from the corner of the whole screen and not of the panel, so a child of the panel with top 530
 * begins at a y such as 626.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.Texts;
using Tidecall.Content.UI;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The popups that hand over rewards.</summary>
public sealed class RewardPopups : IContentModule
{
    public void Build(ContentWriter content)
    {
        content.Popup(SMItem.SMPopup.AfkRewardsPopup, Idle());
        content.Popup(SMItem.SMPopup.ObtainItemsPopup, Treasure());
        content.Popup(SMItem.SMPopup.AuthRewardPopup, Gift());
    }

    private static AfkRewardsPopup Idle()
    {
        English.Add("AfkRewardsPopup_Text_Welcome", "Ahoy, {name}!");
        var popup = new PopupFrame("Idle reward", top: 530, height: 945);
        var panel = popup.Panel;
        popup.Behind.Rays(Around(540, 400, 1200));
        PopUp(popup.Behind.Picture("idle-catch", Around(540, 340, 410)).UiRect);
        var welcome = popup.Ribbon("", "ribbon-coral", width: 832);
        // The ribbon starts blank and takes the welcome with the player's name at run time. With
        // tags off, a name that looks like markup is shown as typed.
        welcome.ReadsTags = false;

        // The star is 112 wide around x 164 and so ends at 220, 16 before the bar. It is kept as a
        // UiRect because the level number is written into its box below.
        var star = panel.Picture("icon-exp", Around(164, 812, 112)).UiRect;
        var bar = panel.Bar(At(236, 810, 732, 48), "exp");
        var crew = panel.Row(Centered(892, 856, 152), spacing: 62);
        panel.Text("Your crew hauled in", TextRole.CardTitle.In(Palette.SecondText), Centered(1084, 800, 44));
        var list = panel.ScrollList(At(112, 1138, 884, 256));
        popup.MainButton("Collect", width: 420).Closing();

        return popup.Root.Add(new AfkRewardsPopup
        {
            CharacterName = welcome,
            OfflineTime = Span(panel, 112, "icon-clock", "The nets were out for"),
            TeamTime = Span(panel, 548, "icon-team", "This crew has sailed for"),
            LevelNumber = star.Label(TextRole.Number.Sized(32), star.Box().Moved(0, 4)),
            LevelText = panel.Label(TextRole.CardTitle.Left, At(236, 762, 400, 42)),
            ExperienceGain = panel.Label(TextRole.CardTitle.Right.In(Color.Hex(0x7A3FC8)), At(668, 762, 300, 42)),
            ExperienceBar = bar,
            ExperienceText = bar.BarLabel(),
            Characters = crew.Add(new PoolBasedItemsContainer<CharacterSummaryView> { ItemTemplate = CrewCard() }),
            InventoryView = list.Content.ItemGrid(ItemContext.AfkReward, default),
            Sound = Tracks.Get("reward-open"),
        });
    }

    /// <summary>
    /// Makes the template that the crew's pool copies. The porthole is built inside a 152 by 152
    /// piece and then taken out of it, so that the template is the porthole alone, without the row
    /// around it.
    /// </summary>
    private static CharacterSummaryView CrewCard()
    {
        var card = Piece("Crew", 152, 152).AsRow().HeroPorthole(Size(152));
        card.Object.SetParent(null);
        return card;
    }

    /// <summary>
    /// Draws an icon, a fixed caption and a blank label for the time, and returns that label.
    /// Everything is offset from x, the well's left edge: at 112 the well ends at 532, and the
    /// second one at 548 leaves a gap of 16.
    /// </summary>
    private static Label Span(UiRect panel, float x, string icon, string caption)
    {
        var well = panel.Well(At(x, 626, 420, 106));
        well.Picture(icon, Around(x + 52, 679, 72));
        well.Text(caption, TextRole.Note.Left.Sized(24), At(x + 102, 640, 300, 36));
        return well.Label(TextRole.SailHeading.Left.Sized(34), At(x + 102, 670, 300, 48));
    }

    private static ObtainItemsPopup Treasure()
    {
        const float Magnified = 1.6f;
        var popup = WithChest("All yours!");

        // A long list grows more downward than upward, which leaves the chest its room.
        popup.Panel.Hold(new Vector2(0.5f, 0.59f));
        var list = popup.Panel.ScrollList(At(112, 752, 884, 500).Tall);
        var cell = ItemKit.CellOf(ItemContext.ObtainItemReward);
        // The list and this area both start at y 752 and take the same place, one for small cells
        // and one for a single big item. The area is 1.6 times the cell because the grid inside
        // keeps its normal size and is scaled afterwards: a cell 100 wide needs 160.
        var big = popup.Panel.Area("One item", Centered(752, cell.X * Magnified, cell.Y * Magnified));
        var one = big.ItemGrid(ItemContext.ObtainItemReward, Around(540, big.Box().MiddleY, cell.X, cell.Y));
        one.Object.LocalScale = new Vector3(Magnified);
        popup.MainButton("Collect", width: 420).Closing();
        return popup.Root.Add(new ObtainItemsPopup
        {
            ScrollViewRect = popup.Panel,
            ScrollView = list,
            SmallInventoryView = list.Content.ItemGrid(ItemContext.ObtainItemReward, default),
            BigContainer = big,
            BigInventoryView = one,
            Sound = Tracks.Get("reward-open"),
        });
    }

    private static AuthRewardPopup Gift()
    {
        var popup = WithChest("A gift for you!");
        // The panel takes its height from the rewards, and keep 0.5 holds its middle still, so
        // growth is shared evenly between top and bottom.
        popup.Panel.AsColumn(spacing: 0, new Padding(48, 108, 48, 92)).FitHeight(keep: 0.5f);
        var grid = popup.Panel.ItemGrid(ItemContext.ObtainItemReward, default);
        popup.MainButton("Collect", width: 420).Closing();
        return popup.Root.Add(new AuthRewardPopup { InventoryView = grid, Sound = Tracks.Get("reward-open") });
    }

    /// <summary>The chest and the ribbon follow the panel's upper edge.</summary>
    private static PopupFrame WithChest(string title)
    {
        var popup = new PopupFrame(title, top: 644, height: 700);
        popup.Behind.Rays(Around(540, 560, 1200));
        var chest = popup.Panel.Picture("treasure-chest", Around(540, 488, 420, 360)).UiRect;
        PopUp(chest);
        // Ribbon returns its label, so the ribbon itself is the label's parent.
        var ribbon = popup.Ribbon(title, "ribbon-coral", width: 792).Object.Parent!;
        // Gift turns the panel into a column after this method returns. Without these marks the
        // column would line up the chest and the ribbon with the rewards and count their height.
        chest.Add(new LayoutElement { IsIgnored = true });
        ribbon.Add(new LayoutElement { IsIgnored = true });
        return popup;
    }

    /// <summary>
    /// Plays once: the picture grows from 0.6 to 1.06 of its size in 0.24 seconds and settles at 1
    /// by 0.35, so it ends at the size it was laid out with.
    /// </summary>
    private static void PopUp(UiRect picture) =>
        picture.AddAnimation(new ClipBuilder("Pop up").Smooth().Scale("", (0, 0.6f), (0.24f, 1.06f), (0.35f, 1)));
}
