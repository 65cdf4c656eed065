namespace Tidecall.Engine;

/// <summary>The host's running tweens, advanced in the order of their making.</summary>
public sealed class TweenRunner
{
    private readonly List<Tween?> tweens = [];

    public TweenRunner() => Host.Current.On(Phase.Tweens, Step);

    public static TweenRunner Current => Host.Current.Get<TweenRunner>();

    public int Count => tweens.Count(IsRunning);

    internal void Add(Tween tween) => tweens.Add(tween);

    /// <summary>Makes it the newest. Its old place stays as a gap, because a pass may be under way.</summary>
    internal void Requeue(Tween tween)
    {
        if (tweens.IndexOf(tween) is >= 0 and var place) tweens[place] = null;
        tweens.Add(tween);
    }

    internal void Each(Func<Tween, bool> filter, Action<Tween> action) => tweens.OfType<Tween>().Where(filter).ToList().ForEach(action);

    private void Step()
    {
        // What a callback starts in this pass gets its first step in the next frame.
        for (int i = 0, count = tweens.Count; i < count; i++)
        {
            if (tweens[i] is not { } tween) continue;

            try
            {
                if (IsRunning(tween)) tween.Advance(Clock.DeltaTime, Clock.UnscaledDeltaTime);
            }
            catch (Exception failure)
            {
                PlatformLog.Exception(failure, tween.Target);
                tween.Kill();
            }
        }
        tweens.RemoveAll(static tween => !IsRunning(tween));
    }

    private static bool IsRunning(Tween? tween) => tween is { IsActive: true, IsNested: false };
}
