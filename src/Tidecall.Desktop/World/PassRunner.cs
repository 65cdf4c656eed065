/*
 * Runs the passes that follow the drawing of a scene. Begin sets the picture and forgets the
 * textures of the one before. Run then executes the features due at a given point, and these call
 * back to request textures, blit, draw models and publish textures by name. Finish draws the
 * result to the surface and lets go of the shot, so it comes last. Passes refer to textures by id,
 * with the scene itself under CameraColor.
 */
using Raylib_cs;
using Material = Tidecall.Engine.Material;

namespace Tidecall.Desktop;

/// <summary>Carries out what render features ask for, and the last passes over every picture.</summary>
internal sealed class PassRunner(WorldResources resources, ScenePainter painter) : IRenderPasses
{
    /// <summary>
    /// Slots 0 and 1 hold the source and the scene's depth or bloom, so published textures start at
    /// 2.
    /// </summary>
    private const int FirstGlobalSlot = 2, GlowShrink = 6;

    private readonly Dictionary<int, DrawTarget> textures = [];
    private readonly Dictionary<string, DrawTarget> globalTextures = [];
    /// <summary>
    /// Kept across pictures, so that each file name is joined just once.
    /// </summary>
    private readonly Dictionary<string, string> files = [];
    private Shot shot;
    private DrawTarget scene = null!;

    public int Width => shot.Width;

    public int Height => shot.Height;

    /// <summary>How many texture slots the passes of the latest picture may have filled.</summary>
    public int UsedSlots => FirstGlobalSlot + globalTextures.Count;

    public bool IsRehearsing { get; set; }

    /// <summary>
    /// While rehearsing, features that ask for it run even if this camera doesn't need them.
    /// </summary>
    public bool Runs(RenderFeature feature, Camera camera) => feature.IsNeeded(camera) || (IsRehearsing && feature.NeedsRehearsal);

    public void Begin(in Shot next, DrawTarget picture)
    {
        (shot, scene) = (next, picture);
        textures.Clear();
        globalTextures.Clear();
        textures[IRenderPasses.CameraColor] = picture;
    }

    public void Run(RenderPassEvent point)
    {
        foreach (var feature in shot.Camera.Setup?.Features ?? [])
        {
            if (feature.RenderPassEvent == point && Runs(feature, shot.Camera))
                feature.Execute(this);
        }
    }

    public void Finish(DrawArea surface, bool withBloom)
    {
        // Without bloom the scene fills the second slot too, and pass 0 of the shader is used.
        var bloom = withBloom ? SpreadGlow() : scene;
        var shader = Use("finish", withBloom ? 1 : 0, scene, surface);
        shader.SetTexture("bloom", 1, bloom.Color);
        shader.Set("vignette", shot.Camera.Setup?.Vignette ?? 0);
        shader.Set("cover", shot.HasCoverage ? 1 : 0);
        resources.FillScreen();

        // Plain pictures don't come this way, so the camera and all that hangs on it could be kept for long.
        shot = default;
    }

    /// <summary>
    /// Must come before any use of the id, since looking up an unknown one throws. A repeated
    /// request replaces the entry.
    /// </summary>
    public void RequestTexture(int id, PassTexture description) => textures[id] = resources.Temporary(id, description);

    public void Blit(int source, int target, Material? material = null, int pass = 0)
    {
        var (from, to) = (textures[source], textures[target]);
        // A pass can't read the texture it draws into. For a blit onto itself the picture is first
        // copied to the spare target, which then serves as the source.
        if (from == to)
        {
            from = resources.Target(TargetUse.Spare, to.Width, to.Height);
            Draw("copy", 0, to, from);
        }

        var shader = Use(material is null ? "copy" : FileOf(material), pass, from, to.Flat);
        shader.SetTexture("sceneDepth", 1, scene.Depth);
        shader.Set("planes", new Vector2(shot.List.View.Near, shot.List.View.Far));
        Apply(material, shader);
        resources.FillScreen();
    }

    public void GenerateMips(int id) => textures[id].GenerateMips();

    /// <summary>
    /// Publishes the target that the id stands for now. Requesting the id again later doesn't
    /// change what the name refers to.
    /// </summary>
    public void SetGlobalTexture(string name, int id) => globalTextures[name] = textures[id];

    /// <summary>
    /// Draws the models on the chosen layers, up to and including lastQueue, all with the one
    /// material and without outlines. The shader is prepared once and shared by them.
    /// </summary>
    public void DrawModels(int target, int layers, int lastQueue, Material material)
    {
        textures[target].Flat.Clear(Core.Color.Clear);
        Rlgl.DisableColorBlend();
        Rlgl.EnableBackfaceCulling();
        var shader = shot.Prepare(resources.Use(FileOf(material), Engine.Mesh.MaxParts));
        Apply(material, shader);

        // The target has no depth, so the far ones come first.
        for (var i = shot.List.Solids.Count - 1; i >= 0; i--)
            DrawIfChosen(shot.List.Solids[i]);
        foreach (var model in shot.List.SeeThrough)
            DrawIfChosen(model);
        Rlgl.DisableBackfaceCulling();

        void DrawIfChosen(in ModelDraw model)
        {
            if (model.Queue <= lastQueue && RenderLayers.Holds(layers, model.Layer))
                painter.DrawModel(shader, shot.List, model, withOutline: false);
        }
    }

    private DrawTarget SpreadGlow()
    {
        // A picture of 1920 by 1080 glows at 320 by 180. Pass 0 goes from the scene to the first
        // small target, pass 1 from there to the second.
        var picked = resources.Target(TargetUse.Glow, scene.Width / GlowShrink, scene.Height / GlowShrink);
        var blurred = resources.Target(TargetUse.BlurredGlow, picked.Width, picked.Height);
        Draw("glow", 0, scene, picked);
        Draw("glow", 1, picked, blurred);
        return blurred;
    }

    private void Draw(string name, int pass, DrawTarget source, DrawTarget target)
    {
        Use(name, pass, source, target.Flat);
        resources.FillScreen();
    }

    /// <summary>
    /// Binds the target and sets the state for a full-screen pass. Depth test and blending are off,
    /// so that the result replaces what was there. The caller adds its own values and then fills
    /// the screen.
    /// </summary>
    private WorldShader Use(string name, int pass, DrawTarget source, DrawArea target)
    {
        target.Bind();
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        var shader = resources.Use(name, pass: pass);
        shader.SetTexture("source", 0, source.Color);
        shader.Set("texel", source.Texel);
        return shader;
    }

    private void Apply(Material? material, WorldShader shader)
    {
        if (material?.Values.Vectors is { } values)
        {
            foreach (var (name, value) in values)
                shader.Set(name, value);
        }

        // A sampler that nothing was published for would read the source; a slot without a texture reads as nothing.
        shader.SetTexture("_TerrainDepth", UsedSlots, 0);
        // With two published textures these get slots 2 and 3, and _TerrainDepth was pointed at
        // the empty slot 4. If it is itself among them, this loop points it back to its real slot,
        // so the loop must come second.
        var slot = FirstGlobalSlot;
        foreach (var (name, texture) in globalTextures)
            shader.SetTexture(name, slot++, texture.Color);
    }

    private string FileOf(Material material) =>
        files.TryGetValue(material.Shader, out var file) ? file : files[material.Shader] = "pass-" + material.Shader;
}
