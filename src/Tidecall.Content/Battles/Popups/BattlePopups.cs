/*
 * Builds the layouts of two battle popups and of a skill reward card, and hands the parts that
 * change to view components. Build registers each finished popup under its key. Parts join their
 * parent as they are made, so the order of calls, even inside an object initialiser, settles what
 * lies above or after what. Option makes the rows of the first popup; Headline, Income and Section
 * make pieces of the second.
 */
using Tidecall.Content.Screens;
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Battles;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Battles;

/// <summary>The popup before a quick battle, and the one after a boss.</summary>
public sealed class BattlePopups : IContentModule
{
    private const float InnerWidth = 840;

    public void Build(ContentWriter content)
    {
        content.Popup(SMItem.SMPopup.QuickBattleInitialization, QuickBattle());
        content.Popup(SMItem.SMPopup.BossFightResultPopup, BossResult());
    }

    /// <summary>The card of a skill among a boss's rewards.</summary>
    public static SkillBossRewardItemView SkillReward(UiRect cell)
    {
        cell.Card();
        // Lies over the plain card and goes to the view as NewSkillLook. It has to come before the
        // icon and the texts, or it would cover them.
        var gold = cell.Card(surface: Surface.Gold);
        // There is no picture yet, so the icon starts hidden. Its 110 fits inside the ring's 134
        // around the same centre.
        var icon = cell.Picture(null, Around(84, 80, 110)).Hidden();
        cell.Picture("skill-ring", Around(84, 80, 134));
        return cell.Add(new SkillBossRewardItemView
        {
            Icon = icon,
            NewSkillLook = gold,
            NameText = cell.Label(TextRole.CardTitle.Left, At(164, 18, 230, 42)),
            SkillLevelText = cell.Label(TextRole.Note.Left, At(164, 58, 230, 36)),
            SkillRewardTypeText = cell.Label(TextRole.CardTitle.Left.Sized(28).In(Palette.Better), At(164, 92, 230, 40)),
        });
    }

    private static QuickBattleInitializationPopup QuickBattle()
    {
        var popup = new PopupFrame("Quick battle", top: 662, height: 852);
        // The first and last keys are both -0.8, so the loop closes without a jump.
        popup.Behind.Picture("quick-battle-boat", Centered(226, 900, 400)).UiRect.AddAnimation(
            new ClipBuilder("Rock").Looping().Smooth().Roll("", (0, -0.8f), (0.5f, 0.8f), (1, -0.8f)));
        popup.Ribbon("Quick battle");
        popup.CloseButton();
        // Carries the same id as the Start button below and starts hidden; the popup component
        // gets both, as FreeButton and StartButton.
        var free = popup.MainButton("Free", width: 500).WithId(UiElementId.QuickBattleStartButton).Hidden();

        var price = popup.Panel.Row(Centered(1296, InnerWidth, 72), spacing: 14);
        var wording = TextRole.CardTitle.Sized(28).In(Palette.SecondText);
        // The row keeps the order of making: both captions, then the icon and the count from the
        // initialiser below. The second caption starts hidden and serves as IsFreeState.
        var (due, later) = (price.Text("Price", wording), price.Text("Next one:", wording).Hidden());
        return popup.Root.Add(new QuickBattleInitializationPopup
        {
            MessageText = popup.Panel.Label(TextRole.Body.Sized(30), Centered(748, InnerWidth, 72)),
            AutoSmeltToggle = Option(popup.Panel, 0, "icon-dust", "Smelt weak gear", "Turns spare finds into tide dust"),
            AutoChallengeToggle = Option(popup.Panel, 1, "icon-boss", "Challenge bosses", "Fights the next bosses by itself"),
            SkipAnimationsToggle = Option(popup.Panel, 2, "icon-skip", "Skip the show", "Straight to the treasure"),
            PriceCaption = due.Object,
            PricePanel = price.Add(new PricePanel
            {
                IsFreeState = later.Object,
                Icon = price.Picture(null, Size(60)),
                Count = price.Label(TextRole.SailHeading.Amount.Sized(44)),
            }),
            FreeButton = free,
            StartButton = popup.MainButton("Start", icon: "icon-quick-battle", width: 500).WithId(UiElementId.QuickBattleStartButton),
        });
    }

