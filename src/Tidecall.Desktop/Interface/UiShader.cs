/*
 * Builds one shader program for a combination of features and sets its uniforms before a draw. The
 * constructor puts a #define for each feature ahead of both sources, whose #ifdef blocks then keep
 * only what the combination needs. UiRenderer holds one instance per combination and calls Use for
 * each visible draw, since size, texture and clip may differ between draws that share a program.
 */
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>What a draw needs of its shader. A software renderer pays for every line, so each combination is a program.</summary>
[Flags]
internal enum UiFeatures
{
    /// <summary>
    /// These names are written into the shader text, so each must match its #ifdef. A rename on one
    /// side alone drops the block without an error.
    /// </summary>
    None = 0,
    Picture = 1,
    Glyphs = 2,
    Grey = 4,
    RoundedClip = 8,
}

internal sealed unsafe class UiShader : IDisposable
{
    /// <summary>
    /// Colours leave here multiplied by their alpha, to suit the premultiplied blending. Additive
    /// lowers only the alpha: at 1 it is 0, so the colour is added to what lies below.
    /// </summary>
    private const string VertexSource = """
        layout(location = 0) in vec4 positionAndUv;
        layout(location = 1) in vec4 color;
        layout(location = 2) in vec4 edgeSoftnessGreyAdditive;
        uniform vec2 screen;
        out vec2 uv;
        out vec4 tint;
        flat out vec3 edgeSoftnessGrey;

        void main()
        {
            uv = positionAndUv.zw;
            tint = vec4(color.rgb, 1.0 - edgeSoftnessGreyAdditive.w) * color.a;
            edgeSoftnessGrey = edgeSoftnessGreyAdditive.xyz;
            gl_Position = vec4(positionAndUv.xy / screen * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// Letters come from a distance field. Dividing by its change per pixel makes the edge about
    /// one pixel wide, with 0.5 right on it. The rounded clip works alike: at radius 10, a distance
    /// of 9.5 gives 1 and 10.5 gives 0.
    /// </summary>
    private const string FragmentSource = """
        in vec2 uv;
        in vec4 tint;
        flat in vec3 edgeSoftnessGrey;
        uniform sampler2D picture;
        uniform vec2 texels;
        uniform vec4 clipCentreAndReach;
        uniform float clipRadius;
        out vec4 result;

        void main()
        {
            result = tint;
        #ifdef Picture
            // The bias picks the larger of the two nearest mipmaps, so nothing is ever magnified from a small one.
            result *= texture(picture, uv, -0.45);
        #endif
        #ifdef Glyphs
            float fieldPerPixel = length(dFdx(uv) * texels) * FieldPerTexel;
            float inside = texture(picture, uv).r - edgeSoftnessGrey.x;
            result *= clamp(inside / (fieldPerPixel + edgeSoftnessGrey.y) + 0.5, 0.0, 1.0);
        #endif
        #ifdef Grey
            result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(0.299, 0.587, 0.114))), edgeSoftnessGrey.z);
        #endif
        #ifdef RoundedClip
            vec2 corner = max(abs(gl_FragCoord.xy - clipCentreAndReach.xy) - clipCentreAndReach.zw, 0.0);
            result *= clamp(clipRadius - length(corner) + 0.5, 0.0, 1.0);
        #endif
        }
        """;

    private readonly Shader shader;
    private readonly int screen, texels, clipCentreAndReach, clipRadius;

    public UiShader(UiFeatures features)
    {
        // HasFlag is true for None with any value, so None is defined in each program, where no
        // block asks for it. Glyphs with Grey defines None, Glyphs and Grey.
        var switches = Enum.GetValues<UiFeatures>().Where(feature => features.HasFlag(feature)).Select(feature => $"#define {feature}\n");
        // The version has to come before everything else in GLSL, so it leads the head that both
        // sources share.
        var head = $"#version 330\n#define FieldPerTexel (0.5 / {Engine.Font.SpreadTexels}.0)\n{string.Concat(switches)}";
        shader = Raylib.LoadShaderFromMemory(head + VertexSource, head + FragmentSource);
        // Raylib answers a failed compilation with its default shader instead of an error.
        if (shader.Id == Rlgl.GetShaderIdDefault())
            throw new StartFailure("The graphics driver refuses the interface's shader: Tidecall needs OpenGL 3.3.");

        // The fields are named after the uniforms, so renaming a field means renaming its uniform
        // too.
        screen = Raylib.GetShaderLocation(shader, nameof(screen));
        texels = Raylib.GetShaderLocation(shader, nameof(texels));
        clipCentreAndReach = Raylib.GetShaderLocation(shader, nameof(clipCentreAndReach));
        clipRadius = Raylib.GetShaderLocation(shader, nameof(clipRadius));
    }

    public void Use(Vector2 screenSize, Texture? texture, in UiClip clip)
    {
        Rlgl.EnableShader(shader.Id);
        Set(screen, screenSize, ShaderUniformDataType.Vec2);
        Set(texels, new Vector2(texture?.Width ?? 1, texture?.Height ?? 1), ShaderUniformDataType.Vec2);
        // Reach is half the size less the radius, up to where the corners begin to bend. A shape
        // of 100 by 40 with radius 8 has its centre at (50, 20) and a reach of (42, 12).
        var (centre, reach) = ((clip.Shape.Min + clip.Shape.Max) / 2, (clip.Shape.Max - clip.Shape.Min) / 2 - new Vector2(clip.Radius));
        Set(clipCentreAndReach, new Vector4(centre, reach.X, reach.Y), ShaderUniformDataType.Vec4);
        Set(clipRadius, clip.Radius, ShaderUniformDataType.Float);
    }

    public void Dispose() => Raylib.UnloadShader(shader);

    private static void Set<T>(int location, T value, ShaderUniformDataType type)
        where T : unmanaged
    {
        // The location is -1 for a uniform that this combination doesn't use, such as texels
        // without Glyphs.
        if (location >= 0)
            Rlgl.SetUniform(location, &value, (int)type, 1);
    }
}
