/*
 * Runs a game with tutorials on and has a scripted newcomer play it, pausing whenever an element
 * is pointed at to picture it before the tap; the loop ends when play pauses with nothing shown.
 */
using Tidecall.Game.Tutorial;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>A new hero's tutorials, with a picture of every element that is pointed at.</summary>
public sealed class LessonsScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame { WithTutorials = true }).Start().ToSea();
        var player = new Newcomer(game);
        while (true)
        {
            player.PlayUntil(() => player.Shown != null || HasLearnedAll());
            if (player.Shown is not { } shown)
                break;

            // Counted before play resumes, so the wait below ends on the next tap; a count of 0
            // names the picture 01.
            var taps = player.Tapped.Count;
            Step($"tap {shown.Object.Name}");
            game.Run(2);
            Picture($"{taps + 1:00}");
            player.PlayUntil(() => player.Tapped.Count > taps);
        }

        bool HasLearnedAll() => player.Learned.Count == game.Service<TutorialService>().Tutorials.Count;
    }
}
