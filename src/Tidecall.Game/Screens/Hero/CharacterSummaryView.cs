/*
 * Fills a card with a hero's name, level, portrait and class icon, greys it for one who is
 * offline, and adds the experience for the hero being played. Initialize stores the hero and makes
 * the loader, and UpdateState draws from these. The two messages lead through Follow to the same
 * UpdateState, but only if the card was told to react and shows the active hero.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The small card that stands for a hero wherever heroes are listed.</summary>
public sealed class CharacterSummaryView : ComponentSubscriber,
    IMessageReceiver<Message.State.CharacterExperienceChanged>, IMessageReceiver<Message.State.CharacterLevelChanged>
{
    private const float OnlineEffectFactor = 0, OfflineEffectFactor = 0.9f;

    [Inject] private readonly EntityBundleService entityBundleService = null!;
    [Inject] private readonly GetMainScopeCancellationToken getSessionToken = null!;
    [Inject] private readonly CharacterService characterService = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly Model model = null!;
    private BundleLoader<EntityBundleData, Image, Image>? loader;
    private ITeamMemberBrief? character;
    /// <summary>
    /// When false, even the active hero's card keeps the level of the object that it was given.
    /// </summary>
    private bool reactToEvents;

    public Image ClassIcon { get; init; } = null!;

    public Image PortraitImage { get; init; } = null!;

    public Label Level { get; init; } = null!;

    public Label? CharacterName { get; init; }

    /// <summary>What turns grey while the hero is offline.</summary>
    public Graphic[] AvatarInactivityEffect { get; init; } = [];

    /// <summary>The fill of a bar; its parent, the frame, is shown for the hero being played only.</summary>
    public Image? ExpBar { get; init; }

    /// <summary>How much of the level is done, in figures.</summary>
    public Label? ExperienceText { get; init; }

    public SceneObject[] OnlineViews { get; init; } = [];

    public SceneObject[] OfflineViews { get; init; } = [];

    public bool AllowOfflineState { get; init; } = true;

    public bool IsSelf => character?.Id == characterService.ActiveCharacter?.Id;

    /// <param name="reactToEvents">It follows the experience and the level of the hero being played.</param>
    public void Initialize(ITeamMemberBrief character, bool reactToEvents)
    {
        // Made once and kept, so a card that is reused for another hero goes on with the same
        // loader. Data that isn't a hero's clears both pictures.
        loader ??= new BundleLoader<EntityBundleData, Image, Image>(entityBundleService, PortraitImage, ClassIcon)
            .SetPostloadCallback((data, portrait, icon) =>
                (portrait.Sprite, icon.Sprite) = data is CharacterEntityBundleData hero ? (hero.Avatar, hero.ClassIcon) : (null, null));
        (this.character, this.reactToEvents) = (character, reactToEvents);
        UpdateState();
    }

    public void UpdateState()
    {
        // UpdateState is public and may come before Initialize. There is no hero then, and no
        // loader either, which the code below takes for granted.
        if (character == null)
            return;

        // A summary is a copy, which keeps the level that it was made with.
        var level = reactToEvents && IsSelf ? characterService.ActiveCharacter.Level : character.Level;
        Level.SetNumber(level);
        CharacterName?.ReadsTags = false;
        CharacterName?.Text = character.Name;

        // Only a TeamMemberSummary can say that its hero is offline. Any other kind of hero counts
        // as online, and so does everyone where the offline state isn't allowed.
        var isOnline = !AllowOfflineState || character is not TeamMemberSummary { IsOnline: false };
        Array.ForEach(AvatarInactivityEffect, graphic => graphic.Grey = isOnline ? OnlineEffectFactor : OfflineEffectFactor);
        Array.ForEach(OnlineViews, view => view.Active = isOnline);
        Array.ForEach(OfflineViews, view => view.Active = !isOnline);
        // Not awaited, so the texts and the online state don't wait for the pictures.
        loader!.LoadBundle(character.ClassType(model).GetClassAssets(character.Gender, model), getSessionToken()).Forget();

        ExpBar?.Object.Parent!.Active = IsSelf;
        // The service knows the experience of the active hero only, so it must not be drawn for
        // others.
        if (IsSelf)
            ShowExperience(characterService.Experience, level);
    }

    public MessageAction OnMessageReceived(Message.State.CharacterExperienceChanged message, bool consumed) => Follow();

    public MessageAction OnMessageReceived(Message.State.CharacterLevelChanged message, bool consumed) => Follow();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Null if the card was never initialized.
        loader?.Dispose();
    }

    private void ShowExperience(long experience, int level)
    {
        ExpBar?.FillAmount = characterService.GetLevelExperienceProgress(experience, level);
        // Both bounds are totals, so the level's start is taken off each figure. If the level
        // begins at 1000 and the next at 1500, an experience of 1200 reads 200/500. An experience
        // below the start shows as 0, not as a negative number, and the last level shows a text
        // instead.
        var (from, to) = (characterService.GetExpNeededForLevel(level), characterService.GetExpNeededForLevel(level + 1));
        ExperienceText?.Text = level >= characterService.LastLevel
            ? localization.GetTranslation("AfkRewardsPopup_Slider_LastLevel")
            : $"{localization.Format("$", Math.Max(0, experience - from))}/{localization.Format("$", to - from)}";
    }

    /// <summary>
    /// Other cards leave the message alone, so a list of many heroes redraws only the one that
    /// changed.
    /// </summary>
    private MessageAction Follow()
    {
        if (reactToEvents && IsSelf)
            UpdateState();
        return MessageAction.Ignored;
    }
}
