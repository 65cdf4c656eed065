using System.Numerics;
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
    private const double DodgeSeconds = 0.15;

    private readonly LatestRun texts = new();
    private Services services = null!;
    private double lastDamageTextTime = double.NegativeInfinity, lastDodgeTime = double.NegativeInfinity;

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

    private SceneObject Root => IsPlayer ? Object : Object.Parent ?? Object;

    private DamageFeedbackSettings Settings => services.Settings;

    public Vector3 GetHealthBarOffsetOverride() => HealthBarOffsetOverride?.LocalPosition ?? Settings.HealthBarOffset;

    public Vector3 GetDamageTextOffset() => OverrideDamageTextOffset ? DamageTextOffsetOverride : Settings.DamageTextOffset;

    public Vector3 GetSkillTextOffsetOverride() => OverrideSkillTextOffset ? SkillTextOffsetOverride : Settings.SkillTextOffset;

    public Bounds? GetBoundingBoxOverride() => OverrideBoundingBox && BoundingBoxCenter.Exists()
        ? new Bounds(BoundingBoxCenter.Position + BoundingCenterOffset, BoundingBoxHalfExtents)
        : null;

    public MessageAction OnMessageReceived(IDamageEvent message, bool consumed)
    {
        if (IsMine(message.DefenderID) && !message.IsHit)
            lastDodgeTime = Clock.Seconds(TimeBase.Scaled);
        if (IsMine(message.DefenderID) && services.Mechanics.DamageFeedback.Value && !services.Simulation.IsPaused)
        {
            var (style, type, amount) = Classify(message);
            PublishInTurn(new Message.Battle.ShowCombatText(EntityID!, GetDamageTextOffset(), style, type, amount));
            if (type is CombatTextType.BlockedText or CombatTextType.EvadedText)
            {
                var sound = type == CombatTextType.BlockedText ? Settings.BlockedSound : Settings.EvadedSound;
                services.Audio.Play(sound, AudioVolumeGroups.Main);
            }
        }

        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(IHealEvent message, bool consumed)
    {
        if (IsMine(message.TargetID))
        {
            services.Hub.PublishMessage(new Message.Battle.ShowCombatText(
                EntityID!, GetDamageTextOffset(), CombatTextStyle.PositiveEmphasis, CombatTextType.HealText, message.HealAmount));
        }

        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(SkillUsedEvent message, bool consumed)
    {
        if (!message.IsRegularAttack && IsMine(message.Entity.ID))
        {
            services.Hub.PublishMessage(new Message.Battle.ShowCombatText(
                EntityID!, GetSkillTextOffsetOverride(), CombatTextStyle.Skill, CombatTextType.RegularText, NameOf(message.Skill.ID)));
        }

        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(IStatusStartedEvent message, bool consumed)
    {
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
        EntityID = null;
        return MessageAction.Ignored;
    }

    protected override void OnEnabled()
    {
        if (services is null)
            return;

        texts.Start(services.NewTokenSource());
        services.Simulation.SubscribeMessageListener(this);
        services.Hub.Subscribe(this);
        if (services.Simulation is { IsBattleStarted: true, IsPaused: false })
            EntityID = services.Battles.GetEntityIDForEntity(Root);
    }

    protected override void OnDisabled()
    {
        if (!texts.IsActive)
            return;

        services.Simulation.UnsubscribeMessageListener(this);
        services.Hub.Unsubscribe(this);
        texts.Cancel();
    }

    [Inject]
    private void Connect(IResolver di)
    {
        if (di.IsRegistered(typeof(Services)))
            services = di.Resolve<Services>();
    }

    private bool IsMine(string? entityID) => EntityID is not null && entityID == EntityID;

    private (CombatTextStyle Style, CombatTextType Type, int? Amount) Classify(IDamageEvent hit) => hit switch
    {
        { Damage: < 0 } => (CombatTextStyle.PositiveEmphasis, CombatTextType.HealText, -hit.Damage),
        { IsCriticalHit: true } =>
            (IsPlayer ? CombatTextStyle.PlayerDamage : CombatTextStyle.NegativeEmphasis, CombatTextType.CriticalText, hit.Damage),
        { IsBlocked: true } => (CombatTextStyle.Regular, CombatTextType.BlockedText, hit.Damage),
        { IsHit: false } => (CombatTextStyle.Regular, CombatTextType.EvadedText, null),
        _ => (IsPlayer ? CombatTextStyle.PlayerDamage : CombatTextStyle.Regular, CombatTextType.RegularText, hit.Damage),
    };

    // Also while the simulation is paused: a status that ends while it catches up would keep its icon.
    private MessageAction HideIcon(IStatusEvent status)
    {
        if (IsMine(status.TargetEntityID))
            services.Screens.EnqueueSendMessageToItem(SMItem.SMScreen.BoatingScreen, new HideStatusEffect(EntityID!, status.Hash));
        return MessageAction.Ignored;
    }

    private string NameOf(string skillID) =>
        services.Battles.GetSkillNameKey(skillID) is { } key && services.Localization.HasTranslation(key) == true
            ? services.Localization.GetTranslation(key)
            : skillID;

    /// <summary>The texts of a burst of hits follow one another at the settings' spacing.</summary>
    private void PublishInTurn(Message.Battle.ShowCombatText text)
    {
        var now = Clock.Seconds(TimeBase.Scaled);
        lastDamageTextTime = Math.Max(now, lastDamageTextTime + Settings.MinDelayBetweenFeedbacksMS / 1000.0);
        if (lastDamageTextTime > now)
            PublishAfter(lastDamageTextTime - now, text).Forget();
        else
            services.Hub.PublishMessage(text);
    }

    private async Task PublishAfter(double seconds, Message.Battle.ShowCombatText text)
    {
        await Wait.Seconds(seconds, texts.Token);
        services.Hub.PublishMessage(text);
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
