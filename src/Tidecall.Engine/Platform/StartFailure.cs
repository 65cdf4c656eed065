namespace Tidecall.Engine;

/// <summary>Something the program can't run without is missing. The message is one sentence for the player.</summary>
public sealed class StartFailure(string sentence) : Exception(sentence);
