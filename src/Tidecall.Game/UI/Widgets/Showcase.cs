namespace Tidecall.Game.UI;

/// <summary>
/// Shows a small 3D stage in the raw image on its object. The stage is authored as a child, but lives at a lonely place of the
/// world, where neither the interface's scale and motion nor another stage can reach it.
/// </summary>
public sealed class Showcase : Component
{
    private const float StageDistance = 200;

    private RawImage image = null!;
    private int place = -1;
    private bool hasWaited;

    public SceneObject Stage { get; init; } = null!;

    public Camera Camera { get; init; } = null!;

    private static HashSet<int> TakenPlaces => Host.Current.Get<Places>().Taken;

    protected override void OnCreated()
    {
        image = Object.Require<RawImage>();
        do
            place++;
        while (!TakenPlaces.Add(place));

        Stage.SetParent(null);
        Stage.ResetPlacement();
        Stage.Position = Vector3.UnitX * (place * StageDistance);
    }

    protected override void OnEnabled()
    {
        FitTexture();
        Stage.Active = true;
    }

    protected override void OnLateUpdate()
    {
        FitTexture();

        // The first picture costs its buffers, so it leaves the frame that fills the screen alone.
        Camera.Enabled = hasWaited && IsSeen();
        hasWaited = true;
    }

    protected override void OnDisabled()
    {
        if (Stage.Exists())
            Stage.Active = false;
    }

    protected override void OnDestroyed()
    {
        TakenPlaces.Remove(place);
        Camera.Target?.Release();
        Stage.Destroy();
    }

    /// <summary>One texel for each pixel that the unscaled image covers.</summary>
    private void FitTexture()
    {
        var size = Vector2.Max(Vector2.Round(UiRect.Size * (Canvas.Outermost(Object)?.ScaleFactor ?? 1)), Vector2.One);
        if (Camera.Target != null && Camera.PixelSize == size)
            return;

        Camera.Target?.Release();
        image.Texture = Camera.Target = new RenderTexture { Width = (int)size.X, Height = (int)size.Y };
    }

    private bool IsSeen()
    {
        for (var item = Object; item != null; item = item.Parent)
        {
            if (item.Get<UiGroup>() is { Alpha: <= 0 } || item.Get<Canvas>() is { Enabled: false })
                return false;
        }

        return true;
    }

    private sealed class Places
    {
        public HashSet<int> Taken { get; } = [];
    }
}
