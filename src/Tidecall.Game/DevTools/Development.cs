namespace Tidecall.Game.DevTools;

/// <summary>Tells the development configuration from the release one, in which no developer tool is awake.</summary>
public static class Development
{
    /// <summary>Set before the game starts: by a debug build of the program, or by a test that wants the tools.</summary>
    public static bool IsOn
    {
        get => Host.Current.Get<State>().IsOn;
        set => Host.Current.Get<State>().IsOn = value;
    }

    private sealed class State
    {
        public bool IsOn { get; set; }
    }
}
