namespace Tidecall.Content;

/// <summary>Puts animators and timelines on finished object trees, and refuses clips that name what the tree lacks.</summary>
public static class Animating
{
    public static Animator AddAnimator(this SceneObject root, AnimatorController controller, bool ignoreTimeScale = false)
    {
        foreach (var clip in controller.Clips) Check(root, clip.Name, clip.MissingIn(root));
        return root.Add(new Animator { Controller = controller, IgnoresTimeScale = ignoreTimeScale });
    }

    /// <summary>An animator that only ever plays this clip, from the start whenever the object is shown.</summary>
    public static Animator AddAnimation(this SceneObject root, AnimationClip clip, bool ignoreTimeScale = false) =>
        root.AddAnimator(new ControllerBuilder(clip.Name).State(clip), ignoreTimeScale);

    public static TimelinePlayer AddTimeline(
        this SceneObject root, TimelineBuilder builder, bool playOnEnable = false, bool deactivateAtEnd = false)
    {
        var timeline = builder.Build();
        var lostControls = timeline.Controls.Select(span => span.Path).Where(path => ClipPath.Find(root, path) is null);
        Check(root, timeline.Name, timeline.Clip.MissingIn(root).Concat(lostControls));
        return root.Add(new TimelinePlayer { Timeline = timeline, PlayOnEnable = playOnEnable, DeactivatesAtEnd = deactivateAtEnd });
    }

    private static void Check(SceneObject root, string clip, IEnumerable<string> missing)
    {
        if (missing.FirstOrDefault() is { } first)
            throw new InvalidOperationException($"The clip '{clip}' needs '{first}', which '{root.Name}' lacks.");
    }
}
