using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Draws the 3D world. Each frame begins with the cameras that have a texture.</summary>
public sealed class WorldRenderer : IDisposable
{
    private const int LargestSide = 4096, PortraitPixels = 256 * 256;

    /// <summary>Below this many pixels the figures blur, and little time is won: most of it goes into their corners.</summary>
    private const float SmallestSide = 540;

    private readonly WorldDrawList list = new();
    private readonly WorldResources resources = new();
    private readonly ScenePainter painter;
    private readonly PassRunner passes;
    private readonly EdgeSoftener softener;
    private readonly TextureStore textures;
    private RenderSetup? rehearsed;

    public WorldRenderer(TextureStore textures)
    {
        this.textures = textures;
        painter = new ScenePainter(resources, textures);
        passes = new PassRunner(resources, painter);
        softener = new EdgeSoftener(resources);
    }

    /// <summary>How many meshes and render targets it keeps on the graphics card.</summary>
    public int ResourceCount => resources.Meshes.Count + resources.TargetCount;

    /// <summary>Those of every voyage. The passes of render features are rare, and wait for their first use.</summary>
    public void CompileShaders()
    {
        foreach (var name in (string[])["toon-quick", "toon-fine", "whirl", "unlit"])
            resources.Use(name, Engine.Mesh.MaxParts);
        foreach (var name in (string[])["toon-quick", "toon-fine", "sky", "sea", "sea-marks", "sea-paint", "effect", "picture", "soften"])
            resources.Use(name);
        foreach (var name in (string[])["glow", "finish"])
        {
            resources.Use(name, pass: 0);
            resources.Use(name, pass: 1);
        }

        Rlgl.DisableShader();
    }

    /// <summary>Says whether there was a large one. Portraits cost next to nothing, and are always smoothed.</summary>
    public bool DrawTextures(RenderWorld world, RenderQuality quality)
    {
        var hasLarge = false;
        foreach (var camera in world.Cameras)
        {
            if (camera.Target is not { Width: > 0, Height: > 0 } target)
                continue;

            var isLarge = target.Width * target.Height > PortraitPixels;
            var wanted = isLarge ? quality with { Scale = MathF.Max(1, quality.Scale) } : RenderPace.Finest;
            Draw(world, camera, textures.SurfaceOf(target, hasDepth: true), wanted with { HasBloom = false });
            hasLarge |= isLarge;
        }

        resources.EndFrame();
        return hasLarge;
    }

    /// <summary>After <see cref="DrawTextures"/>: makes the colour half of the targets that the next frame's will need.</summary>
    public void PrepareTextures(RenderWorld world, RenderQuality quality)
    {
        foreach (var camera in world.Cameras)
        {
            if (quality.Scale <= 1 || camera.Target is not { } target || target.Width * target.Height <= PortraitPixels)
                continue;

            var scale = ScaleFor(target.Width, target.Height, quality);
            resources.Target(TargetUse.Scene, (int)(target.Width * scale), (int)(target.Height * scale), DepthKind.Hidden);
        }
    }

    /// <summary>False when there is no main camera.</summary>
    /// <param name="window">With a depth buffer.</param>
    public bool DrawMain(RenderWorld world, Surface window, RenderQuality quality)
    {
        if (world.MainCamera is not { } camera)
            return false;

        var coarsest = MathF.Min(1, SmallestSide / Math.Min(window.Width, window.Height));
        var scale = MathF.Max(quality.Scale * Device.Current.RenderScale, coarsest);

        // What was meant to be drawn larger than the window had no need of it.
        var softens = quality.SoftensEdges || (quality.Scale > 1 && scale <= 1);
        Draw(world, camera, window, quality with { Scale = scale, SoftensEdges = softens });
        return true;
    }

    /// <summary>Draws once with the features that will come later. False when the main camera has none that are new.</summary>
    public bool Rehearse(RenderWorld world, Surface window, RenderQuality quality)
    {
        if (world.MainCamera?.Setup is not { } setup || setup == rehearsed
            || !Array.Exists(setup.Features, static feature => feature.NeedsRehearsal))
            return false;

        rehearsed = setup;
        passes.IsRehearsing = true;
        DrawMain(world, window, quality);
        passes.IsRehearsing = false;
        return true;
    }

    public void Dispose()
    {
        painter.Dispose();
        softener.Dispose();
        resources.Dispose();
    }

    private static float ScaleFor(int width, int height, RenderQuality quality) =>
        MathF.Min(quality.Scale, MathF.Max(1, LargestSide / (float)Math.Max(width, height)));

    private bool HasFeatures(Camera camera)
    {
        foreach (var feature in camera.Setup?.Features ?? [])
        {
            if (passes.Runs(feature, camera))
                return true;
        }

        return false;
    }

    private void Draw(RenderWorld world, Camera camera, Surface target, RenderQuality quality)
    {
        var surface = new DrawArea(target.Framebuffer, target.Width, target.Height);
        list.Fill(world, camera, surface.Width / (float)surface.Height);
        var scale = ScaleFor(surface.Width, surface.Height, quality);
        var shot = new Shot(camera, list, world.Globals, (int)(surface.Width * scale), (int)(surface.Height * scale));
        resources.Begin(shot);
        var (hasBloom, hasFeatures) = (quality.HasBloom && camera.Setup is { HasBloom: true }, HasFeatures(camera));
        if (scale == 1 && !hasBloom && !hasFeatures)
        {
            painter.DrawOpaque(shot, surface);
            painter.DrawSeeThrough(shot, surface);
            if (quality.SoftensEdges)
                softener.Soften(shot, surface);
            Restore();
            return;
        }

        var scene = resources.Target(TargetUse.Scene, shot.Width, shot.Height, hasFeatures ? DepthKind.Readable : DepthKind.Hidden);
        passes.Begin(shot, scene);
        painter.DrawOpaque(shot, scene.Scene);
        passes.Run(RenderPassEvent.AfterOpaques);
        painter.DrawSeeThrough(shot, scene.Scene);
        if (quality.SoftensEdges)
            softener.Soften(shot, scene.Flat);
        passes.Run(RenderPassEvent.BeforePostProcessing);
        passes.Finish(surface, hasBloom);
        Restore();
    }

    /// <summary>Leaves the state as the interface expects it.</summary>
    private void Restore()
    {
        for (var slot = passes.UsedSlots - 1; slot >= 0; slot--)
        {
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.DisableTexture();
        }

        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableDepthTest();
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }
}
