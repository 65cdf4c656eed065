namespace Tidecall.Desktop;

/// <summary>One camera's picture in the making.</summary>
internal readonly record struct Shot(Camera Camera, WorldDrawList List, ShaderValues Globals, int Width, int Height)
{
    /// <summary>A picture for a texture has coverage in its alpha; one for the window has the glow mask there.</summary>
    public bool HasCoverage => Camera.Target is not null;

    /// <summary>Hands the shader what all of the world's shaders share.</summary>
    public WorldShader Prepare(WorldShader shader)
    {
        var (view, air) = (List.View, List.Atmosphere);
        shader.Set("viewProjection", view.ViewProjection);
        shader.Set("eye", new Vector4(view.Position, view.Curvature));
        shader.Set("sun", List.Sun);
        shader.Set("sunlight", air.Sunlight.ToVector3());
        shader.Set("shade", air.Shade.ToVector3());
        shader.Set("bounce", air.Bounce.ToVector3());
        shader.Set("rimLight", air.Rim.ToVector3());
        shader.Set("hazeColor", air.Haze.ToVector3());
        shader.Set("hazeRange", new Vector2(air.HazeStart, 1 / (air.HazeEnd - air.HazeStart)));
        shader.Set("cover", HasCoverage ? 1 : 0);
        shader.Set("clock", new Vector3(
            Globals.GetFloat(Shaders.Globals.WaterTime), Globals.GetVector(Shaders.Globals.PlayerPosition).Z,
            (float)(Clock.Seconds(TimeBase.Scaled) % SeaWaves.Period)));
        return shader;
    }
}
