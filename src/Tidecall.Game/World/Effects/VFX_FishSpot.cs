using System.Collections;

namespace Tidecall.Game.World;

/// <summary>Fades the highlight of a fishing spot in and out, through a global opacity that all spots share.</summary>
public sealed class VFX_FishSpot : Component
{
    public Curve IntroCurve { get; init; } = Curve.EaseInOut();

    public Curve OutroCurve { get; init; } = Curve.Flat((0, 1), (0.9f, 0));

    public float Duration { get; init; } = 0.6f;

    public TimelinePlayer Director { get; init; } = null!;

    public void Play()
    {
        StopAllRoutines();
        StartRoutine(Fade(IntroCurve, stopsDirector: false));
        Director.Play();
    }

    public void Stop()
    {
        StopAllRoutines();
        StartRoutine(Fade(OutroCurve, stopsDirector: true));
    }

    /// <summary>Puts everything away at once, however far it had played.</summary>
    public void End()
    {
        StopAllRoutines();
        Director.Stop();
        Director.Evaluate();
    }

    protected override void OnStarted() => SetOpacity(0);

    private static void SetOpacity(float opacity) => RenderWorld.Current.Globals.SetFloat(Shaders.Globals.CrownOpacity, opacity);

    private IEnumerator Fade(Curve curve, bool stopsDirector)
    {
        for (var elapsed = 0f; elapsed < Duration; elapsed += Clock.DeltaTime)
        {
            SetOpacity(curve.Evaluate(elapsed / Duration));
            yield return null;
        }

        if (stopsDirector)
            End();
    }
}
