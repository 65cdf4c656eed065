/*
 * Plays one hero's progress in five steps that share a single game and run in a fixed order,
 * because each goes on with what the earlier ones have left: the gear that Dress gives is what
 * Smelt melts down. Indexes into visible items therefore count on the gear given before. Most
 * pictures go through Await, which waits until the named screen or popup is in front, lets some
 * seconds of play pass and then takes the picture.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>A hero grows, finds gear, wears and smelts it, strengthens a slot and orders skills.</summary>
public sealed class GearScene : TestScene
{
    /// <summary>
    /// Set at the start of Play; Settings and the steps read through it, so none of them may be
    /// used earlier.
    /// </summary>
    private TestGame game = null!;

    private Settings Settings => game.Service<Model>().Settings;

    protected override void Play()
    {
        // Behind a socket, because the mock server alone knows nothing of skills.
        game = Use(new TestGame());
        var socket = new MockBehindSocket(game);
        socket.Server.Answer<EquipSkillsRequest>(new EquipSkillsReply());
        game.ToSea().InHarbour();
        // Not at the end of the steps: a person may play on.
        game.Service<ScreenManager>().DestroyToken.Register(socket.Dispose);
        Grow();
        Dress();
        Smelt();
        Enhance();
        OrderSkills();
    }

    private void Grow()
    {
        Step("level up");
        // The service names the experience needed for level 12, so a changed level curve needs no
        // new number here.
        game.Give(Settings.ExperienceItem, game.Service<CharacterService>().GetExpNeededForLevel(12));

        // News has its turn after a fight. Here there is none, so it comes when it has waited for long enough.
        game.AwaitFront(SMItem.SMPopup.LevelUpPopup, seconds: 90);
        Await(SMItem.SMPopup.LevelUpPopup, 1.4f, "level-up");
        game.ClosePopups();
    }

    private void Dress()
    {
        Step("compare");
        game.Open(SMItem.SMScreen.CharacterDetailsPage);
        Await(SMItem.SMScreen.CharacterDetailsPage, 0.5f, "bare");
        game.GiveGear(1, EquipmentSlotType.Weapon);
        game.Tap("Equip best");
        game.Run(3.5f);
        game.Tap(Scenes.Find<CharacterView>()!.AllSlots[EquipmentSlotType.Weapon]);
        Await(SMItem.SMPopup.EquipmentComparisonPopup, 0.3f, "comparison-alone");
        game.PressBack();
        // The popup has to be gone and the page in front again before the slot can be tapped a
        // second time.
        game.AwaitFront(SMItem.SMScreen.CharacterDetailsPage);
        game.GiveGear(63);
        game.Give(Settings.SoftCurrencyItem, 48_000);
        game.Tap(Scenes.Find<CharacterView>()!.AllSlots[EquipmentSlotType.Weapon]);
        Await(SMItem.SMPopup.EquipmentComparisonPopup, 0.3f, "comparison-empty");
        game.Tap(Scenes.Find<EquipmentComparisonPopup>()!.InventoryView.VisibleItems[2]);
        game.Tap("Equip");
        Await(SMItem.SMScreen.CharacterDetailsPage, 1, "equipped");

        game.Tap(Scenes.Find<CharacterView>()!.AllSlots[EquipmentSlotType.Weapon]);
        game.AwaitFront(SMItem.SMPopup.EquipmentComparisonPopup);
        game.Tap(Scenes.Find<EquipmentComparisonPopup>()!.InventoryView.VisibleItems[0]);
        Await(SMItem.SMPopup.EquipmentComparisonPopup, 2, "comparison");
        game.PressBack();

        Step("equip best");
        game.AwaitFront(SMItem.SMScreen.CharacterDetailsPage);
        game.Tap("Equip best");
        game.Run(3.5f);
        game.Tap(Scenes.Find<CharacterView>()!.StatsButtons[0]);
        Await(SMItem.SMScreen.CharacterDetailsPage, 0.5f, "stats");
        // The helper judges the result, so the check does not depend on which pieces GiveGear has
        // handed out.
        Check("the best gear is worn", CharacterHelper.HasBestGearEquipped(game.Hero, game.Service<Model>()));
    }

    private void Smelt()
    {
        Step("smelt");
        game.Open(SMItem.SMScreen.InventoryPage);
        Await(SMItem.SMScreen.InventoryPage, 0.3f, "inventory");
        game.Tap(Scenes.Find<InventoryPage>()!.InventoryView.VisibleItems[6]);
        Await(SMItem.SMPopup.EquipmentPopup, 0.3f, "equipment");
        game.Tap("Smelt");
        game.Run(0.7f);
        Picture("smelt-one");
        // The confirmation is answered only if it has come; with or without it the scene goes on
        // to the same wait.
        if (game.IsInFront(SMItem.SMPopup.AutoSmeltConfirmationPopup))
            game.Tap("Smelt it");
        // The wait ends only at exactly this text, so a change in what the chosen item yields has
        // to be followed here.
        game.RunUntil(() => game.Shows("59 / 100"));
        Collect("dust");

        game.Tap("Smelt all");
        Await(SMItem.SMPopup.AutoSmeltConfirmationPopup, 0.3f, "auto-smelt");
        game.Tap(Scenes.Find<AutoSmeltConfirmationPopup>()!.AcceptButton);
        // Catches the smelting half-way: the picture comes 0.35 seconds after fewer than ten
        // pieces are left, and the text awaited next marks the end.
        game.RunUntil(() => game.Hero.Backpack.Items.OfType<EquipmentInventoryItem>().Count() < 10);
        game.Run(0.35f);
        Picture("smelting");
        game.RunUntil(() => game.Shows("0 / 100"));
        Collect("smelted");
        // The overlay is called directly with a loss of 120, so the picture does not depend on how
        // the hero's power has really changed.
        PowerChangedOverlay.Announce(game.Service<ScreenManager>(), -120);
        Await(SMItem.SMScreen.InventoryPage, 0.8f, "empty-and-weaker");
    }

    /// <summary>
    /// Presses "Collect" only if it is shown, and returns with the inventory in front either way,
    /// which the next tap in Smelt relies on.
    /// </summary>
    private void Collect(string picture)
    {
        game.Run(1);
        Picture(picture);
        if (game.Shows("Collect"))
            game.Tap("Collect");
        game.AwaitFront(SMItem.SMScreen.InventoryPage);
    }

    private void Enhance()
    {
        Step("enhance");
        game.Open(SMItem.SMScreen.CharacterDetailsPage);
        game.Tap("Upgrade all");
        Await(SMItem.SMPopup.ConfirmationPopup, 0.3f, "upgrade-all");
        game.PressBack();
        game.AwaitFront(SMItem.SMScreen.CharacterDetailsPage);
        game.Tap("Workshop");
        Await(SMItem.SMScreen.EquipSlotsUpgradePage, 0.3f, "workshop");
        game.Tap(Scenes.Find<EquipSlotsUpgradePage>()!.ListEquipSlots[0]);
        var slot = game.Hero.GetSlotState(EquipmentSlotType.Weapon);
        // A round lasts one second, 0.1 before the tap and 0.9 after it. The limit of ten rounds
        // ends the loop even if the slot never gets to level 5.
        for (var steps = 0; steps < 10 && slot.Level < 5; steps++)
        {
            game.Run(0.1f);
            game.Tap("Enhance");
            game.Run(0.9f);
        }

        Await(SMItem.SMScreen.EquipSlotsUpgradePage, 2.5f, "rank");
        // This tap after the loop is followed by a wait for the rank and not for the level.
        game.Tap("Enhance");
        game.RunUntil(() => slot.Rank == 2);
        Await(SMItem.SMScreen.EquipSlotsUpgradePage, 0.6f, "level");
    }

    private void OrderSkills()
    {
        Step("skills");
        game.Open(SMItem.SMScreen.CharacterSkillsPage);
        Picture("no-skills");
        game.GiveSkills(3);
        var views = Scenes.Find<CharacterSkillsPage>()!.SkillsViews;
        game.Run(1);
        // Keeps the skill and not its view, because the check after the drop compares it with the
        // hero's own slots.
        var third = views[2].Skill;
        game.Press(views[2]);
        var (from, to) = (views[2].UiRect.WorldRect.Center, views[1].UiRect.WorldRect.Center);
        // The last frame is 24 / 40, so the pointer stops at 0.6 of the way and the picture has
        // the skill between two places. The move after the picture covers the rest before the
        // release.
        for (var frame = 1; frame <= 24; frame++)
            game.MovePointer(Vector2.Lerp(from, to, frame / 40f));
        Picture("skills");
        game.MovePointer(to);
        game.Release();
        game.Run(1);
        Check("the third skill is now the second", game.Hero.SkillSlots[1].Skill == third);
        game.Tap(views[0]);
        Await(SMItem.SMPopup.SkillDescriptionPopup, 0.4f, "skill");
    }

    private void Await(string screen, float seconds, string picture)
    {
        game.AwaitFront(screen);
        game.Run(seconds);
        Picture(picture);
    }
}
