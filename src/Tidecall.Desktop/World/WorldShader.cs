/*
 * Compiles one GLSL source into a program, with the same text for both stages, and uploads uniform
 * values to it. The setters go through LocationOf, which asks the driver once per name and
 * remembers the answer, even -1 for a uniform that the program lacks. Such a value is skipped, so
 * callers can set one shared list on different shaders. Uniforms reach whichever program is bound,
 * so no other shader may be put to use before the values are set.
 */
using System.Text;
using System.Text.RegularExpressions;
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>A program made of one file of the Shaders folder. Its values are set between <see cref="Use"/> and the draw.</summary>
internal sealed unsafe class WorldShader : IDisposable
{
    private readonly Dictionary<string, int> locations = [];
    private readonly Shader shader;

    public WorldShader(string name, int parts, int pass)
    {
        // GLSL wants the version ahead of everything else, so the defines follow it and the body
        // comes last.
        var head = $"#version 330\n#define PARTS {parts}\n#define PASS {pass}\n";
        var body = Read("common") + Read(name);
        shader = Raylib.LoadShaderFromMemory(head + "#define VERTEX\n" + body, head + body);
        // After a failed compilation raylib can hand back its default shader instead of 0, so both
        // ids count as a refusal.
        if (shader.Id == 0 || shader.Id == Rlgl.GetShaderIdDefault())
            throw new StartFailure($"The graphics driver refuses the shader '{name}': Tidecall needs OpenGL 3.3.");
    }

    public void Use() => Rlgl.EnableShader(shader.Id);

    public void Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float);

    public void Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);

    public void Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);

    public void Set(string name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4);

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Set(name, first, ShaderUniformDataType.Vec4, values.Length);
    }

    public void Set(string name, in Matrix4x4 matrix)
    {
        // System.Numerics keeps the translation in the fourth row, raylib in the fourth column;
        // the transpose turns one layout into the other.
        if (LocationOf(name) is >= 0 and var location)
            Rlgl.SetUniformMatrix(location, Matrix4x4.Transpose(matrix));
    }

    public void SetTexture(string name, int slot, uint texture)
    {
        // Checked first, so that a sampler the program lacks leaves the slot's texture as it was.
        if (LocationOf(name) < 0)
            return;

        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Set(name, &slot, ShaderUniformDataType.Int);
    }

    public void Dispose() => Raylib.UnloadShader(shader);

    private static string Read(string name)
    {
        using var stream = typeof(WorldShader).Assembly.GetManifestResourceStream($"Tidecall.Desktop.World.Shaders.{name}.glsl")
            ?? throw new InvalidOperationException($"There is no shader named {name}.");
        // Includes are pasted in recursively and without a guard: a file named twice appears
        // twice, and a cycle would never end.
        return Regex.Replace(new StreamReader(stream).ReadToEnd(), @"#include (\S+)", include => Read(include.Groups[1].Value));
    }

    private void Set(string name, void* value, ShaderUniformDataType type, int count = 1)
    {
        if (LocationOf(name) is >= 0 and var location)
            Rlgl.SetUniform(location, value, (int)type, count);
    }

    private int LocationOf(string name)
    {
        if (locations.TryGetValue(name, out var location))
            return location;

        fixed (byte* text = Encoding.ASCII.GetBytes(name + "\0"))
            return locations[name] = Rlgl.GetLocationUniform(shader.Id, (sbyte*)text);
    }
}
