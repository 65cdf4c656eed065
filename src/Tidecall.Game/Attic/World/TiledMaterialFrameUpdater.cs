/*
 * The material is copied on creation, so stepping through frames does not touch other users of it.
 * Enabling starts at frame 0, and `OnUpdate` moves on by one frame once `FrameSpeed` seconds have
 * passed.
 */
namespace Tidecall.Game.Attic;

/// <summary>Plays a sheet of 4 x 4 frames on an image, left to right and top row first.</summary>
public sealed class TiledMaterialFrameUpdater : Component
{
    private const int Columns = 4, LastCell = 15;
    private const float Cell = 1f / Columns;

    private Material material = null!;
    private int frameIdx;
    private float frameUpdateTime;

    public bool Loop { get; init; }

    /// <summary>Seconds a frame.</summary>
    public float FrameSpeed { get; init; } = 0.16f;

    public void SetCurrentFrame()
    {
        material.Values.SetVector("_Tiling", new Vector4(Cell, Cell, 0, 0));
        // The y offset counts from the bottom, hence the subtraction. Frame 6 is column 2 of row
        // 1, which gives (0.5, 0.5).
        material.Values.SetVector("_Offset", new Vector4(frameIdx % Columns * Cell, 1 - Cell - frameIdx / Columns * Cell, 0, 0));
    }

    protected override void OnCreated()
    {
        var image = Object.Require<Graphic>();
        image.Material = material = image.Material?.Copy() ?? new Material();
    }

    protected override void OnEnabled() => Show(0);

    protected override void OnUpdate()
    {
        if (frameIdx > LastCell && !Loop)
            return;

        // From -1 the next step lands on frame 0, still after the usual wait.
        if (frameIdx > LastCell)
            frameIdx = -1;
        if (Clock.Time - frameUpdateTime >= FrameSpeed)
            Show(frameIdx + 1);
    }

    private void Show(int frame)
    {
        (frameIdx, frameUpdateTime) = (frame, Clock.Time);
        SetCurrentFrame();
    }
}
