using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Scripted;

// The road from the title to the sea, by taps and keys. Each step first takes those before it that are still missing.
public partial class TestGame
{
    public CharacterCreationPage Creation => Scenes.Find<CharacterCreationPage>()!;

    public CharacterSelectionPage Selection => Scenes.Find<CharacterSelectionPage>()!;

    /// <summary>Creates a hero, the first or a further one, and ends when the sea has loaded.</summary>
    public TestGame CreateHero(string name = "Marlow", ClassType classType = ClassType.Dps1, Gender? gender = null)
    {
        OpenClassCard(classType);
        if (gender != null)
            ChooseGender(gender.Value);
        SubmitName(name);
        AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        TapWhenFree(Scenes.Find<ConfirmationPopup>()!.ConfirmButton);
        return AwaitSea();
    }

    /// <summary>Sets sail with a hero that exists, the first unless one is named, and ends when the sea has loaded.</summary>
    public TestGame SelectHero(string? name = null)
    {
        ToSelection();
        if (name != null)
            this.Tap(name);
        TapWhenFree(Selection.EnterButton);
        return AwaitSea();
    }

    /// <summary>From a started game to the sea, with the first hero; one is created if there is none.</summary>
    public TestGame ToSea() => ToTitle().Service<PlayerState>().CharacterSummaries.Count > 0 ? SelectHero() : CreateHero();

    /// <summary>Gives the player a hero behind the screens' back, without selecting it.</summary>
    public CharacterState GiveHero(string name, ClassType classType, Gender gender) =>
        Finish(Service<CharacterService>().CreateCharacter(gender, name, classType.GetClass(Service<Model>())))!;

    public TestGame ToSelection()
    {
        if (!IsOn(SMItem.SMScreen.CharacterSelectionPage))
            LeaveTitle();
        AwaitFront(SMItem.SMScreen.CharacterSelectionPage);
        return this;
    }

    /// <summary>Ends with the comic, or the cards' entrance, still playing.</summary>
    public TestGame ToCreation()
    {
        if (IsOn(SMItem.SMScreen.CharacterCreationPage))
            return this;

        if (!IsOn(SMItem.SMScreen.CharacterSelectionPage))
            LeaveTitle();
        if (Service<PlayerState>().CharacterSummaries.Count > 0)
        {
            AwaitFront(SMItem.SMScreen.CharacterSelectionPage);
            Selection.LayoutScrollRect.HorizontalPosition = 1;
            if (!Selection.AddSlotsPanel.EditModeView.Active)
                TapWhenFree(Selection.AddSlotsPanel.Button);
            Run(0.4f);
            TapWhenFree(Selection.AddSlotsPanel.ButtonCreate);
        }

        AwaitWork(() => IsInFront(SMItem.SMScreen.CharacterCreationPage));
        return this;
    }

    /// <summary>Skips the comic and swipes until the class's card rests in the middle.</summary>
    public TestGame SwipeToClass(ClassType classType)
    {
        var gallery = ToCreation().Creation.GalleryView;
        if (Creation.FtueDirector.IsPlaying)
            TapWhenFree(Creation.SkipIntroButton);
        RunUntil(() => Creation.SelectButton.Object.CanBeTapped());

        var index = gallery.Models.FindIndex(model => model.ClassEntry.Type == classType);
        for (var swipes = index - gallery.SelectedElementIndex; swipes != 0; swipes -= Math.Sign(swipes))
        {
            var middle = gallery.OptimizedScrollRect.Viewport.WorldRect.Center;
            var half = new Vector2(gallery.SelectedElement!.UiRect.WorldRect.Width * 0.35f * Math.Sign(swipes), 0);
            this.Drag(middle + half, middle - half, frames: 40);
            RunUntil(() => !gallery.IsMoving && !gallery.IsHinting);
        }

        return this;
    }

    public TestGame OpenClassCard(ClassType classType)
    {
        SwipeToClass(classType).TapWhenFree(Creation.SelectButton);
        RunUntil(() => Creation.NameForm.Field.Object.CanBeTapped());
        return this;
    }

    public TestGame ChooseGender(Gender gender)
    {
        TapWhenFree(Creation.GenderButtons.Single(button => button.Gender == gender));
        RunUntil(() => Creation.CloseFullScreenButton.Interactable);
        return this;
    }

    /// <summary>Types the name over whatever the open card's field holds, and taps the create button.</summary>
    public TestGame SubmitName(string name)
    {
        TapWhenFree(Creation.NameForm.Field);
        this.PressKeys(Key.LeftControl, Key.A);
        this.Type(name);
        TapWhenFree(Creation.NameForm.CreateButton);
        return this;
    }

    private static bool IsOn(string page) => ScreenManager.Instance is { } screens && screens.IsForegroundItem(page);

    private void LeaveTitle() => ToTitle().TapWhenFree(Scenes.Find<InitialPage>()!.StartButton);

    private TestGame AwaitSea()
    {
        AwaitWork(() => Scenes.Get(Service<ScenesList>().Boating) != null);
        Frames(2);
        return this;
    }

    private void TapWhenFree(Component target)
    {
        AwaitWork(target.Object.CanBeTapped);
        this.Tap(target);
    }

    /// <summary>For waits in which worker threads may be reading bundles or talking to a server: the frames leave them time.</summary>
    private void AwaitWork(Func<bool> condition) => RunUntil(
        () =>
        {
            if (condition())
                return true;

            Thread.Sleep(1);
            return false;
        },
        seconds: 120);
}