    private static Toggle Option(UiRect panel, int index, string icon, string title, string note)
    {
        // Rows are 132 high and 148 apart, which leaves gaps of 16. Indexes 0 to 2 give 838, 986
        // and 1134, so the last row ends at 1266, above the price row at 1296; a fourth would
        // overlap it.
        var y = 838 + 148 * index;
        var card = panel.Card(Centered(y, InnerWidth, 132));
        // The parts of the card are placed in the panel's coordinates, hence the y in each.
        card.Picture(icon, Around(186, y + 62, 84));
        card.Text(title, TextRole.CardTitle.Left, At(248, y + 22, 520, 44));
        card.Text(note, TextRole.Note.Left, At(248, y + 62, 520, 38));
        return card.Toggle(Around(862, y + 60, 136, 72));
    }

    private static BossFightResultPopup BossResult()
    {
        var popup = new PopupFrame("Boss result", top: 798, height: 736);
        // Both outcomes are built in full, and the popup component gets each as one object, so
        // whatever belongs to one outcome has to go under its area.
        var victory = popup.Behind.Area("Victory");
        victory.Rays(Around(540, 510, 1240));
        Headline(victory, "Victory!", "ribbon-gold");
        var defeat = popup.Behind.Area("Defeat");
        defeat.Picture("defeat-rain", Centered(320, 1000, 560));
        Headline(defeat, "Washed away", "ribbon-navy");

        var panel = popup.Panel.AsColumn(spacing: 18, new Padding(56, 62, 56, 64), stretch: false).FitHeight();
        panel.Tappable(pressedScale: 1).Closing();
        var incomes = panel.Row(Size(InnerWidth, 116), spacing: 32);
        var (experience, experienceBoost) = Income(incomes, "icon-exp", "Experience a minute");
        var (coins, coinsBoost) = Income(incomes, "icon-coin", "Coins a minute");
        panel.Text("Tap to sail on", TextRole.Heading.Sized(36), Centered(1572, 600, 56).Bottom.Floating).Object.Add(new Pulse());

        (Vector3, float)[] places = [.. new[] { 2.35f, 0.72f, -0.9f, -2.52f }.Select(x => (Vector3.UnitX * x, -5 * x))];
        // The initialiser also fills the column: advice, treasure and skills stand below the
        // incomes in the order of these lines. Each hero place pairs an x with -5 times that x, so
        // 2.35 gets -11.75 and -2.52 gets 12.6, opposite signs on the two sides.
        return popup.Root.Add(new BossFightResultPopup
        {
            VictoryView = victory,
            DefeatView = defeat,
            ExperienceText = experience,
            ExperienceBoostText = experienceBoost,
            SoftCurrencyText = coins,
            SoftCurrencyBoostText = coinsBoost,
            AdviceText = panel.Label(TextRole.Body.Sized(31), Size(InnerWidth, 128)),
            InventoryView = Section(panel, "Treasure").ItemGrid(ItemContext.BossFightReward, Size(InnerWidth, 0)),
            SkillInventoryView = Section(panel, "Skills").ItemGrid(ItemContext.BossFightSkillReward, Size(InnerWidth, 0), spacing: 16),
            CharacterView = popup.Body.HeroStage(
                Centered(300, 1080, 560), new Shot(PixelsPerMetre: 130, GroundY: 830), slots: places),
            VictorySoundTrack = Tracks.Get("victory"),
            DefeatSoundTrack = Tracks.Get("defeat"),
        });
    }

    private static void Headline(UiRect view, string text, string ribbon) =>
        view.Ribbon(text, Centered(200, 900, 186), ribbon).FontSize = 88;

    private static (Label Total, Label Boost) Income(UiRect row, string icon, string caption)
    {
        // Two wells of 404 and the row's spacing of 32 make up InnerWidth, 840, so these numbers
        // change together.
        var well = row.Well(Size(404, 116));
        well.Picture(icon, Around(54, 58, 72));
        well.Text(caption, TextRole.Note.Left.Sized(28), At(100, 14, 292, 40));
        var line = well.Row(At(100, 48, 292, 52), spacing: 12, align: 0);
        return (line.Label(TextRole.SailHeading.Amount), line.Label(TextRole.CardTitle.Amount.In(Palette.Better)));
    }

    private static UiRect Section(UiRect panel, string title)
    {
        var section = panel.Column(Size(InnerWidth, 0), spacing: 6).Named(title);
        var heading = section.Area("Heading", Size(InnerWidth, 56));
        // The lines cover 0 to 310 and 530 to 840. The title's box, 200 wide around 420, covers
        // 320 to 520 and so keeps 10 clear on each side.
        heading.Divider(At(0, 28, 310, 2));
        heading.Divider(At(InnerWidth - 310, 28, 310, 2));
        heading.Text(title, TextRole.CardTitle.In(Palette.SecondText), Around(InnerWidth / 2, 28, 200, 48));
        return section;
    }
}
