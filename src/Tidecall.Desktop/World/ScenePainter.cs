/*
 * Turns a draw list into a picture in two stages. DrawOpaque paints the sea's textures, clears the
 * surface and draws solid models, sea and sky. DrawSeeThrough then blends unlit models, effects
 * and pictures over that, testing against the depth left by the first stage. Models of both stages
 * go through DrawModel, which other passes can also call with a shader of their own.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Draws what a <see cref="WorldDrawList"/> holds.</summary>
internal sealed class ScenePainter(WorldResources resources, TextureStore textures) : IDisposable
{
    private readonly SeaPainter sea = new(resources);
    /// <summary>
    /// Filled anew for each picture, one buffer for each kind of quad.
    /// </summary>
    private readonly Geometry effects = Geometry.ForQuads(QuadList.MaxQuads), pictures = Geometry.ForQuads(QuadList.MaxQuads);
    private readonly uint atlas = EffectAtlas.Load();

    public void DrawOpaque(in Shot shot, DrawArea surface)
    {
        var list = shot.List;
        // Paint draws into targets of its own and changes the blend and depth state, so it runs
        // before the surface is cleared and the state is set.
        if (list.Sea is not null)
            sea.Paint(shot, list.Sea);

        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        var ground = shot.Camera.Background ?? default;
        // With coverage the colour is multiplied by its alpha: red 0.8 at alpha 0.5 is cleared to
        // 0.4. Otherwise alpha starts at 0.
        surface.Clear(shot.HasCoverage ? ground * new Core.Color(ground.A, ground.A, ground.A) : ground.WithAlpha(0));

        Rlgl.EnableBackfaceCulling();
        var toon = shot.HasCoverage ? "toon-fine" : "toon-quick";
        // Meshes of one part use a shader variant made for a single part, and the rest use the one
        // for MaxParts. The two conditions don't overlap, so no model is drawn twice.
        DrawModels(shot, list.Solids, ModelShading.Toon, toon, Engine.Mesh.MaxParts, static parts => parts > 1);
        DrawModels(shot, list.Solids, ModelShading.Toon, toon, 1, static parts => parts == 1);
        Rlgl.DisableBackfaceCulling();
        DrawModels(shot, list.Solids, ModelShading.Whirl, "whirl", Engine.Mesh.MaxParts, static _ => true);

        if (list.Sea is not null)
            sea.Draw(shot, list.Sea);
        if (shot.Camera.Background is null)
            DrawSky(shot);
    }

    public void DrawSeeThrough(in Shot shot, DrawArea surface)
    {
        var list = shot.List;
        WorldResources.BlendOver(keepsAlpha: !shot.HasCoverage);
        surface.Bind();
        Rlgl.EnableDepthTest();
        // See-through things are hidden by solid ones but leave no depth, so they don't cut holes
        // in each other.
        Rlgl.DisableDepthMask();
        DrawModels(shot, list.SeeThrough, ModelShading.Unlit, "unlit", Engine.Mesh.MaxParts, static _ => true);

        if (list.Effects.Count > 0)
        {
            shot.Prepare(resources.Use("effect")).SetTexture("picture", 0, atlas);
            effects.Fill(list.Effects);
            effects.Draw(0, list.Effects.Count * 6);
        }

        if (list.Pictures.Count > 0)
            DrawPictures(shot);
        // Must be switched on again, because clearing the depth has no effect while its mask is
        // off.
        Rlgl.EnableDepthMask();
    }

    public void DrawModel(WorldShader shader, WorldDrawList list, in ModelDraw model, bool withOutline)
    {
        shader.Set("rows[0]", list.RowsOf(model));
        shader.Set("look", model.Look);
        shader.Set("flash", model.Flash);
        shader.Set("tint", model.Tint);
        shader.Set("glow", model.Glow);
        // The outline's indices are the last in the mesh, so leaving them out just shortens the
        // range: 900 with 300 for the outline draws 600.
        resources.Meshes[model.Mesh].Draw(0, model.Mesh.Indices.Length - (withOutline ? 0 : model.Mesh.OutlineIndexCount));
    }

    public void Dispose()
    {
        sea.Dispose();
        effects.Dispose();
        pictures.Dispose();
        Rlgl.UnloadTexture(atlas);
    }

    private void DrawModels(in Shot shot, List<ModelDraw> models, ModelShading shading, string name, int maxParts, Func<int, bool> takes)
    {
        // Prepared at the first model that fits, so a list without one costs no shader change.
        WorldShader? shader = null;
        foreach (ref readonly var model in CollectionsMarshal.AsSpan(models))
        {
            if (model.Shading == shading && takes(model.Mesh.Pivots.Length))
                DrawModel(shader ??= shot.Prepare(resources.Use(name, maxParts)), shot.List, model, model.HasOutline);
        }
    }

    private void DrawSky(in Shot shot)
    {
        var (view, air) = (shot.List.View, shot.List.Atmosphere);
        var (bend, flat) = (view.Curvature, CameraView.FlatRange);
        var shader = shot.Prepare(resources.Use("sky"));
        shader.Set("ahead", view.Forward);
        shader.Set("right", view.Right * view.Spread.X);
        shader.Set("up", view.Up * view.Spread.Y);
        shader.Set("lowSky", air.LowSky.ToVector3());
        shader.Set("highSky", air.HighSky.ToVector3());
        shader.Set("sunGlow", air.SunGlow.ToVector3());
        shader.Set("aurora", air.Aurora.ToVector4());
        // The slope down to the horizon for ground that falls by bend * (d - flat)² past the flat
        // range: the least of (height + fall) / d over all distances d. With bend 0.001, flat 10
        // and height 10 it is about 0.18, and without bend it is 0.
        shader.Set("dip", 2 * MathF.Sqrt(bend * (flat * flat * bend + MathF.Max(1, view.Position.Y))) - 2 * flat * bend);
        resources.FillScreen();
    }

    private void DrawPictures(in Shot shot)
    {
        pictures.Fill(shot.List.Pictures);
        var shader = shot.Prepare(resources.Use("picture"));
        foreach (var run in shot.List.PictureRuns)
        {
            // A run without a texture gets the default white one, so its own colours show
            // unchanged.
            shader.SetTexture("picture", 0, run.Texture is null ? Rlgl.GetTextureIdDefault() : textures.Get(run.Texture).Id);
            // Runs count quads: start 3 and count 2 draw 12 indices from index 18.
            pictures.Draw(run.Start * 6, run.Count * 6);
        }
    }
}
