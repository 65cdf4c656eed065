/*
 * Plays the hero creation page as a player would, through a TestGame that taps, swipes, drags and
 * types, and then checks the page and the PlayerState. A test makes its own game, lets Start and a
 * step such as ToCreation or OpenClassCard bring it to the page, then alternates its actions with
 * Run, Frames or RunUntil calls that move the game on. Tests about refusals start the game against
 * a ScriptedServer and register its answers before the request that needs them is sent. A window
 * size that must hold from the outset is set before Start.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Screens;

public sealed class HeroCreationTests
{
    /// <summary>
    /// The first row is an upright window with a chosen gender, the second a wide one where no
    /// gender is chosen. In the second the hero must come out male, which the fallback in the
    /// assertion on the hero stands for.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, ClassType.Tank1, Gender.Female)]
    [InlineData(1600, 900, ClassType.Support2, null)]
    public void ANewPlayerCreatesTheHeroThatWasShownAndPutsToSea(int width, int height, ClassType type, Gender? gender)
    {
        using var game = new TestGame();
        Device.Current.ScreenSize = new Vector2(width, height);
        game.Start().ToCreation();
        Assert.True(game.Creation.FtueDirector.IsPlaying);
        // Back is pressed while the intro is still playing, and a hero must still be creatable
        // after it.
        game.PressBack();
        game.CreateHero("Marlow", type, gender);

        var hero = game.Service<PlayerState>().Character!;
        Assert.Equal(("Marlow", type, gender ?? Gender.Male), (hero.Name, hero.ClassTypeRaw, hero.Gender));
        Assert.True(game.Service<ServerSyncPlayerClientDataStorage>().GetBool(CharacterCreationPage.HaveSeenIntroKey));
        // Once the hero exists the page must have given back what it loaded. Inactive stages are
        // searched too, so one that was merely hidden would fail the test.
        Assert.False(game.Service<CharacterCreationPreloaderService>().Preloaded);
        Assert.Empty(Scenes.FindAll<ClassCardStage>(includeInactive: true));
    }

    [Fact]
    public void InAWideWindowATapBringsACardToTheMiddle()
    {
        using var game = new TestGame();
        Device.Current.ScreenSize = new Vector2(1600, 900);
        var gallery = game.Start().SwipeToClass(ClassType.Dps2).Creation.GalleryView;
        // The tap needs a card to the right of the selected one, so the swipe to Dps2 has to leave
        // at least one there.
        var next = gallery.SelectedElementIndex + 1;

        game.Tap(gallery.GetViewAtIndex(next)!);
        game.Run(1);

        Assert.Equal((next, false), (gallery.SelectedElementIndex, gallery.IsMoving));
    }

    /// <summary>
    /// The rows vary speed as well as length: 0.4 of the width in 10 frames is 4% a frame, in 40
    /// frames 1%, and 0.5 in 20 frames 2.5%. Each must move the gallery by exactly one card,
    /// neither none nor two.
    /// </summary>
    [Theory]
    [InlineData(0.4f, 10)]
    [InlineData(0.4f, 40)]
    [InlineData(0.5f, 20)]
    public void AnOrdinarySwipeBringsTheNextCard(float shareOfWidth, int frames)
    {
        using var game = new TestGame().Start().SwipeToClass(ClassType.Dps2);
        var (gallery, from) = (game.Creation.GalleryView, Device.Current.ScreenSize / 2);
        var former = gallery.SelectedElementIndex;

        // The finger starts in the middle and moves left, which brings the card on the right. A
        // share of 0.5 ends just at the left edge, so a larger one would leave the window.
        game.Drag(from, from - new Vector2(Device.Current.ScreenSize.X * shareOfWidth, 0), frames);
        game.Run(2);
        Assert.Equal(former + 1, gallery.SelectedElementIndex);
    }

    [Fact]
    public void TheMiddleCardCanBeChosenAsSoonAsTheCardsHaveCome()
    {
        using var game = new TestGame().Start().ToCreation();
        game.RunUntil(() => game.Creation.SkipIntroButton.Object.CanBeTapped());
        game.Tap(game.Creation.SkipIntroButton);
        // The cards are there for the player once their canvas group blocks input. The select
        // button is tapped only shortly after that, to catch a gallery that has barely arrived.
        game.RunUntil(() => game.Creation.GalleryView.ViewportCanvasGroup.BlocksInput);
        game.Run(0.5f);

        game.Tap(game.Creation.SelectButton);
        game.RunUntil(() => game.Creation.NameForm.Field.Object.CanBeTapped());
        // The name field can be tapped before the gallery need be at rest, so the game runs on
        // before the check that nothing still moves.
        game.Run(3);
        Assert.False(game.Creation.GalleryView.IsMoving);
    }

    [Fact]
    public void TheWindowCanBeMadeNarrowerInEveryStepOfTheCards()
    {
        using var game = new TestGame();
        Device.Current.ScreenSize = new Vector2(1600, 900);
        game.Start().ToCreation();
        var page = game.Creation;
        game.RunUntil(() => page.SkipIntroButton.Object.CanBeTapped());
        game.Tap(page.SkipIntroButton);
        // Any opacity above zero ends the wait, so the window shrinks while the cards are still
        // appearing. The later calls of Narrow likewise come right after a tap or as soon as the
        // next view turns active, not when the step has finished.
        game.RunUntil(() => page.GalleryView.ViewportCanvasGroup.Alpha > 0);
        Narrow();
        game.RunUntil(() => page.SelectButton.Object.CanBeTapped());

        game.Tap(page.SelectButton);
        game.RunUntil(() => page.CarouselViewBackground.Active);
        Narrow();
        game.RunUntil(() => page.GenderButtons[1].Object.CanBeTapped());

        game.Tap(page.GenderButtons[1]);
        Narrow();
        game.RunUntil(() => page.CloseFullScreenButton.Object.CanBeTapped());

        game.Tap(page.CloseFullScreenButton);
        Narrow();
        game.CreateHero("Marlow", ClassType.Support1);
        Assert.Empty(game.Problems);

        // Widens the window before narrowing it, because the call before left it at 800 wide and
        // setting the same size again would change nothing. The short run between the two sizes
        // lets the page lay itself out wide first.
        void Narrow()
        {
            Device.Current.ScreenSize = new Vector2(1600, 900);
            game.Run(0.2f);
            Device.Current.ScreenSize = new Vector2(800, 900);
            game.Run(0.1f);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void ACardWithoutNeighboursCanBeOpened(int classCount)
    {
        using var game = new TestGame().Start().ToTitle();
        // The cast gives access to the list that the model itself holds, so removing entries
        // changes what the gallery is built from. It works only as long as the property returns a
        // List. With a classCount of 2, entries 0 and 1 stay and those from index 2 on go.
        var classes = (List<CharacterClassEntry>)game.Service<Model>().CharacterClasses;
        classes.RemoveRange(classCount, classes.Count - classCount);
        // Drops what was loaded for the full list before the page is opened with the shortened
        // one.
        game.Service<CharacterCreationPreloaderService>().UnloadAllCharacterBundles();

        game.ToCreation().OpenClassCard(classes[0].Type);

        // The gallery must not pad itself with repeated cards: one class gives one model, which
        // then has no neighbour on either side.
        Assert.Equal(classCount, game.Creation.GalleryView.Models.Count);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void AShortNameAndAnUnconfirmedOneCreateNobody()
    {
        using var game = new TestGame().Start().OpenClassCard(ClassType.Dps2);
        var form = game.Creation.NameForm;
        // With its trailing space this is three characters long, yet it must count as two letters
        // and stay below the minimum of three.
        game.SubmitName("Al ").Run(1);
        Assert.True(game.IsInFront(SMItem.SMScreen.CharacterCreationPage));
        Assert.Equal(("3 to 12 letters", false), (form.Counter.Text, form.CreateButton.Interactable));

        game.Tap(form.Field);
        game.PressKeys(Key.Enter);
        // Control and A select the whole text, so that what is typed next replaces the short name
        // instead of being added to it.
        game.PressKeys(Key.LeftControl, Key.A);
        // Four Greek letters and one Chinese character: the letters are kept and counted as 4 of
        // 12, the last character is dropped and the message about it appears.
        game.Type("Νίκη王");
        Assert.Equal(("Νίκη", "4/12", true), (form.HeroName, form.Counter.Text, form.CreateButton.Interactable));
        Assert.True(game.Shows("Our sign painter can't write that letter."));

        // The 21 characters are cut to the first 12, which are the eleven letters of the first
        // word and the space after it. The field still holds that space when the popup has been
        // closed.
        game.SubmitName("Bartholomew the Third").AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        // The window grows while the popup covers the page, and the open card behind it must
        // stretch to the new width all the same.
        Device.Current.ScreenSize = new Vector2(1600, 900);
        game.Frames(2);
        var card = game.Creation.GalleryView.SelectedElement!;
        Assert.True(card.CardBackgroundContainer.WorldRect.Width >= 1600);
        game.PressBack();
        game.AwaitFront(SMItem.SMScreen.CharacterCreationPage);
        Assert.Equal("Bartholomew ", game.Creation.NameForm.Field.Text);
        Assert.Empty(game.Service<PlayerState>().CharacterSummaries);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void WhatTheServerRefusesIsSaidAndThePageStaysUsable()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().StartAgainst(server).OpenClassCard(ClassType.Dps2);
        // Reason is filled in even for a name that is available, so the page has to go by
        // Available alone. Only Rude is turned down.
        server.Answer<CheckNameAvailabilityRequest>(request => new CheckNameAvailabilityReply
        {
            Available = request.Name != "Rude", Reason = ServerError.Types.Code.CharacterNameHasProfanity,
        });
        server.Refuse<AddCharacterRequest>(ServerError.Types.Code.CharacterNameIsTooLong);

        game.SubmitName("Rude").RunInRealTimeUntil(() => game.Shows("Not in front of the gulls. Try another name."), seconds: 5);
        // The refused name makes the field shake. The label's place is noted when the message
        // shows, and within half a second it must be more than 5 units away from there.
        var restingAt = game.Creation.NameForm.Field.Label.Object.Position;
        game.RunUntil(() => Vector3.Distance(restingAt, game.Creation.NameForm.Field.Label.Object.Position) > 5, seconds: 0.5f);
        game.SubmitName("Polite");
        // Checked before the wait for the second reply: sending a new name clears the old message,
        // whatever the answer will be.
        Assert.False(game.Creation.NameForm.ErrorMessage.Object.Active);
        game.RunInRealTimeUntil(() => game.IsInFront(SMItem.SMPopup.ConfirmationPopup), seconds: 5);
        game.Tap("Set sail");
        game.RunInRealTimeUntil(() => game.Shows("Your hero didn't make it aboard. Please try again."), seconds: 5);
        game.AwaitFront(SMItem.SMScreen.CharacterCreationPage, seconds: 2);
    }

    [Fact]
    public void AHeroWhoWasCreatedButNotSelectedWaitsOnTheSelection()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().StartAgainst(server).OpenClassCard(ClassType.Dps2);
        server.Answer<CheckNameAvailabilityRequest>(new CheckNameAvailabilityReply { Available = true });
        // The server accepts the hero and lists it from then on, but refuses to make it active.
        // The player therefore owns a hero who is not selected, and must land on the selection
        // page instead of creating it once more.
        server.Answer<AddCharacterRequest>(new AddCharacterReply { CharacterId = "new" });
        var hero = new GetPlayerReply.Types.CharacterSummary { Id = "new", Name = "Marlow", ClassType = ClassType.Dps2 };
        server.Answer<GetPlayerRequest>(new GetPlayerReply { PlayerId = "player", CharacterSlots = new(), CharacterSummaries = { hero } });
        server.Refuse<SetActiveCharacterRequest>(ServerError.Types.Code.TeamNoLongerAvailable); // A code that opens no error panel.

        game.SubmitName("Marlow").RunInRealTimeUntil(() => game.IsInFront(SMItem.SMPopup.ConfirmationPopup), seconds: 5);
        game.Tap("Set sail");
        game.RunInRealTimeUntil(() => game.IsInFront(SMItem.SMScreen.CharacterSelectionPage), seconds: 5);
        game.Run(1);
        game.Tap("Set sail");
        // The first request comes from the creation, the second from the tap on the selection
        // page. Both must name the new hero, while only one request to add a hero may have been
        // sent.
        game.RunInRealTimeUntil(() => server.Received<SetActiveCharacterRequest>().Count == 2, seconds: 5);

        Assert.All(server.Received<SetActiveCharacterRequest>(), request => Assert.Equal("new", request.CharacterId));
        Assert.Single(server.Received<AddCharacterRequest>());
    }

    [Fact]
    public void LeftWithACardOpenThePageStartsAfreshAndWithoutTheComic()
    {
        using var game = new TestGame().Start().ToTitle();
        // A player who already has a hero is not shown the intro, and leaving the page leads to
        // the hero selection.
        game.GiveHero("Finn", ClassType.Dps1, Gender.Male);
        game.ToCreation();
        Assert.False(game.Creation.FtueDirector.IsPlaying);
        game.OpenClassCard(ClassType.Support1).Tap(game.Creation.GenderButtons[0]);
        // Goes back through the ScreenManager instead of pressing back, so that the page is left
        // while the card is open.
        game.Service<ScreenManager>().GoBack(TransitionType.Default);
        game.AwaitFront(SMItem.SMScreen.CharacterSelectionPage);

        game.ToCreation().Run(3);
        // The gallery stands at index 2 again and not at the card that was open before.
        Assert.Equal(2, game.Creation.GalleryView.SelectedElementIndex);
        Assert.False(game.Shows("Name your hero"));
        Assert.Empty(game.Problems);
        game.CreateHero("Pearl", ClassType.Support1);
        // No gender is chosen for Pearl, so she must come out female whichever button was tapped
        // on the earlier visit.
        Assert.True(game.Service<PlayerState>().Character is { Name: "Pearl", Gender: Gender.Female });
    }

    [Fact]
    public void TheOpenHeroTurnsWithADragAndAttacksAndIdleFramesAllocateNothing()
    {
        using var game = new TestGame().Start().OpenClassCard(ClassType.Dps2);
        var stage = game.Creation.GalleryView.SelectedElement!.Stage;
        var hero = stage.FrontCharacterContainer.GetBelow<Animator>()!;
        game.Run(2);
        var facing = hero.Object.Forward;

        game.Drag(new Vector2(400, 1100), new Vector2(600, 1100), frames: 30);
        // Measures how far the hero's forward direction has swung towards the camera's right. For
        // a hero who faced the camera squarely, 0.3 is a turn of about 17 degrees.
        Assert.True(Vector3.Dot(hero.Object.Forward - facing, stage.Camera.Object.Right) > 0.3f);
        game.Tap(game.Creation.CharacterAttackButton);
        game.Run(0.3f);
        Assert.True(hero.IsPlaying("Attack"));

        // The attack has to be over before the count begins. The counter covers this thread alone
        // and never falls when memory is collected, so a difference of zero means that not one
        // object was allocated in between.
        game.Run(2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.Run(40);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void AfterAFailedLoadThePlayerCanTryAgain()
    {
        using var game = new TestGame().Start().ToTitle();
        // The real names are copied before they are overwritten, since they are needed again for
        // the second attempt. The cards serve as keys, so no two classes may share one.
        var cards = game.Service<Model>().CharacterClasses.Select(entry => entry.ClassCardEntry!).ToDictionary(card => card, card => card.AssetName);
        var property = typeof(CharacterClassCardEntry).GetProperty(nameof(CharacterClassCardEntry.AssetName))!;
        game.Service<CharacterCreationPreloaderService>().UnloadAllCharacterBundles();
        // The names are set by reflection on the entries that the game itself uses, after the
        // bundles are unloaded, so the page has to load again and fails.
        cards.Keys.ForEach(card => property.SetValue(card, "missing"));
        game.ToCreation();
        Assert.Contains(game.Problems, line => line.ToString().Contains("could not be loaded"));

        // The names must be right again before the tap, because the second attempt reads them from
        // the same entries.
        cards.ForEach(card => property.SetValue(card.Key, card.Value));
        game.Tap("Try again");
        game.RunInRealTimeUntil(() => game.Creation.FtueDirector.IsPlaying, seconds: 10);
        Assert.False(game.Shows("Try again"));
    }
}
