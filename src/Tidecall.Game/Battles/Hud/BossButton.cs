/*
 * Derives the boss button's look from the current battle, the scheduled fight, the automatic
 * challenges and the mechanic. UpdateState rebuilds all of it: the base class sets activity and
 * tooltip, Choose picks the interactability, the state object and the text key, and the result
 * goes to the labels and out as a message. It runs on subscribing, when the mechanic changes, when
 * a challenge is refused and when BoatingScreen asks for it.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Battles;

/// <summary>Shows whether the stage's boss can be called, is being searched for or is being fought.</summary>
public sealed class BossButton : BattleButton
{
    [Inject] private readonly MainStageService stages = null!;
    [Inject] private readonly CharacterService characters = null!;

    public Label StageText { get; init; } = null!;

    /// <summary>Takes the stage's place whenever the button isn't idle.</summary>
    public Label BossButtonText { get; init; } = null!;

    public SceneObject StateIdle { get; init; } = null!;

    public SceneObject StateChallenging { get; init; } = null!;

    public SceneObject StateFighting { get; init; } = null!;

    public SceneObject StateInactive { get; init; } = null!;

    protected override ValueStack<bool> Mechanic => Mechanics.ChallengeBoss;

    protected override AvailabilityConditionEntry UnlockCondition => Model.Settings.ChallengeUnlockCondition;

    protected override string UnavailableKey => "BoatingScreen_Unavailable_Boss";

    public override void UpdateState()
    {
        base.UpdateState();
        var stage = stages.GetStageIndex(stages.CurrentStage, NumberingType.Positive);
        StageText.Text = Localization.GetTranslation("PlayerCharacterPanel_Text_Stage", "stage", stage);

        var automatic = characters.ActiveCharacter.AutoBossChallengesCount;
        var (interactable, state, key) = Choose(automatic);
        // Comparing each object with the chosen one switches the former look off in the same pass.
        foreach (var look in (ReadOnlySpan<SceneObject>)[StateIdle, StateChallenging, StateFighting, StateInactive])
            look.Active = look == state;
        BossButtonText.Text = Localization.GetTranslation(key, "count", automatic);
        BossButtonText.Object.Active = state != StateIdle;
        Button.Interactable = interactable;
        // Published on every update, even if the value is the same as before.
        MessageHub.PublishMessage(new Message.Ui.BossButtonStateChange(interactable));
    }

    protected override void Subscribe()
    {
        // The base class already runs UpdateState here, so the look is right before the first
        // refusal can arrive.
        base.Subscribe();
        Battles.OnBossChallengeRefused += UpdateState;
    }

    protected override void Unsubscribe()
    {
        base.Unsubscribe();
        Battles.OnBossChallengeRefused -= UpdateState;
    }

    /// <summary>
    /// The first match wins, so the order matters. With 2 automatic challenges and a scheduled
    /// fight, the result is the automatic text on a blocked button, not the search.
    /// </summary>
    private (bool Interactable, SceneObject State, string Key) Choose(int automaticChallenges)
    {
        var boss = Battles.CurrentBattle is { IsBossBattle: true } battle ? battle : null;

        // The simulation belongs to the sea, which is built anew when the team changes.
        var isFighting = boss is not null && Env.Di.TryResolve<IBattleManager>() is { IsBattleStarted: true };
        if (automaticChallenges >= 1)
            return (false, StateFighting, "BoatingScreen_Button_BossAutoChallenge");
        if (Battles.ScheduledBossFight && isFighting)
            return (false, StateFighting, "BoatingScreen_Button_BossFightingAndSearching");
        if (Battles.ScheduledBossFight)
            return (false, StateChallenging, "BoatingScreen_Button_BossSearching");
        if (isFighting)
            return (true, StateFighting, "BoatingScreen_Button_BossFighting");
        // A boss battle is known but hasn't begun: with its start at second 5 and the clock at 3,
        // the button shows the search yet can be pressed. Without a boss battle the comparison is
        // against null and therefore false.
        if (Time.GetTime() < boss?.MetaData.StartDateTime)
            return (true, StateChallenging, "BoatingScreen_Button_BossSearching");
        return (true, Mechanic.Value ? StateIdle : StateInactive, "BoatingScreen_Button_Boss");
    }
}
