/*
 * Finds labels by the text a player would read, and taps them. ShownLabels filters the scene's
 * labels through IsShown, and both Shows and Tap search its result for an exact match of the text.
 */
namespace Tidecall.Testing;

public static partial class TestInput
{
    /// <summary>The labels that are drawn, back to front within each canvas.</summary>
    public static IEnumerable<Label> ShownLabels(this TestHost _) => Scenes.FindAll<Label>().Where(IsShown);

    public static bool Shows(this TestHost host, string text) => host.ShownLabels().Any(label => label.Text == text);

    /// <summary>Waits until a label with this text is within the pointer's reach and stands still, then taps it.</summary>
    public static void Tap(this TestHost host, string text, float seconds = 10)
    {
        (Label? Label, Vector2 Place) seen = default;
        for (var time = 0f; time < seconds; time += TestHost.FrameSeconds)
        {
            // The labels come back to front, so the last match is the one in front.
            var label =
                host.ShownLabels().LastOrDefault(label => label.Text == text && label.Object.CanBeTapped() && UiGroup.Allows(label.Object));
            // Label and place must equal those of the frame before, so the earliest tap comes on
            // the second pass. A frame without a match resets this.
            if (label != null && seen == (label, Middle(label.Object)))
            {
                host.Tap(label);
                return;
            }

            seen = label == null ? default : (label, Middle(label.Object));
            host.Frames();
        }

        var shown = string.Join(" | ", host.ShownLabels().Select(label => label.Text));
        throw new TimeoutException($"No \"{text}\" could be tapped. Shown: {shown}\n{string.Join('\n', host.Problems.Take(10))}");
    }

    private static bool IsShown(Label label)
    {
        // One hidden ancestor hides the label, so the walk goes up to the root. A disabled group
        // hides nothing, even at alpha 0.
        for (var item = label.Object; item != null; item = item.Parent)
        {
            if (item.Get<Canvas>() is { Enabled: false } || item.Get<UiGroup>() is { Enabled: true, Alpha: <= 0 })
                return false;
        }

        return label is { IsActiveAndEnabled: true, Alpha: > 0 };
    }
}
