/*
 * Watches a running game and collects evidence for a test to judge at the end. The constructor
 * hooks Look to every step of the game, while OnMessageReceived hears of ended battles once the
 * logbook is subscribed as a receiver. Both add to faults, which Trouble joins with the telling
 * lines of the game's log.
 */
using Tidecall.Battle;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

/// <summary>Looks over the player's shoulder, and notes what came to the front, what was fought and what went wrong.</summary>
public sealed class Logbook : IMessageReceiver<Message.Battle.BattleEnded>
{
    private const float Glance = 0.3f;

    /// <summary>
    /// Log lines with one of these phrases count as trouble even if they aren't marked as problems.
    /// </summary>
    private static readonly string[] SignsOfTrouble =
    [
        "received the same battle", "previous one is still in process", "already one in progress", "Too long wait",
        "Boating context is not ready", "Boss fight reward is not expected", "still waiting",
    ];

    private readonly TestGame game;
    private readonly HashSet<string> faults = [];
    private double nextGlance;

    public Logbook(TestGame game)
    {
        this.game = game;
        game.Stepped += Look;
    }

    public HashSet<string> Screens { get; } = [];
    public HashSet<Atmosphere> Skies { get; } = [];
    public int BossesBeaten { get; private set; }

    public IEnumerable<string> Trouble =>
        game.Log.Where(line => line.IsProblem || SignsOfTrouble.Any(line.Text.Contains)).Select(line => $"{line}").Concat(faults);

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        var (battle, outcome) = (message.BattleInfo.MetaData, game.Service<IBattleManager>().Outcome);
        // A change of team cuts a fight short.
        var isOver = game.Service<ITimeProvider>().GetTime() >= battle.EndDateTime;
        // Only fights that ran to their EndDateTime are compared: a battle the server calls won
        // must have ended as PlayerWin in the scene.
        if (isOver && outcome != (battle.IsWon ? BattleOutcome.PlayerWin : BattleOutcome.PlayerLoss))
            faults.Add($"The scene made {outcome} of battle {battle.BattleId}, unlike the server.");
        if (battle is { IsWithBoss: true, IsWon: true })
            BossesBeaten++;
        Skies.Add(RenderWorld.Current.Atmosphere!);
        return MessageAction.Ignored;
    }

    private void Look()
    {
        // Add is true only for a screen not seen before, which is looked at immediately. Otherwise
        // a look at 10.0 s puts the next one off until 10.3 s, which spares a search of all labels
        // on every step.
        var isNew = ScreenManager.Instance?.GetTopmostItemName() is { } front && Screens.Add(front);
        if (!isNew && Clock.Time < nextGlance)
            return;

        nextGlance = Clock.Time + Glance;
        foreach (var label in Scenes.FindAll<Label>().Where(label => label.IsActiveAndEnabled && label.Text.Contains("##")))
            faults.Add($"{label.Object.Path} reads \"{label.Text}\".");
    }
}
