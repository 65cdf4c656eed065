/*
 * Listens to the simulation and the message hub on behalf of one entity, whose ID it looks up by
 * its root object, and reacts to events that carry this ID. Damage goes through a buffer: Show
 * adds a blow to the waiting harm, and ShowWaitingHarm, called there and on updates, publishes it
 * once the delay since the last text has passed. Healing and skill names are published directly,
 * and status icons go to the boating page. The end of a battle clears the ID and the waiting harm
 * together.
 */
using Tidecall.Battle;
using Tidecall.Game.Audio;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using static Tidecall.Game.Battles.DamageTextPoolSettings;

namespace Tidecall.Game.Battles;

/// <summary>
/// Turns what the simulation says of one fighter into texts and status icons. It sits on a boat's own object, or on the model
/// under an enemy's. On a model that is shown away from the sea it has nothing to do.
/// </summary>
public sealed partial class DamageFeedbackHandler : Component, IBoundingBoxOverride, IBlowWitness,
    IMessageReceiver<IDamageEvent>, IMessageReceiver<IHealEvent>, IMessageReceiver<SkillUsedEvent>,
    IMessageReceiver<IStatusStartedEvent>, IMessageReceiver<IStatusEndedEvent>, IMessageReceiver<IStatusCancelledEvent>,
    IMessageReceiver<Message.Battle.BattleStarted>, IMessageReceiver<Message.Battle.BattleEnded>
{
    private const double DodgeSeconds = 0.15, DamageTextSeconds = 0.6;

    private Services services = null!;
    /// <summary>
    /// Negative infinity makes the time since then infinite, so the first text need not wait and
    /// nobody counts as having dodged at the start.
    /// </summary>
    private double lastDamageTextTime = double.NegativeInfinity, lastDodgeTime = double.NegativeInfinity;
    private Harm? waitingHarm;
    private bool isLastTextAside;

    public bool IsPlayer { get; init; }

    /// <summary>Its local position is the way from the entity to its bar.</summary>
    public SceneObject? HealthBarOffsetOverride { get; init; }

    public bool OverrideDamageTextOffset { get; init; }
    public Vector3 DamageTextOffsetOverride { get; init; }
    public bool OverrideSkillTextOffset { get; init; }
    public Vector3 SkillTextOffsetOverride { get; init; }

    public bool OverrideBoundingBox { get; init; }
    public SceneObject? BoundingBoxCenter { get; init; }
    public Vector3 BoundingCenterOffset { get; init; }
    public Vector3 BoundingBoxHalfExtents { get; init; } = Vector3.One;

    /// <summary>Null outside a fight.</summary>
    public string? EntityID { get; set; }

    public bool HasJustDodged => Clock.Seconds(TimeBase.Scaled) - lastDodgeTime < DodgeSeconds;

    /// <summary>
    /// An enemy's handler sits on the model, but the battle knows the enemy by the object above it.
    /// </summary>
    private SceneObject Root => IsPlayer ? Object : Object.Parent ?? Object;

    private DamageFeedbackSettings Settings => services.Settings;

    public Vector3 GetHealthBarOffsetOverride() => HealthBarOffsetOverride?.LocalPosition ?? Settings.HealthBarOffset;

    public Vector3 GetDamageTextOffset() => OverrideDamageTextOffset ? DamageTextOffsetOverride : Settings.DamageTextOffset;

    public Vector3 GetSkillTextOffsetOverride() => OverrideSkillTextOffset ? SkillTextOffsetOverride : Settings.SkillTextOffset;

    /// <summary>
    /// Null, meaning no override, also when the flag is set but the centre is missing.
    /// </summary>
    public Bounds? GetBoundingBoxOverride() => OverrideBoundingBox && BoundingBoxCenter.Exists()
        ? new Bounds(BoundingBoxCenter.Position + BoundingCenterOffset, BoundingBoxHalfExtents)
        : null;

    public MessageAction OnMessageReceived(IDamageEvent message, bool consumed)
    {
        if (!IsMine(message.DefenderID))
            return MessageAction.Ignored;

        // Noted before the check for feedback and pause, so HasJustDodged answers even when no
        // text is shown. A hit right after a dodge ends the dodge at once.
        lastDodgeTime = message.IsHit ? double.NegativeInfinity : Clock.Seconds(TimeBase.Scaled);
        if (services.Mechanics.DamageFeedback.Value && !services.Simulation.IsPaused)
            Show(message);
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(IHealEvent message, bool consumed)
    {
        if (IsMine(message.TargetID))
            ShowHealing(message.HealAmount);
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(SkillUsedEvent message, bool consumed)
    {
        if (!message.IsRegularAttack && IsMine(message.Entity.ID))
            Publish(GetSkillTextOffsetOverride(), CombatTextStyle.Skill, CombatTextType.RegularText, NameOf(message.Skill.ID));
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(IStatusStartedEvent message, bool consumed)
    {
        // A status without a valid icon sends nothing. The hash is what the later hide message
        // names the icon by.
        if (IsMine(message.TargetEntityID) && !services.Simulation.IsPaused && new BundleEntry(message.IconID) is { IsValid: true } icon)
            services.Screens.EnqueueSendMessageToItem(SMItem.SMScreen.BoatingScreen, new ShowStatusEffect(EntityID!, message.Hash, icon));
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(IStatusEndedEvent message, bool consumed) => HideIcon(message);

    public MessageAction OnMessageReceived(IStatusCancelledEvent message, bool consumed) => HideIcon(message);

    public MessageAction OnMessageReceived(Message.Battle.BattleStarted message, bool consumed)
    {
        EntityID = services.Battles.GetEntityIDForEntity(Root);
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        (EntityID, waitingHarm) = (null, null);
        return MessageAction.Ignored;
    }

    protected override void OnEnabled()
    {
        // Without services, as on a model outside the boating scope, nothing is subscribed and no
        // event arrives.
        if (services is null)
            return;

        services.Simulation.SubscribeMessageListener(this);
        services.Hub.Subscribe(this);
        // A handler that is enabled in the middle of a fight has missed BattleStarted and looks up
        // its ID here.
        if (services.Simulation is { IsBattleStarted: true, IsPaused: false })
            EntityID = services.Battles.GetEntityIDForEntity(Root);
    }

    protected override void OnUpdate() => ShowWaitingHarm();

    protected override void OnDisabled()
    {
        if (services is null)
            return;

        services.Simulation.UnsubscribeMessageListener(this);
        services.Hub.Unsubscribe(this);
        // Otherwise an old blow would pop up when the object is enabled again.
        waitingHarm = null;
    }

    [Inject]
    private void Connect(IResolver di)
    {
        // Asking first leaves the field null where the services are not registered, which
        // OnEnabled and OnDisabled check for.
        if (di.IsRegistered(typeof(Services)))
            services = di.Resolve<Services>();
    }

    /// <summary>
    /// Outside a fight EntityID is null, and without the first test an event that carries no ID
    /// would match it.
    /// </summary>
    private bool IsMine(string? entityID) => EntityID is not null && entityID == EntityID;

    private void Show(IDamageEvent blow)
    {
        // Negative damage is healing: -5 shows a heal of 5 at once, without joining the waiting
        // harm.
        if (blow.Damage < 0)
        {
            ShowHealing(-blow.Damage);
            return;
        }

        var harm = new Harm(blow.Damage, blow.IsHit, blow.IsCriticalHit, blow.IsBlocked);
        // The sound belongs to the blow and not to the text, so it plays even if the blow is then
        // merged into another text.
        if (harm.Type is CombatTextType.BlockedText or CombatTextType.EvadedText)
        {
            var sound = harm.Type == CombatTextType.BlockedText ? Settings.BlockedSound : Settings.EvadedSound;
            services.Audio.Play(sound, AudioVolumeGroups.Main);
        }

        waitingHarm = waitingHarm is { } earlier ? earlier + harm : harm;
        ShowWaitingHarm();
    }

    private void ShowWaitingHarm()
    {
        var now = Clock.Seconds(TimeBase.Scaled);
        var sinceLast = now - lastDamageTextTime;
        // With a delay of 300 ms, a blow of 10 at 0 s shows at once, while 5 at 0.1 s and 7 at 0.2
        // s wait and appear as one 12 on the first update from 0.3 s on. The harm is tested first,
        // so a handler without services returns before it reads Settings.
        if (waitingHarm is not { } harm || sinceLast < Settings.MinDelayBetweenFeedbacksMS / 1000.0)
            return;

        // Quick texts take turns: at 0, 0.4 and 0.8 s they stand in place, aside and in place
        // again. After a gap of 0.6 s or more the next one is back in place.
        isLastTextAside = !isLastTextAside && sinceLast < DamageTextSeconds;
        (waitingHarm, lastDamageTextTime) = (null, now);
        // Order decides: a block or dodge looks regular for both sides, and a critical hit on the
        // player keeps the player's style instead of the emphasis.
        var style = harm.Type switch
        {
            CombatTextType.BlockedText or CombatTextType.EvadedText => CombatTextStyle.Regular,
            _ when IsPlayer => CombatTextStyle.PlayerDamage,
            CombatTextType.CriticalText => CombatTextStyle.NegativeEmphasis,
            _ => CombatTextStyle.Regular,
        };

        // Over a sailor the one before has slid away by itself.
        var place = GetDamageTextOffset() + (isLastTextAside && !IsPlayer ? Settings.SecondTextOffset : default);
        // An evaded blow has no number to show, so its value is null.
        Publish(place, style, harm.Type, harm.Type == CombatTextType.EvadedText ? null : harm.Amount);
    }

    private void ShowHealing(int amount) =>
        Publish(GetDamageTextOffset(), CombatTextStyle.PositiveEmphasis, CombatTextType.HealText, amount);

    /// <summary>
    /// The ID is set here because events pass IsMine first, and the end of a battle drops waiting
    /// harm along with the ID.
    /// </summary>
    private void Publish(Vector3 place, CombatTextStyle style, CombatTextType type, object? value) =>
        services.Hub.PublishMessage(new Message.Battle.ShowCombatText(EntityID!, place, style, type, value));

    // Also while the simulation is paused: a status that ends while it catches up would keep its icon.
    private MessageAction HideIcon(IStatusEvent status)
    {
        if (IsMine(status.TargetEntityID))
            services.Screens.EnqueueSendMessageToItem(SMItem.SMScreen.BoatingScreen, new HideStatusEffect(EntityID!, status.Hash));
        return MessageAction.Ignored;
    }

    /// <summary>
    /// Falls back to the raw skill ID when the skill has no name key or the key has no translation.
    /// </summary>
    private string NameOf(string skillID) =>
        services.Battles.GetSkillNameKey(skillID) is { } key && services.Localization.HasTranslation(key) == true
            ? services.Localization.GetTranslation(key)
            : skillID;

    /// <summary>One blow, or several that share a text because they came faster than texts can be read.</summary>
    private readonly record struct Harm(int Amount, bool IsHit, bool IsCritical, bool IsBlocked)
    {
        /// <summary>
        /// The first match wins: a critical blow that was also blocked reads as critical, and a
        /// block goes before a miss.
        /// </summary>
        public CombatTextType Type => this switch
        {
            { IsCritical: true } => CombatTextType.CriticalText,
            { IsBlocked: true } => CombatTextType.BlockedText,
            { IsHit: false } => CombatTextType.EvadedText,
            _ => CombatTextType.RegularText,
        };

        /// <summary>
        /// One hit or critical marks the whole sum, but a block needs both. A blocked 2 and an open
        /// hit of 8 make a regular 10; two dodges stay evaded.
        /// </summary>
        public static Harm operator +(Harm a, Harm b) =>
            new(a.Amount + b.Amount, a.IsHit || b.IsHit, a.IsCritical || b.IsCritical, a.IsBlocked && b.IsBlocked);
    }

    /// <summary>What every handler needs, which only the boating scope can give.</summary>
    public sealed record Services(
        IMessageHub Hub,
        GetNewBoatingScopeCancellationTokenSource NewTokenSource,
        MainBattleManager Battles,
        MechanicsAvailabilityService Mechanics,
        IBattleManager Simulation,
        ScreenManager Screens,
        ILocalizationService Localization,
        BattleActionManager Actions,
        AudioService Audio,
        DamageFeedbackSettings Settings);
}
