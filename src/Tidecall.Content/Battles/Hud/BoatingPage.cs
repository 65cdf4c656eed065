/*
 * Builds the main page over the sea and registers it as the boating screen. Build lays out three
 * areas, fills the hud with buttons and panels, and hands the finished parts to one BoatingScreen.
 * Small builders make the recurring shapes: SideButton and FightButton for the portholes, Hero for
 * portraits, Skill for a slot in the dock. Places are given in the page's coordinates even for
 * nested parts, so a child does not count from its parent's corner. Parts that depend on the state
 * of the game start hidden.
 */
using Tidecall.Content.Screens;
using Tidecall.Content.UI;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;
using Mechanics = Tidecall.Game.Meta.MechanicsAvailabilityService;

namespace Tidecall.Content.Battles;

/// <summary>What lies over the sea: the crew on the left, the ways to other pages on the right, and the dock above the menu.</summary>
public sealed class BoatingPage : IContentModule
{
    /// <summary>
    /// SideX is a centre: with a size of 136 the buttons reach 998 + 68 = 1066.
    /// </summary>
    private const float SideX = 998, SideSize = 136, DockY = 1556, FightButtonSize = 172;

    public void Build(ContentWriter content)
    {
        var screen = Screen("Boating");
        // The areas are made from left to right, so the battle comes first, then the hud, then
        // what crosses it. The boss's banner needs that last place.
        var (battle, hud, overHud) = (screen.Area("Battle"), screen.HudFrame(), screen.Area("Over the HUD"));
        // Called before the page's initialisers, so the dock is the first of these parts in the
        // hud.
        OwnPanel(hud);
        var page = screen.Add(new BoatingScreen
        {
            BattleLayer = battle.AsBattleLayer(hud, overHud),
            TeamCharactersPanel = Teammates(hud),
            SettingsButton = hud.Porthole("icon-settings", Around(SideX, 78, 108).Right)
                .WithId(UiElementId.SettingsButton).WithRedDot(RedDotCategory.Login_Reward)
                .UnlockedBy(nameof(Mechanics.Settings), nameof(Settings.SettingsUnlockCondition), "BoatingScreen_Unavailable_Settings"),
            GoalsButton = SideButton(hud, 0, "icon-goals", "Goals", UiElementId.GoalsButton).WithRedDot(RedDotCategory.Goals_Daily)
                .UnlockedBy(nameof(Mechanics.DailyGoals), nameof(Settings.DailyGoalsUnlockCondition), "BoatingScreen_Unavailable_Goals"),
            MapButton = Map(hud),
            TeamButton = SideButton(hud, 2, "icon-team", "Crew", UiElementId.TeamButton)
                .UnlockedBy(nameof(Mechanics.Team), nameof(Settings.TeamUnlockCondition), "BoatingScreen_Unavailable_Team"),
            InventoryButton = SideButton(hud, 3, "icon-inventory", "Inventory", UiElementId.InventoryButton)
                .UnlockedBy(nameof(Mechanics.Inventory), nameof(Settings.InventoryUnlockCondition), "BoatingScreen_Unavailable_Inventory"),
            QuickBattleButton = QuickBattle(hud),
            BossButton = Boss(hud),
        });
        // The page stays loaded when another one is shown.
        content.Page(SMItem.SMScreen.BoatingScreen, page, ScreenTransitions.Unveil, keepLoaded: true);
    }

    /// <summary>
    /// Centres lie 176 apart, at 244, 420, 596 and 772, which leaves 40 between neighbours. The
    /// index is the place in the column, and Map takes 1.
    /// </summary>
    private static UberUiComponent SideButton(UiRect hud, int index, string icon, string? caption, UiElementId id) =>
        hud.Porthole(icon, Around(SideX, 244 + 176 * index, SideSize).Right, caption).WithId(id);

    private static MapButton Map(UiRect hud)
    {
        var button = SideButton(hud, 1, "icon-map", caption: null, UiElementId.MapButton)
            .UnlockedBy(nameof(Mechanics.Map), nameof(Settings.MapProgressionUnlockCondition), "BoatingScreen_Unavailable_Map");
        // Takes the place of a caption. The porthole ends at 420 + 68 = 488 and the bar runs from
        // 473 to 513, so it covers the lower rim and stays clear of the next button, which begins
        // at 528.
        var bar = button.UiRect.Bar(Around(SideX, 493, 120, 40), "gold");
        var label = bar.BarLabel();
        label.FontSize = 22;
        return button.Object.Add(new MapButton { Button = button, RegionProgressMask = bar, StageNumberText = label });
    }

    private static QuickBattleButton QuickBattle(UiRect hud)
    {
        // The two fight buttons stand at 776 and 962. At a size of 172 that leaves 14 between
        // them.
        var button = FightButton(hud, 776, "icon-quick-battle", "porthole-teal", UiElementId.QuickBattleButton);
        var bar = button.UiRect.Bar(Around(776, 1615, 160, 48));
        var label = bar.BarLabel();
        label.UiRect.Inset(new Padding(12, 0, 12, 2));
        return button.Object.Add(new QuickBattleButton { Button = button, ProgressBar = bar, Text = label });
    }

