/*
 * Plays at random from a seed, so the same choices can be drawn again after a failure. Act does
 * one deed, notes it in the trail and checks that an entering screen is blocked; AwaitResponse
 * then finds out whether the game still reacts.
 */
using Tidecall.Game.Navigation;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

/// <summary>Taps, drags, types and presses the back key at random, mostly on things that take it.</summary>
public sealed class Monkey(TestGame game, int seed)
{
    private readonly Random random = new(seed);
    private readonly Queue<string> trail = new();

    public HashSet<string> Visited { get; } = [];

    /// <summary>The last things it did, for the message of a failure.</summary>
    public string Trail => string.Join('\n', trail);

    public string Blockers => string.Join(", ", game.Service<ScreenClickBlocker>().Requestors);

    private static Vector2 Screen => Device.Current.ScreenSize;

    public void Act()
    {
        // Read before the deed, which may well bring another screen to the front.
        var front = ScreenManager.Instance?.GetTopmostItemName() ?? "";
        Visited.Add(front);
        // The bounds add up, so of 100 draws 66 tap a target, 10 tap anywhere, 9 drag, 3 type, 9
        // go back and 3 wait; a draw of 80 is a drag.
        var deed = random.Next(100) switch
        {
            < 66 => TapSomething(),
            < 76 => Do("tap anywhere", () => game.Tap(Anywhere())),
            < 85 => Do("drag", () => game.Drag(Anywhere(), Anywhere(), random.Next(2, 8))),
            < 88 => Do("type", () => game.Type($"Bo{random.Next(1000)}")),
            < 97 => Do("back", game.PressBack),
            _ => Do("wait", () => game.Run(random.Next(1, 12), step: 0.1f)),
        };
        trail.Enqueue($"{Clock.Time:0.0} s, {front}: {deed}");
        if (trail.Count > 8)
            trail.Dequeue();
        if (ScreenManager.Instance?.GetTopmostItemPhase() == ActiveItem.Phase.EnterAnimation)
            Assert.True(game.Service<ScreenClickBlocker>().Locked, "A screen takes taps while it is still on its way in.");
        // Waits 0 to 0.3 s, so the next deed often falls into a transition.
        game.Run(random.Next(6) * 0.06f, step: 0.06f);
    }

    /// <summary>Waits, tapping through what the guide says, until a page or popup takes taps again; else the game is frozen.</summary>
    public void AwaitResponse() => game.LoadUntil(
        () =>
        {
            // With no screen at all, only the title with its guest button counts as an answer.
            if (ScreenManager.Instance?.GetTopmostItemName() is not { } front)
                return game.Shows("Play as guest");
            if (new Newcomer(game).IsSpokenTo)
                game.Tap(Screen / 2);
            return game.IsInFront(front);
        },
        seconds: 45);

    private static string Do(string deed, Action action)
    {
        action();
        return deed;
    }

    private Vector2 Anywhere() => new Vector2(random.NextSingle(), random.NextSingle()) * Screen;

    private string TapSomething()
    {
        var handlers = Scenes.FindAll<IPressHandler>().Concat<object>(Scenes.FindAll<IClickHandler>()).Cast<Component>();
        // A component that takes both presses and clicks is found twice, and Distinct keeps its
        // object from being twice as likely.
        var targets = handlers.Select(handler => handler.Object).OfType<UiRect>().Distinct().ToArray();
        // After the shuffle the first tappable target is a fair pick.
        random.Shuffle(targets);
        if (Array.Find(targets, target => target.CanBeTapped()) is not { } chosen)
            return "nothing to tap";
        // Path and place are read first because the tap may remove the target. One time in eight a
        // second tap hits the same place, whatever is there by then.
        var (path, place) = (chosen.Path, chosen.WorldRect.Center);
        game.Tap(place);
        return random.Next(8) > 0 ? $"tap {path}" : Do($"double tap {path}", () => game.Tap(place));
    }
}
