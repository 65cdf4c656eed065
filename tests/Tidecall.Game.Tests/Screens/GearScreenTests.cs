/*
 * Exercises equipment from the player's side: wearing, comparing, smelting and upgrading slots,
 * along with the cost of scrolling and of revisiting pages. Each test builds a Harbour, which owns
 * the game and is disposed at the end, stocks the hero through it, then taps and waits until the
 * screen has settled. Results are read both from what is shown and from the hero's own state, so
 * that a page that lags behind the model fails.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Scripted;
using static Tidecall.Scripted.Harbour;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;

namespace Tidecall.Game.Tests;

public sealed class GearScreenTests
{
    [Fact]
    public void TheCharacterPageFollowsWhatTheHeroFindsAndWears()
    {
        using var harbour = new Harbour();
        var game = harbour.Game;
        game.Open(Page.CharacterDetailsPage);
        var (page, registry) = (Find<CharacterDetailsPage>(), game.Service<UiElementsRegistry>());
        var weapon = page.CharacterView.AllSlots[EquipmentSlotType.Weapon];
        // The bag is still empty, so the slot shows its lock and the registry offers no slot to
        // equip; both must change once gear is given, without the page being reopened.
        game.Tap(weapon);
        game.RunUntil(() => game.Shows("Nothing fits yet. Win a few more battles."));
        Assert.True(weapon.ItemSlotStateView.EmptySlotLock.Active);
        Assert.Null(registry.GetComponent(UiElementId.GearSlotThatCanBeEquipped));

        game.GiveGear(30);
        Assert.True(weapon.ItemSlotStateView.EmptySlotAdd.Active);
        Assert.NotNull(registry.GetComponent(UiElementId.GearSlotThatCanBeEquipped));
        Assert.Same(page.AutoEquipButton, registry.GetComponent(UiElementId.CharacterPageQuickActionButton));

        // The power before the change is kept, because Gain subtracts it from the hero's current
        // power each time it is called and so gives the right text only after the gear is worn.
        var power = game.Hero.Power(harbour.Model);
        game.Tap("Equip best");
        string Gain() => $"+{game.Hero.Power(harbour.Model) - power}";
        game.RunUntil(() => game.Shows(Gain()));
        game.RunUntil(Find<PowerChangedOverlay>().ExitButton.Object.CanBeTapped);
        game.Tap(Find<PowerChangedOverlay>().ExitButton);
        game.RunUntil(() => !game.Shows(Gain()), seconds: 1);
        harbour.Settle(Page.CharacterDetailsPage);
        // The slot must hold the very item instance the hero wears, not merely one that looks
        // equal.
        Assert.Same(game.Hero.GetEquipment(EquipmentSlotType.Weapon), weapon.CurrentArgument);
        Assert.True(game.Shows($"{game.Hero.Power(harbour.Model)}"));
        // With the best gear worn there is nothing left to improve, so the button goes dead.
        Assert.False(page.AutoEquipButton.Interactable);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void AChoiceInTheComparisonLastsAsLongAsItsItem()
    {
        using var harbour = new Harbour();
        var game = harbour.Game;
        harbour.Dress(40);
        var popup = harbour.Compare(EquipmentSlotType.Weapon);
        var (first, second) = (popup.InventoryView.VisibleItems[0], popup.InventoryView.VisibleItems[1]);

        // The first tap selects the item and the second clears the choice, after which neither the
        // equip button nor the message for an empty list may show.
        game.Tap(first);
        game.Tap(first);
        Assert.False(game.Shows("Equip") || game.Shows("Nothing else fits here yet"));

        game.Tap(first);
        // Coins change the inventory without touching the chosen item, so the choice must survive.
        // Removing the item itself must then drop it.
        game.Give(harbour.Settings.SoftCurrencyItem, 5);
        Assert.Same(first.CurrentArgument, popup.Selected.View.CurrentArgument);
        game.Service<InventoryService>().RemoveItem((BaseInventoryItem)first.CurrentArgument!);
        game.Frames(2);
        Assert.False(game.Shows("Equip"));

        // Item and power are read before equipping, since both the cell's content and the hero's
        // power may change with the swap.
        var (worse, power) = (second.CurrentArgument, game.Hero.Power(harbour.Model));
        game.Tap(second);
        game.Tap("Equip");
        Assert.Same(worse, game.Hero.GetEquipment(EquipmentSlotType.Weapon));
        // The minus sign is part of the expected text, so the test passes only if the second item
        // really lowers the hero's power.
        game.RunUntil(() => game.Shows($"-{power - game.Hero.Power(harbour.Model)}"));
    }

    [Fact]
    public void StatLinesShowTheirOwnValueInTheColourOfTheComparison()
    {
        using var harbour = new Harbour();
        harbour.Game.GiveGear(1);
        harbour.Game.Open(Page.InventoryPage);
        var line = harbour.Inspect(0).EquipmentItemView.MainStat!;
        (StatType Stat, int Value, int Comparison, string? Text)[] cases =
        [
            (StatType.Health, 1500, 0, "+1500"),
            (StatType.AttackSpeed, 1500, 0, $"+{1.5}"),
            (StatType.Attack, 29, 2, "<color=#23893F>+29</color>"),
            (StatType.Attack, 19, -2, "<color=#C8343F>+19</color>"),
            (StatType.Attack, 0, -21, null),
        ];

        // One line is set up again for each row, so state left over from the row before would
        // show. The comparison affects only the colour: 29 with a comparison of 2 reads +29 in
        // green. Attack speed is shown in thousandths, 1500 as 1.5, and a value of 0 hides the
        // line even when the comparison is -21.
        Assert.All(cases, row =>
        {
            line.Setup(row.Stat, row.Value, row.Comparison);
            Assert.Equal(row.Text, line.Root.Active ? line.StatView.StatValueText.Text : null);
        });
    }

    [Theory]
    [InlineData(EquipmentRarity.Common)]
    [InlineData(EquipmentRarity.Uncommon)]
    public void WhatIsNotCommonIsSmeltedOnlyAfterAQuestionThatNamesIt(EquipmentRarity rarity)
    {
        using var harbour = new Harbour();
        var game = harbour.Game;
        game.GiveGear(rarity);
        game.Open(Page.InventoryPage);
        // Rarities are compared by the order of the enum. For Uncommon, the question is first
        // declined with the back key, and the count below proves that the item was kept.
        if (rarity > EquipmentRarity.Common)
        {
            var name = harbour.Inspect(0).EquipmentItemView.NameText!.Text;
            game.Tap("Smelt");
            game.AwaitFront(SMItem.SMPopup.AutoSmeltConfirmationPopup);
            Assert.True(game.Shows(name));
            game.PressBack();
            game.AwaitFront(Page.InventoryPage);
        }

        Assert.Equal(1, harbour.GearCount);
        harbour.Inspect(0);
        game.Tap("Smelt");
        // Only the rarer item brings up a question here; for Common the first tap on Smelt must be
        // enough.
        if (rarity > EquipmentRarity.Common)
            game.Tap("Smelt it");
        game.RunUntil(() => game.Shows("0 / 100"));
        harbour.Settle(Page.InventoryPage);
        Assert.True(harbour.Dust > 0);
    }

    [Fact]
    public void SmeltedGearLeavesTheGridAndAlwaysIsNotAskedAgain()
    {
        using var harbour = new Harbour();
        var game = harbour.Game;
        harbour.Dress(30);
        game.Open(Page.InventoryPage);
        var grid = Find<InventoryPage>().InventoryView;
        game.Tap("Smelt all");
        game.AwaitFront(SMItem.SMPopup.AutoSmeltConfirmationPopup);
        // The toggle is set before accepting, so that the choice not to be asked again is taken
        // along with the consent.
        game.Tap(Find<AutoSmeltConfirmationPopup>().AutoSmeltToggle);
        game.Tap(Find<AutoSmeltConfirmationPopup>().AcceptButton);
        harbour.Settle(Page.InventoryPage);
        Assert.True(game.Shows("0 / 100"));
        Assert.False(Find<InventoryPage>().AutoSmeltButton.Activity.Active);

        // The cells have played the smelting, and come back from their pool whole.
        game.GiveGear(20);
        harbour.Settle(Page.InventoryPage);
        Assert.All(grid.VisibleItems, view => Assert.Equal(1, view.ItemView.Object.Require<UiGroup>().Alpha));
        game.Tap("Smelt all");
        // Nobody answers a popup here, so the count can fall only if the question is really
        // skipped.
        game.RunUntil(() => harbour.GearCount <= 8, seconds: 2);
    }

    [Fact]
    public void TheWorkshopLeadsAPoorHeroToDustAndCoinsAndKeepsTheResult()
    {
        // Both games use the same folder. The first is disposed before the second starts, so the
        // second can know the upgraded slot only from what was saved there.
        var folder = Directory.CreateTempSubdirectory().FullName;
        using (var harbour = new Harbour(dataFolder: folder))
        {
            var game = harbour.Game;
            harbour.ReachLevel(12);
            game.Give(harbour.Settings.SoftCurrencyItem, 77);
            harbour.Dress();
            var slot = game.Hero.GetSlotState(EquipmentSlotType.Weapon);
            var area = harbour.OpenWorkshop();
            Assert.Matches(@"^1 <.*>\(\+4\)<", area.ListStats[0].LabelDown.Text);

            // The hero cannot pay yet, so the tap leads to an offer to visit the inventory.
            // Smelting there yields the means, and the back key must return to the workshop.
            game.Tap("Enhance");
            game.Tap("To the inventory");
            game.AwaitFront(Page.InventoryPage);
            game.Tap("Smelt all");
            game.AwaitFront(SMItem.SMPopup.AutoSmeltConfirmationPopup);
            game.Tap(Find<AutoSmeltConfirmationPopup>().AcceptButton);
            harbour.Settle(Page.InventoryPage);
            game.PressBack();
            game.AwaitFront(Page.EquipSlotsUpgradePage);
            Assert.NotNull(game.Service<UiElementsRegistry>().GetComponent(UiElementId.EnhanceGearSlotUpgradable));

            // Below level 6 the loop goes on whatever the coins; from there it goes on only while
            // they cover the next level. The table starts at index 0, so a slot at level 6 looks
            // up entry 5. The check in the body also keeps the loop finite, as a tap that changes
            // neither level nor rank fails the test.
            while (slot.Level < 6 || harbour.Coins >= harbour.Model.SlotUpgradeCosts[slot.Level - 1].LevelCost)
            {
                var before = (slot.Level, slot.Rank);
                game.Tap("Enhance");
                harbour.Settle(Page.EquipSlotsUpgradePage);
                Assert.NotEqual(before, (slot.Level, slot.Rank));
            }

            Assert.True(game.Shows("6/10"));
            // The loop has ended with too few coins for the next level, so this tap brings up a
            // trade. After it, the same button must carry the slot from 6 to 7.
            game.Tap("Enhance");
            game.Tap("Trade");
            harbour.Settle(Page.EquipSlotsUpgradePage);
            game.Tap("Enhance");
            game.RunUntil(() => game.Shows("7/10"));
            Assert.Empty(game.Problems);
        }

        using (var again = new Harbour(dataFolder: folder))
        {
            again.OpenWorkshop();
            Assert.True(again.Game.Shows("7/10"));
            Assert.Equal(4, again.GearCount);
        }

        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void UpgradingAllTakesOnlyThePriceThatTheHeroAgreedTo()
    {
        using var harbour = new Harbour();
        var game = harbour.Game;
        harbour.ReachLevel(12);
        harbour.Dress();
        game.Give(harbour.Settings.SoftCurrencyItem, 1000);
        game.Give(harbour.Settings.DustItem, 10);
        game.Open(Page.CharacterDetailsPage);
        // The bill is worked out before the popup opens, from the same hero state, so that the
        // message and the later payment can both be held against it.
        var (coins, dust, bill) = (harbour.Coins, Dust(), CharacterHelper.GetUpgradesWithinReach(game.Hero, harbour.Model));

        game.Tap("Upgrade all");
        game.AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        Assert.EndsWith($"for {bill.SoftCurrencyCost:N0} Coins, {bill.DustCost} Tide dust", Find<ConfirmationPopup>().MessageLabel.Text);
        // Backing out must cost nothing, and Dust is a function so that each check reads the
        // current amount.
        game.PressBack();
        harbour.Settle(Page.CharacterDetailsPage);
        Assert.Equal((coins, dust), (harbour.Coins, Dust()));

        game.Tap("Upgrade all");
        game.AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        game.Tap("Upgrade");
        harbour.Settle(Page.CharacterDetailsPage);
        // The payment must equal the bill exactly; spending more on further upgrades would fail
        // here.
        Assert.Equal((coins - bill.SoftCurrencyCost, dust - bill.DustCost), (harbour.Coins, Dust()));
        Assert.Empty(game.Problems);

        long Dust() => game.Hero.GetItemQuantity(harbour.Settings.DustItem.Id);
    }

    [Fact]
    public void ASlotAtTheEndOfTheCostTableIsFullyUpgraded()
    {
        using var harbour = new Harbour();
        harbour.Dress();
        // The slot's level equals the number of entries in the cost table, so no further step has
        // a price. The hero is set one level higher, so that the rule against passing the hero's
        // level cannot be what disables the button.
        var slot = harbour.Game.Hero.GetSlotState(EquipmentSlotType.Weapon);
        (slot.Level, harbour.Game.Hero.Level) = (harbour.Model.SlotUpgradeCosts.Count, harbour.Model.SlotUpgradeCosts.Count + 1);

        var area = harbour.OpenWorkshop();

        Assert.Equal((false, false), (area.PricePanel.Object.Active, area.EnhanceButton.Interactable));
        Assert.Empty(harbour.Game.Problems);
    }

    [Fact]
    public void TheWorkshopSaysWhyAStepCannotBeBought()
    {
        using var harbour = new Harbour();
        (bool Empty, bool Capped) Reasons() =>
            (harbour.Game.Shows("Wear something here first."), harbour.Game.Shows("No slot can pass your hero's level."));

        // The hero wears nothing yet, so the empty slot is the only reason given, and the level
        // cap must stay silent.
        harbour.OpenWorkshop();
        Assert.Equal((true, false), Reasons());

        harbour.Dress();
        // Raising the slot to the hero's own level swaps the reason: the slot is filled, but the
        // next step would pass the hero.
        harbour.Game.Hero.GetSlotState(EquipmentSlotType.Weapon).Level = harbour.Game.Hero.Level;
        harbour.OpenWorkshop();
        Assert.Equal((false, true), Reasons());

        // The experience lifts the hero above the slot while the workshop is open, so the reason
        // must vanish without a new visit.
        harbour.Game.Give(harbour.Settings.ExperienceItem, 1000);
        harbour.Settle(Page.EquipSlotsUpgradePage);
        Assert.Equal((false, false), Reasons());
        Assert.True(harbour.Game.Shows($"Level {harbour.Game.Hero.Level}"));
    }

    [Fact]
    public void AFullBagScrollsWithoutAllocating()
    {
        using var harbour = new Harbour();
        harbour.Game.GiveGear(100);
        harbour.Game.Open(Page.InventoryPage);
        var list = Find<InventoryPage>().InventoryView.OptimizedScrollRect;
        // The result of this first sweep is dropped, so that one-time allocations such as the
        // first creation of cells are not counted. Of the eight that follow, at least one must
        // allocate nothing.
        Sweep();

        // The rest of the game has its own clocks; most sweeps pass between their ticks.
        Assert.Equal(0, Enumerable.Range(0, 8).Min(_ => Sweep()));

        // The position runs from 1 down to 0 and back: frame -10 gives 1, frame 0 gives 0 and
        // frame 10 gives 1. Whatever this thread allocates in between is counted, so code added
        // inside the loop must not allocate.
        long Sweep()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var frame = -10; frame <= 10; frame++)
            {
                list.NormalizedPosition = Math.Abs(frame) / 10f;
                harbour.Game.Step(0.001f);
                // At position 0 the last of the 100 items, index 99, must be visible; otherwise
                // the list has not really scrolled and a zero would prove nothing.
                if (frame == 0)
                    Assert.True(list.LastVisibleElementIndex == 99);
            }

            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Fact]
    public void VisitingThePagesAgainAndAgainLeavesNothingBehind()
    {
        using var harbour = new Harbour();
        harbour.Dress(60);
        harbour.Game.GiveSkills(3);
        // The first tour may create what the pages keep for later, so its counts are the baseline.
        // The last of ten more tours must match it, which a leak of even one object per visit
        // would prevent.
        var first = Tour();

        Assert.Equal(first, Enumerable.Range(0, 10).Select(_ => Tour()).ToList()[^1]);
        Assert.Empty(harbour.Game.Problems);

        (int Objects, int Textures) Tour()
        {
            SMScreenItemName[] pages =
                [Page.InventoryPage, Page.CharacterSkillsPage, Page.EquipSlotsUpgradePage, Page.CharacterDetailsPage];
            // The character page comes last in the array, so it is the open one when the counts
            // are taken.
            Array.ForEach(pages, harbour.Game.Open);
            var objects = Find<CharacterDetailsPage>().Object.Root.Tree().ToList();
            // OfType drops objects without a raw image or texture, and Distinct counts a shared
            // texture once.
            var targets = objects.Select(item => item.Get<RawImage>()?.Texture).OfType<Texture>().Distinct();
            return (objects.Count + Scenes.FindAll<Character3DUI>().Sum(stage => stage.ContainersParent.Tree().Count()), targets.Count());
        }
    }
}