    private static BossButton Boss(UiRect hud)
    {
        var button = FightButton(hud, 962, "icon-boss", "porthole-coral", UiElementId.ChallengeBossButton);
        // The plaque hangs below the button's ring and takes taps itself, so that the lower part
        // belongs to the button as well.
        var plaque = button.UiRect.Area("Plaque", Around(962, 1617, 164, 58)).Faced("plaque", takesTaps: true);
        // Both texts share one place and one style, so they must not be shown together; the second
        // starts hidden.
        var (role, line) = (TextRole.Caption.Sized(26), Around(962, 1615, 132, 40));
        var stage = plaque.Label(role, line);
        // The idle state is the stage's label itself, while the other three are badges. Switching
        // the state's object is thus enough to change the look.
        return button.Object.Add(new BossButton
        {
            Button = button,
            StageText = stage,
            BossButtonText = plaque.Label(role, line).Hidden(),
            StateIdle = stage.Object,
            StateChallenging = Badge("icon-search", pulses: true),
            StateFighting = Badge("stat-attack", pulses: true),
            StateInactive = Badge("icon-lock", pulses: false),
        });

        SceneObject Badge(string icon, bool pulses)
        {
            // The three badges lie on the same spot, at the upper right of the ring, and start
            // hidden.
            var badge = button.UiRect.Picture(icon, Around(1022, 1466, 60)).Hidden().UiRect;
            // The empty path scales the badge itself. The beat ends at the size it starts with, so
            // the loop shows no jump.
            if (pulses)
                badge.AddAnimation(new ClipBuilder("Beat").Looping().Smooth().Scale("", (0, 1), (0.4f, 1.15f), (0.8f, 1)));
            return badge;
        }
    }

    private static UberUiComponent FightButton(UiRect hud, float x, string icon, string ring, UiElementId id) =>
        hud.Porthole(icon, Around(x, 1526, FightButtonSize).Right.Bottom, ring: ring).WithId(id);

    private static TeamCharactersPanel Teammates(UiRect hud)
    {
        var column = hud.Area("Teammates", At(32, 176, 108, 400).Left);
        // One less than the team, since the player's own portrait is in the dock. With centres 136
        // apart a third portrait ends at 502 + 54 = 556, within the column's end at 576; a fourth
        // would not fit.
        return column.Add(new TeamCharactersPanel
        {
            MembersViews = [.. Enumerable.Range(0, TeamService.TeamSize - 1).Select(index =>
            {
                // Adds the index to the first avatar's id, so the ids of the avatars must follow
                // one another without a gap.
                var (view, button) = Hero(column, Around(86, 230 + 136 * index, 108), UiElementId.TeamCharacterAvatar1 + index);
                return button.Object.Add(new TeamCharactersPanelItem { CharacterView = view, Button = button });
            })],
        });
    }

    private static void OwnPanel(UiRect hud)
    {
        var dock = hud.Area("Dock", At(24, 1468, 636, 184).Left.Bottom);
        // Made before the player's portrait, which overlaps its left end: the portrait spans 25 to
        // 187 and the strip begins at 32.
        var strip = dock.HudPanel(At(32, 1486, 628, 148)).Hidden();
        // The whole strip is the button to the skill page. The slots have centres from 252 to 591,
        // and the last one ends at 643, inside the strip's end at 660.
        var skills = strip.Add(new PlayerSkillsViewPanel
        {
            SkillPageButton = strip.Tappable(pressedScale: 0.98f),
            SkillsViews = [.. Enumerable.Range(0, 4).Select(index => Skill(strip, Around(252 + 113 * index, DockY + 2, 104)))],
        });
        var (view, button) = Hero(dock, Around(106, DockY - 6, 162), UiElementId.PlayerCharacterAvatar);
        dock.Add(new PlayerCharacterPanel { SummaryView = view, TeamDetailsButton = button, SkillsView = skills });
    }

    /// <summary>
    /// Returns the view and its button separately, because the callers attach them to different
    /// panels.
    /// </summary>
    private static (CharacterSummaryView View, UberUiComponent Button) Hero(UiRect parent, Place place, UiElementId id)
    {
        var view = parent.HeroPorthole(place, showsEmblem: false);
        return (view, view.UiRect.Tappable(pressedScale: 0.94f).WithId(id));
    }

    /// <summary>
    /// Builds a slot with two faces, of which one is to be shown: the lock is visible at first and
    /// the unlocked side hidden. Insets given as shares of 136 scale with the slot, so 12 becomes
    /// about 9.2 at a width of 104.
    /// </summary>
    private static PlayerSkillView Skill(UiRect strip, Place place)
    {
        var root = strip.Area("Skill", place);
        var unlocked = root.Area("Unlocked").Hidden();
        var grey = unlocked.Picture(null, place.Inset(place.Width * 12 / 136)).Hidden();
        grey.Grey = 1;
        grey.Color = Color.Hex(0xB4B4B4);
        // Lies inside the grey picture, so hiding that hides both. It begins at 0 and fills from
        // the bottom, and the colour rises over the grey.
        var colored = grey.UiRect.Picture(null);
        (colored.Fill, colored.FillAmount) = (ImageFill.FromBottom, 0);
        unlocked.Picture("skill-ring");
        // The negative inset lets the flash reach about 12 beyond the slot. It is hidden and also
        // has an alpha of 0, so switching it on shows nothing until the alpha is raised.
        var flash = unlocked.Picture("skill-flash", place.Inset(-place.Width * 16 / 136)).Hidden();
        flash.Alpha = 0;
        var locked = root.Picture("skill-locked", place.Inset(5)).UiRect;
        locked.Picture("icon-lock", place.Inset(31));
        // Gives the lock a tap of its own, which explains why the skill is locked, within a strip
        // that is itself a button.
        locked.Tappable().WithTooltip(SkillScreens.WhyLocked);
        return root.Add(new PlayerSkillView
        {
            UnlockedView = unlocked,
            LockedView = locked,
            SkillImageGreyscale = grey,
            SkillImageColor = colored,
            HighlightFrame = flash,
        });
    }
}
