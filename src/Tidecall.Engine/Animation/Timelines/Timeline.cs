namespace Tidecall.Engine;

/// <summary>
/// A little film: one clip, stretches in which other objects play, and behaviours that are told when their time has come.
/// </summary>
public sealed class Timeline : Asset
{
    /// <summary>Gives the timeline its length and says whether it loops.</summary>
    public AnimationClip Clip { get; init; } = null!;

    public ControlSpan[] Controls { get; init; } = [];

    public TimelineCue[] Cues { get; init; } = [];
}

/// <summary>Keeps an object active for a stretch of time, and plays the timeline on it if it has one.</summary>
public sealed class ControlSpan : IData
{
    public const string DefaultTrack = "Control Track";

    /// <summary>The name under which a player can be given another object than the path's.</summary>
    public string Track { get; init; } = DefaultTrack;

    /// <summary>Empty when the object is always given at run time.</summary>
    public string Path { get; init; } = "";

    public float Start { get; init; }

    public float End { get; init; }
}

public sealed class TimelineCue : IData
{
    public float Time { get; init; }

    public TimelineBehaviour Behaviour { get; init; } = null!;
}

/// <summary>Told when a timeline passes its cue. All players of the timeline share it, so it keeps no state of its own.</summary>
public abstract class TimelineBehaviour : IData
{
    public abstract void OnPlay(TimelinePlayer player);
}
