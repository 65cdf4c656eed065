/*
 * Declares the tutorials as chained calls on Lesson and writes them out as one list. Enumerating
 * All makes the Lesson objects, and their calls collect conditions, actions and goals; Build then
 * has each turn what it collected into a graph and puts the graphs into a TutorialsList. A
 * lesson's first argument names its graph, its checkpoint and its text keys, so changing it
 * changes all three.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using static Tidecall.Game.Tutorial.TutorialDialogOverlay.CharacterType;
using static Tidecall.Game.UI.UiElementId;
using Hero = Tidecall.Game.Meta.CharacterStateStatsTracker;

namespace Tidecall.Content.Tutorial;

/// <summary>What Oriska teaches. Of several that are due, the earliest here comes first.</summary>
public sealed class Lessons : IContentModule
{
    /// <summary>
    /// Each read makes new Lesson objects, which matters because Lesson.Build adds to the graph
    /// that its instance holds. The order of calls counts too. AfterBoss and After copy only the
    /// conditions given so far into the step that waits for the popup: "smelting" waits for the
    /// boss popup with MainPlotStage at 3 or more, while CanDoAutoSmelt, added later, is checked
    /// only when the lesson itself starts. Spoken lines are numbered in call order, so "new_gear"
    /// has the keys Tut_new_gear_1 and Tut_new_gear_2, and a line put between them shifts the later
    /// key.
    /// </summary>
    public static IEnumerable<Lesson> All =>
    [
        new Lesson("first_catch", "Your first catch")
            .Say(
                OriskaSurprised,
                "Who caught whom there? With hungry things you never know. Your fleet fights by itself, so just hold on to your hat!"),

        new Lesson("new_gear", "Finders, wearers").From(nameof(Hero.GearCount), 1).If(nameof(Hero.CanDoAutoEquip))
            .Say(OriskaHappy, "Look what floated up! There's no name in it, so it's yours.")
            .Show(CharacterButton)
            .Show(CharacterPageQuickActionButton, isTheDeed: true)
            .Pause(1.2f)
            .Say(OriskaPleased, "Ooh. It matches your boat.")
            .Show(ExploreButton),

        new Lesson("boss_in_sight", "Boss in sight").From(nameof(Hero.GearCount), 2).If(nameof(Hero.BossFightButtonInteractable))
            .SayAndShow(OriskaSurprised, "Ooh, a big one is hiding here! Tap the grumpy face and wake it up.", ChallengeBossButton),

        new Lesson("washed_away", "Washed away!").If(nameof(Hero.IsLastBattleLost))
            .Say(OriskaSad, "The sea is fickle: some fights go our way, some don't. Everybody back aboard? Then let's try again."),

        new Lesson("smelting", "Too much stuff").AfterBoss(2).If(nameof(Hero.CanDoAutoSmelt))
            .Say(OriskaThinking, "You've outgrown half of this. Melt it down to tide dust, and it serves you once more.")
            .Show(InventoryButton)
            .Show(AutoSmeltGearButton)
            .UntilNot(nameof(Hero.CanDoAutoSmelt)),

        new Lesson("workshop", "The workshop").AfterBoss(3).If(nameof(Hero.CanDoAutoEnhance))
            .Say(OriskaThinking, "Dust and coins make a slot stronger, and it stays strong whatever you put in it.")
            .Show(CharacterButton)
            .Show(EnhanceGearButton)
            .Show(EnhanceGearSlotUpgradable)
            .Show(EnhanceGearBuyButton, isTheDeed: true)
            .Pause(1.2f)
            .Say(OriskaPleased, "Clang! I love that noise."),

        new Lesson("shop_open", "Open for business").AfterBoss(5)
            .Say(OriskaIdle, "Captain Ottavio has opened his shop. He's retired from piracy. Mostly.")
            .Show(ShopButton),

        new Lesson("in_a_hurry", "In a hurry?").AfterBoss(6).If(nameof(Hero.IsQuickBattleFree))
            .Say(OriskaHappy, "Twenty minutes of treasure in one wild rush. This ride is on me!")
            .Show(QuickBattleButton)
            .UntilNot(nameof(Hero.IsQuickBattleFree)),

        new Lesson("new_sea", "One light back!").From(nameof(Hero.MainPlotStage), 11).After(SMItem.SMPopup.RegionUnlockedPopup)
            .Say(OriskaHappy, "Madam Beacon has moved out! Two lights to go. Let's see where we are.")
            .Show(MapButton),
    ];

    public void Build(ContentWriter content)
    {
        // The defaults of Settings name the bundle and the asset, so no second copy of those names
        // has to be kept in step here.
        var settings = new Settings();
        // The graphs keep the order of All. They are all built before Bundled is called, so a
        // lesson that throws stops the whole list.
        content.Bundled(
            BundleGroups.Tutorials, settings.TutorialAssetBundle, settings.TutorialAssetName,
            new TutorialsList { Items = [.. All.Select(lesson => lesson.Build())] });
    }
}
