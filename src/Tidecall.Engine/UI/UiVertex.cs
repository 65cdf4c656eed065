using System.Runtime.InteropServices;

namespace Tidecall.Engine;

/// <summary>A corner of a UI quad, laid out as the graphics card reads it. Colours are packed by <see cref="Color.Pack"/>.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct UiVertex(Vector2 position, Vector2 uv, uint color)
{
    /// <summary>In a mesh: units from the rectangle's pivot, y up. In a draw list: pixels from the window's lower left.</summary>
    public Vector2 Position = position;

    /// <summary>From the texture's upper left.</summary>
    public Vector2 Uv = uv;

    public uint Color = color;

    /// <summary>0 for a picture. For a glyph: the value of the distance field at which its shape ends; lower is fatter.</summary>
    public float Edge;

    /// <summary>How far the glyph's edge is blurred, in values of the distance field.</summary>
    public float Softness;

    /// <summary>0 keeps the colours, 1 leaves only their brightness.</summary>
    public float Grey;

    /// <summary>0 covers what lies below, 1 adds light to it.</summary>
    public float Additive;
}
