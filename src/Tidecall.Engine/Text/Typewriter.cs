namespace Tidecall.Engine;

/// <summary>How fast a <see cref="Typewriter"/> writes. Times are seconds of game time.</summary>
public sealed class TypewriterConfig : Asset
{
    public float LettersPerSecond { get; init; } = 45;

    /// <summary>After a full stop, an exclamation or a question mark.</summary>
    public float SentencePause { get; init; } = 0.25f;

    /// <summary>After a comma, a colon, a semicolon or a dash.</summary>
    public float ClausePause { get; init; } = 0.1f;
}

/// <summary>Reveals the label on its object letter by letter. The whole text is laid out first, so no word jumps.</summary>
public sealed class Typewriter : Component
{
    private TypewriterConfig? config;
    private float wait;

    public bool IsTyping => config is not null;

    public Label Label => Object.Get<Label>() ?? throw new InvalidOperationException($"The typewriter on '{Object.Name}' has no label.");

    /// <summary>Sets the label's text and types it from the first letter.</summary>
    public void Type(string text, TypewriterConfig settings)
    {
        (Label.Text, Label.VisibleCount) = (text, 0);
        (config, wait) = (settings, 0);
        if (Label.Pieces.IsEmpty)
            Skip();
    }

    /// <summary>Shows the whole text at once.</summary>
    public void Skip()
    {
        config = null;
        Object.Get<Label>()?.VisibleCount = int.MaxValue;
    }

    protected internal override void OnUpdate()
    {
        if (config is null)
            return;

        var label = Label;
        var pieces = label.Pieces;
        for (wait -= Clock.DeltaTime; wait < 0 && label.VisibleCount < pieces.Length; label.VisibleCount++)
            wait += 1 / config.LettersPerSecond + PauseAfter(pieces[label.VisibleCount..], config);
        if (label.VisibleCount >= pieces.Length)
            Skip();
    }

    /// <summary>Whoever waits for the end must not wait for a label that is hidden.</summary>
    protected override void OnDisabled() => Skip();

    private static float PauseAfter(ReadOnlySpan<TextPiece> rest, TypewriterConfig config) => rest switch
    {
        [{ Letter: '.' or '!' or '?' or '…' }, { Letter: ' ' or '\n' }, ..] => config.SentencePause,
        [{ Letter: ',' or ':' or ';' or '–' or '—' }, { Letter: ' ' or '\n' }, ..] => config.ClausePause,
        _ => 0,
    };
}
