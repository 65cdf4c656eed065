namespace Tidecall.Content;

/// <summary>Makes a timeline of a clip. A clip that needs neither cues nor control spans is a timeline as it stands.</summary>
public sealed class TimelineBuilder(ClipBuilder clip)
{
    private readonly List<ControlSpan> controls = [];
    private readonly List<TimelineCue> cues = [];

    public static implicit operator TimelineBuilder(ClipBuilder clip) => new(clip);

    public static implicit operator Timeline(TimelineBuilder builder) => builder.Build();

    public TimelineBuilder Cue(float time, TimelineBehaviour behaviour)
    {
        cues.Add(new TimelineCue { Time = time, Behaviour = behaviour });
        clip.Until(time);
        return this;
    }

    /// <summary>Lets another object play between two times. Author that object inactive.</summary>
    public TimelineBuilder Control(string path, float start, float end, string track = ControlSpan.DefaultTrack)
    {
        controls.Add(new ControlSpan { Track = track, Path = path, Start = start, End = end });
        clip.Until(end);
        return this;
    }

    public Timeline Build() => new() { Name = clip.Name, Clip = clip, Controls = [.. controls], Cues = [.. cues.OrderBy(cue => cue.Time)] };
}
