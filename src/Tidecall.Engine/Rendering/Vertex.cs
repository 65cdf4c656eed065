using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>One corner of a <see cref="Mesh"/>, packed into the 24 bytes that the graphics card reads.</summary>
/// <param name="Position">Where it stands in the model's rest pose.</param>
/// <param name="Normal">Signed bytes: x, y, z, and how far an unlit mesh has faded here.</param>
/// <param name="Paint">Bytes: red, green, blue, and glow (on the outline: half its width).</param>
/// <param name="Info">Bytes: part number, gloss, sway, and 255 on the outline.</param>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public readonly record struct Vertex(Vector3 Position, uint Normal, uint Paint, uint Info)
{
    public const int Size = 24;

    public int Part => (int)(Info & 255);

    /// <summary>A corner of the visible surface. Glow, gloss, sway and fade run from 0 to 1.</summary>
    public static Vertex Surface(
        Vector3 position, Vector3 normal, Vector3 color, int part = 0, float glow = 0, float gloss = 0, float sway = 0, float fade = 0) =>
        new(position, Pack(normal, fade), new Color(color.X, color.Y, color.Z, glow).Pack(),
            (uint)part | new Color(0, gloss, sway, 0).Pack());

    /// <summary>
    /// A corner of the inside-out second skin, which is swollen along its normal. A width of 1 is the usual line, 2 the most.
    /// </summary>
    public static Vertex Outline(Vector3 position, Vector3 normal, Vector3 color, int part = 0, float width = 1, float sway = 0) =>
        new(position, Pack(normal, 0), new Color(color.X, color.Y, color.Z, width / 2).Pack(), (uint)part | new Color(0, 0, sway).Pack());

    private static uint Pack(Vector3 normal, float fade) =>
        Signed(normal.X) | Signed(normal.Y) << 8 | Signed(normal.Z) << 16 | Signed(fade) << 24;

    private static uint Signed(float value) => (byte)(sbyte)Math.Clamp(MathF.Round(value * 127), -127, 127);
}
