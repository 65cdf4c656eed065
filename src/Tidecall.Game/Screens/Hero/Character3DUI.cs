/*
 * Loads hero models and their rides from bundles, copies each into the container of its slot, and
 * turns the containers' parent with the drag. ShowCharacters resets everything, notes what was
 * asked for and loads all heroes side by side, under a token that the next Reset cancels.
 * LoadedCharacters fills as the loads finish, while NeedUpdate compares with what was asked for.
 * Animations reach only the models that have arrived, so the showing must be awaited before them.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Shows heroes as live models, each in a container of its own, and lets a drag spin them. Show first, then animate.</summary>
public class Character3DUI : Component, IBundleRequestor
{
    [Inject] private readonly EntityBundleService entityBundleService = null!;
    [Inject] private readonly GetMainScopeCancellationToken getSessionToken = null!;
    [Inject] private readonly IResolver resolver = null!;
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly Model model = null!;
    /// <summary>
    /// What was last requested, filled before the loading starts. It says nothing about which
    /// models have arrived.
    /// </summary>
    private readonly List<CharacterClassAssetsEntry> shownCharacters = [];
    private readonly LatestRun showing = new();
    private DragSpin? spin;

    /// <summary>Each is the name of a trigger of the models' animators.</summary>
    public enum AnimationType { IdlePopup, AppearFromPortal, Victory, Defeat, LevelUp, Attack }

    /// <summary>Degrees for a unit of drag.</summary>
    public float SwipeToRotationRatio { get; init; } = 180;

    public float RotationInertiaDeceleration { get; init; } = 40;

    /// <summary>What the drag turns.</summary>
    public SceneObject ContainersParent { get; init; } = null!;

    public SceneObject[] CharacterContainer { get; init; } = [];

    /// <summary>The models can be swallowed by a portal.</summary>
    public bool IsPortal { get; init; }

    /// <summary>In the order in which they arrived.</summary>
    public List<DisplayedCharacter> LoadedCharacters { get; } = [];

    /// <summary>The first drag area that it is given stays; without one it never turns.</summary>
    public void Setup(DragInputReader? controlContainersRotationsInput)
    {
        // The ratio and the deceleration are read only here, when the spin is created.
        if (controlContainersRotationsInput != null)
            spin ??= new DragSpin(controlContainersRotationsInput, SwipeToRotationRatio, RotationInertiaDeceleration);
    }

    public Task ShowCharacter(ITeamMemberBrief character, bool withRide) => ShowCharacters([AssetsOf(character)], withRide);

    /// <summary>For a page that is visited again and again: the model is loaded only if it isn't there already.</summary>
    public async Task ShowIdle(ITeamMemberBrief character, bool withRide)
    {
        // The count covers a request whose model has not arrived: NeedUpdate alone would find the
        // hero unchanged and leave the container empty.
        if (NeedUpdate(character) || LoadedCharacters.Count == 0)
            await ShowCharacter(character, withRide);
        else
            FaceForward();
        SetCharactersAnimator(AnimationType.IdlePopup);
    }

    /// <summary>Replaces whatever is shown. Ends quietly when a later request replaces this one.</summary>
    public async Task ShowCharacters(IEnumerable<CharacterClassAssetsEntry> characters, bool withRides)
    {
        // Run once into a list, because it is used both for the note and for the loading, and a
        // lazy sequence would be evaluated twice.
        var requested = characters.ToList();
        // Must precede the next two steps, since it clears the note and cancels the current
        // showing.
        Reset();
        shownCharacters.AddRange(requested);
        var token = showing.Start(getSessionToken()).Token;
        try
        {
            // The slot is the place in the request, not the order of arrival, so the first hero
            // stands in container 0 however late the model comes.
            await Task.WhenAll(requested.Select((entry, slot) => LoadCharacter(entry, slot, withRides, token)));
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
        }
    }

    /// <summary>While the presenter is hidden, the trigger waits for it.</summary>
    public void SetCharactersAnimator(AnimationType animationType)
    {
        // Models without an animator are skipped here, as OfType drops nulls.
        foreach (var animator in LoadedCharacters.Select(character => character.CharacterAnimator).OfType<Animator>())
            Trigger(animator, animationType.ToString()).Forget();
    }

    public void Reset()
    {
        shownCharacters.Clear();
        showing.Cancel();
        foreach (var character in LoadedCharacters)
        {
            character.CharacterModel.Destroy();
            character.RideModel?.Destroy();
        }

        LoadedCharacters.Clear();
        // Comes after the copies are destroyed, so that no model on show loses the assets that it
        // was made from.
        entityBundleService.FreeAllLoadedAssets(this);
        FaceForward();
    }

    public bool NeedUpdate(ITeamMemberBrief character) => NeedUpdate([AssetsOf(character)]);

    public bool NeedUpdate(IEnumerable<ITeamMemberBrief> characters) => NeedUpdate(characters.Select(AssetsOf));

    /// <summary>
    /// Order and number count: the same two heroes in swapped places need an update.
    /// </summary>
    public bool NeedUpdate(IEnumerable<CharacterClassAssetsEntry> characters) => !shownCharacters.SequenceEqual(characters);

    protected override void OnUpdate()
    {
        if (spin == null)
            return;

        spin.Tick();
        ContainersParent.LocalEuler = Vector3.UnitY * spin.Degrees;
    }

    private void FaceForward()
    {
        ContainersParent.LocalRotation = Quaternion.Identity;
        // Without this, the next OnUpdate would write the old angle back over the rotation just
        // cleared.
        spin?.Reset();
    }

    protected override void OnDestroyed()
    {
        spin?.Dispose();
        Reset();
    }

    private CharacterClassAssetsEntry AssetsOf(ITeamMemberBrief character) =>
        character.ClassType(model).GetClassAssets(character.Gender, model);

    private async Task LoadCharacter(CharacterClassAssetsEntry entry, int slot, bool withRide, CancellationToken token)
    {
        // Started but not awaited yet, so the ride and the hero load at the same time.
        var loadingRide = withRide ? entityBundleService.WaitForLoadedAsset(this, entry.RideAssetBundle, entry.RideAssetName, token) : null;
        var figure = await entityBundleService.WaitForLoadedAsset(this, entry, token);
        // Data of another type becomes null, and the hero then stands without a ride.
        var ride = loadingRide == null ? null : await loadingRide as RideEntityBundleData;
        // A load can finish although its token was cancelled meanwhile. Placing its model then
        // would add it to a display that has already been reset.
        if (token.IsCancellationRequested || figure == null)
            return;

        // With two containers, slots 0 and 1 are filled, and a third hero is logged and left out
        // while the others still show.
        if (slot >= CharacterContainer.Length)
        {
            logger.LogRelease(LogLevel.Assert, $"{nameof(Character3DUI)} does not have enough containers for character '{slot}'");
            return;
        }

        var character = Place(figure, CharacterContainer[slot]);
        character.LocalScale = Vector3.One;
        // The offset comes with the ride's data, so a hero on foot stays where the copy was
        // placed.
        if (ride != null)
            character.LocalPosition = ride.CharacterContainerOffset;
        LoadedCharacters.Add(new(character, character.Get<Animator>(), ride == null ? null : Place(ride, CharacterContainer[slot])));
    }

    private SceneObject Place(EntityBundleData entity, SceneObject container)
    {
        var copy = entity.EntityTemplate.Copy(container, resolver);
        // The whole tree takes the container's layer, so that the model is drawn with its
        // surroundings whatever layer its template has.
        copy.SetLayerOfTree(container.Layer);
        if (!IsPortal)
            return copy;

        // Hidden parts are included, so that one that is switched on later has the keyword too.
        foreach (var material in copy.GetAllBelow<Renderer>(includeInactive: true).SelectMany(renderer => renderer.Materials))
            material.SetKeyword(Shaders.Absorption, true);
        return copy;
    }

    private async Task Trigger(Animator animator, string trigger)
    {
        // The wait also ends when the animator is gone; otherwise a model replaced while the
        // presenter is hidden would be waited for until the session's token is cancelled.
        if (!IsReady())
            await Wait.Until(() => !animator.Exists() || IsReady(), getSessionToken());
        // Asked again because the wait may have ended through the animator's destruction.
        if (animator.Exists())
            animator.SetTrigger(trigger);

        bool IsReady() => IsActiveAndEnabled && animator.IsActiveAndEnabled;
    }

    public sealed record DisplayedCharacter(SceneObject CharacterModel, Animator? CharacterAnimator, SceneObject? RideModel);
}
