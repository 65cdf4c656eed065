using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The row of skills: those of the slots, or, from a battle's arrival to its end, those that it is fought with.</summary>
public sealed class PlayerSkillsViewPanel : Component,
    IMessageReceiver<Message.State.SkillsChanged>,
    IMessageReceiver<Message.Battle.BattleStarted>,
    IMessageReceiver<Message.Battle.BattleEnded>
{
    [Inject] private readonly IMessageHub messageHub = null!;
    [Inject] private readonly CharacterService characters = null!;
    [Inject] private readonly ScreenManagerLinkingService links = null!;
    [Inject] private readonly BattleService battles = null!;
    [Inject] private readonly Model model = null!;
    private PlayerSkillsHighlighter? highlighter;
    private bool postponeSkillsUpdate;

    public UberUiComponent SkillPageButton { get; init; } = null!;

    /// <summary>In the order of the slots.</summary>
    public List<PlayerSkillView> SkillsViews { get; init; } = [];

    public MessageAction OnMessageReceived(Message.State.SkillsChanged message, bool consumed)
    {
        ShowSlots();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleStarted message, bool consumed)
    {
        highlighter?.StopHighlighting();
        ShowSkillsOf(message.BattleInfo);
        FollowFight();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        highlighter?.StopHighlighting();
        postponeSkillsUpdate = false;
        ShowSlots();
        return MessageAction.Ignored;
    }

    protected override void OnStarted()
    {
        highlighter = new PlayerSkillsHighlighter(characters.ActiveCharacter.Id, SkillsViews);
        messageHub.Subscribe(this);
        ShowSlots();
        SkillPageButton.OnClick += links.ShowSkillsPage;
        battles.RegisterOnNextMainBattleResponseReceivedListener(NextBattleResponseReceived);
    }

    protected override void OnEnabled() => FollowFight();

    protected override void OnDisabled() => highlighter?.StopHighlighting();

    protected override void OnPauseChanged(bool paused)
    {
        if (paused)
            highlighter?.StopHighlighting();
        else
            FollowFight();
    }

    protected override void OnDestroyed()
    {
        if (highlighter is null)
            return;

        messageHub.Unsubscribe(this);
        battles.UnregisterOnNextMainBattleResponseReceivedListener(NextBattleResponseReceived);
    }

    private void NextBattleResponseReceived(StartBattleInfo battle)
    {
        if (!postponeSkillsUpdate)
            ShowSkillsOf(battle);
        FollowFight();
    }

    // The simulation belongs to the sea, which is built anew when the team changes.
    private void FollowFight()
    {
        if (highlighter is not null && Object.ActiveInHierarchy && Env.Di.TryResolve<IBattleManager>() is { IsBattleStarted: true } fight)
            highlighter.StartHighlighting(fight);
    }

    private void ShowSlots()
    {
        if (!postponeSkillsUpdate)
            Show([.. characters.ActiveCharacter.SkillSlots.Select(slot => slot.Skill?.GetModelEntry(model)).OfType<SkillItemEntry>()]);
    }

    private void ShowSkillsOf(StartBattleInfo battle)
    {
        postponeSkillsUpdate = true;
        if (battle.Data.PlayerTeamData?.Entities.FirstOrDefault(entity => entity.ID == characters.ActiveCharacter.Id) is not { } own)
            return;

        var definitions = (own.SkillsIds ?? []).Select(PlayerSkillsHighlighter.DefinitionOf).OfType<string>();
        var skills = definitions.Select(id => model.SkillItemEntriesByDefinitionId.GetValueOrDefault(id)).OfType<SkillItemEntry>().ToList();
        if (!skills.SequenceEqual(SkillsViews.Select(view => view.SkillItemEntry).Take(skills.Count)))
            Show(skills);
    }

    private void Show(List<SkillItemEntry> skills)
    {
        for (var i = 0; i < SkillsViews.Count; i++)
            SkillsViews[i].Setup(skills.ElementAtOrDefault(i));
        SkillPageButton.Interactable = skills.Count > 0;
    }
}
