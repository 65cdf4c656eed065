/*
 * Swaps the hero shown in the portal and keeps the class ribbon in step. SelectClassState stores
 * the class and gender, from which Assets picks what to show, then loads the icon and may start
 * the animated change. That change runs the portal's timer T up to swallow the old hero, loads the
 * new one out of sight and runs T back down. Update3DCharacter does the same without the portal,
 * and both begin with BeginChange, which ends an earlier change.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.World;
using Gender = Tidecall.Proto.Gender;

namespace Tidecall.Game.Screens;

/// <summary>The hero in the portal, and the ribbon with its class. The portal swallows one hero and lets the next one out.</summary>
public sealed class CharacterPortalSelection : Component
{
    [Inject] private readonly Model model = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly GetMainScopeCancellationToken getSessionToken = null!;
    [Inject] private readonly EntityBundleService entityBundleService = null!;
    /// <summary>
    /// Shared by both kinds of change, so an animated and a plain one also replace each other.
    /// </summary>
    private readonly LatestRun change = new();
    private BundleLoader<EntityBundleData, Image>? iconLoader;

    public Character3DUI Character3DUI { get; init; } = null!;

    public Image ClassRibbonIcon { get; init; } = null!;

    public Label ClassRibbonText { get; init; } = null!;

    public PortalPosition PortalScript { get; init; } = null!;

    public CharacterClassEntry CharacterClassType { get; set; } = null!;

    public Gender? CharacterGender { get; set; }

    /// <summary>
    /// CharacterClassType must be set before this is read. Without a chosen gender the class's
    /// default applies.
    /// </summary>
    private CharacterClassAssetsEntry Assets =>
        CharacterClassType.GetClassAssets(CharacterGender ?? CharacterClassType.DefaultGender, model);

    public void SelectClassState(CharacterClassEntry classType, Gender gender, bool update3DCharacter, Label? descriptionText = null)
    {
        (CharacterClassType, CharacterGender) = (classType, gender);
        // The loader is made once, on first use, and serves later selections until OnDestroyed
        // disposes of it.
        iconLoader ??= new BundleLoader<EntityBundleData, Image>(entityBundleService, ClassRibbonIcon)
            .SetPostloadCallback((data, icon) => icon.Sprite = (data as CharacterEntityBundleData)?.ClassIcon);
        iconLoader.LoadBundle(Assets, getSessionToken()).Forget();
        // Only the icon follows without this step. The ribbon's text and descriptionText are
        // written by BeginChange, so a caller passing false must start an update itself to change
        // them.
        if (update3DCharacter)
            Update3DCharacterAnim(descriptionText).Forget();
    }

    /// <summary>A later change takes over from one that still runs.</summary>
    public async Task Update3DCharacterAnim(Label? descriptionText = null)
    {
        var token = BeginChange(descriptionText);
        await Wait.Until(() => PortalScript.IsActiveAndEnabled, token);
        PortalScript.StopAllRoutines();
        if (Character3DUI.LoadedCharacters.Count > 0)
        {
            PortalScript.PlayT();
            // A portal switched off midway may not reach the end of its timer, so that also ends
            // the wait. The next line then holds the change until the portal is back.
            await Wait.Until(() => PortalScript.T > PortalScript.Duration || !PortalScript.IsActiveAndEnabled, token);
            await Wait.Until(() => PortalScript.IsActiveAndEnabled, token);
        }

        // With nobody to swallow it starts here. A portal that has only just come on rewinds its timer once.
        await Wait.NextFrame(token);
        PortalScript.StopAllRoutines();
        // The reverse run has to start from the swallowed state, also when there was no hero to
        // swallow and T was not run up.
        PortalScript.T = PortalScript.Duration;
        // The slower of the two decides: the new hero must be loaded and the pause must have
        // passed. A delay of 500 gives 0.5 seconds, and dividing by 1000.0 keeps the fraction.
        await Task.WhenAll(Show(token), Wait.Seconds(PortalScript.DelayAfterAbsorptionInMS / 1000.0, token));
        SetCharactersAnimator(Character3DUI.AnimationType.AppearFromPortal);
        PortalScript.StartRoutine(PortalScript.PlayReverse());
        // The task completes only when the portal has run back below zero, so awaiting it covers
        // the whole appearance.
        await Wait.Until(() => PortalScript.T < 0, token);
    }

    /// <summary>The same change without the portal.</summary>
    public async Task Update3DCharacter(Label? descriptionText = null)
    {
        var token = BeginChange(descriptionText);
        await Show(token);
        await Wait.NextFrame(token);
        SetCharactersAnimator(Character3DUI.AnimationType.AppearFromPortal);
    }

    public void SetCharactersAnimator(Character3DUI.AnimationType animationType) => Character3DUI.SetCharactersAnimator(animationType);

    /// <summary>A brief of nobody, with the selected class and gender.</summary>
    public CharacterSummary GetMockCharacterSummary() => new("", "", Assets.Gender, CharacterClassType.Id, 0);

    protected override void OnDestroyed()
    {
        // Ends the waits of a change that is still running, which would otherwise go on to use a
        // destroyed portal.
        change.Cancel();
        iconLoader?.Dispose();
    }

    private CancellationToken BeginChange(Label? descriptionText)
    {
        var token = change.Start(getSessionToken()).Token;
        // The texts change at once, before any waiting, and so run ahead of the model.
        ClassRibbonText.Text = localization.GetTranslation(Assets.Title);
        descriptionText?.Text = localization.GetTranslation(Assets.Description);
        return token;
    }

    /// <summary>A failure is logged, and leaves the portal to open on nobody.</summary>
    private Task Show(CancellationToken token)
    {
        var showing = Character3DUI.ShowCharacter(GetMockCharacterSummary(), withRide: true);
        showing.Forget();
        // Waiting for completion and not for success keeps a failed load from throwing into the
        // change. The token ends only this wait, since ShowCharacter is not given one.
        return Wait.Until(() => showing.IsCompleted, token);
    }
}
