using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>What the painters of the world share on the graphics card.</summary>
internal sealed class WorldResources : IDisposable
{
    private readonly Leases<(string Name, int Parts, int Pass), WorldShader> shaders =
        new(key => new WorldShader(key.Name, key.Parts, key.Pass), int.MaxValue);

    // The window's targets stay while its size does: a blur that comes with a blow must not wait for new ones.
    private readonly Leases<(int Use, PassTexture Description, DepthKind Depth), DrawTarget>
        windowTargets = new(key => new DrawTarget(key.Description, key.Depth), int.MaxValue),
        textureTargets = new(key => new DrawTarget(key.Description, key.Depth), idleFrames: 3);

    private readonly Geometry screen = Geometry.Of([new(-1, -1, 0), new(3, -1, 0), new(-1, 3, 0)], [0, 1, 2]);
    private (int Width, int Height) windowSize;
    private bool drawsWindow;

    public Leases<Engine.Mesh, Geometry> Meshes { get; } = new(Geometry.Of, idleFrames: 1800);

    public int TargetCount => windowTargets.Count + textureTargets.Count;

    /// <summary>Turns drawing with transparency on, for colours that are multiplied by their alpha.</summary>
    /// <param name="keepsAlpha">Leaves the target's alpha alone, where it is the glow mask.</param>
    public static void BlendOver(bool keepsAlpha)
    {
        var (source, target) = keepsAlpha ? (Rlgl.ZERO, Rlgl.ONE) : (Rlgl.ONE, Rlgl.ONE_MINUS_SRC_ALPHA);
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendFactorsSeparate(Rlgl.ONE, Rlgl.ONE_MINUS_SRC_ALPHA, source, target, Rlgl.FUNC_ADD, Rlgl.FUNC_ADD);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    /// <summary>The targets that are asked for from now on serve this shot.</summary>
    public void Begin(in Shot shot)
    {
        drawsWindow = shot.Camera.Target is null;
        if (!drawsWindow || windowSize == (shot.Width, shot.Height))
            return;

        windowSize = (shot.Width, shot.Height);
        windowTargets.Dispose();
    }

    public WorldShader Use(string name, int parts = 1, int pass = 0)
    {
        var shader = shaders[(name, parts, pass)];
        shader.Use();
        return shader;
    }

    public DrawTarget Target(TargetUse use, int width, int height, DepthKind depth = DepthKind.None) =>
        Temporary((int)use, new PassTexture(width, height), depth);

    public DrawTarget Temporary(int id, PassTexture description, DepthKind depth = DepthKind.None) =>
        (drawsWindow ? windowTargets : textureTargets)[(id, description, depth)];

    public void FillScreen() => screen.Draw();

    public void EndFrame()
    {
        textureTargets.EndFrame();
        Meshes.EndFrame();
    }

    public void Dispose()
    {
        shaders.Dispose();
        windowTargets.Dispose();
        textureTargets.Dispose();
        Meshes.Dispose();
        screen.Dispose();
    }
}

/// <summary>The renderer's own targets, numbered clear of the temporary textures that render features ask for.</summary>
internal enum TargetUse
{
    Scene = -10,
    Spare,
    SeaMarks,
    SeaPaint,
    Glow,
    BlurredGlow,
}
