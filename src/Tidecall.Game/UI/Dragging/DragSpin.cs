namespace Tidecall.Game.UI;

/// <summary>An angle that horizontal drags turn, with inertia. A drag to the right turns a figure's face to the right.</summary>
public sealed class DragSpin : IDisposable
{
    private const int SpeedFrames = 4;

    private readonly DragInputReader reader;
    private readonly InertiaInputProcessor inertia;
    private readonly float degreesPerUnit;
    private bool isDragged;
    private float step;

    public DragSpin(DragInputReader reader, float degreesPerUnit, float deceleration)
    {
        (this.reader, this.degreesPerUnit) = (reader, degreesPerUnit);
        inertia = new InertiaInputProcessor(0, SpeedFrames) { Deceleration = deceleration, MaxValue = 360, Wrap = true };
        reader.OnDragStarted += Grab;
        reader.OnDragOngoing += Turn;
        reader.OnDragEnded += LetGo;
    }

    public float Degrees => inertia.Value;

    /// <summary>Once a frame.</summary>
    public void Tick()
    {
        if (isDragged)
            inertia.GiveInput(step);
        step = 0;
        inertia.Tick(Clock.DeltaTime);
    }

    public void Reset() => inertia.Reset();

    public void Dispose()
    {
        reader.OnDragStarted -= Grab;
        reader.OnDragOngoing -= Turn;
        reader.OnDragEnded -= LetGo;
    }

    private void Grab(Vector2 way) => isDragged = true;

    private void Turn(Vector2 way, Vector2 lastStep) => step -= degreesPerUnit * lastStep.X;

    private void LetGo() => isDragged = false;
}
