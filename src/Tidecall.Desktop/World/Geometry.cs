/*
 * Uploads vertices and indices once, and keeps their handles for drawing. Meshes and plain points
 * are fixed at creation, whereas ForQuads reserves empty room that Fill overwrites before Draw.
 * Copies of the struct share the same handles, so just one of them may be disposed.
 */
using Raylib_cs;

namespace Tidecall.Desktop;

/// <summary>Corners and triangles on the graphics card. Only their handles, so that scenery comes into view without garbage.</summary>
internal readonly unsafe struct Geometry : IDisposable
{
    private const int SignedByte = 0x1400;

    private readonly uint array = Rlgl.LoadVertexArray();
    private readonly uint vertexBuffer, indexBuffer;
    private readonly int indexCount;

    private Geometry(void* vertices, int count, int stride, ushort[] indices, params ReadOnlySpan<(int Size, int Type)> attributes)
    {
        // The vertex array records the attributes and the index buffer set while it is bound, so
        // it is bound first and released last.
        Rlgl.EnableVertexArray(array);
        // No vertices means that they come later through Fill, so the buffer is made dynamic.
        vertexBuffer = Rlgl.LoadVertexBuffer(vertices, count * stride, vertices is null);
        for (int i = 0, offset = 0; i < attributes.Length; i++)
        {
            // Attributes lie packed in the order given, and types other than float take one byte
            // per component. A mesh has offsets 0, 12, 16 and 20, which must match the fields of
            // Vertex.
            var (size, type) = attributes[i];
            Rlgl.SetVertexAttribute((uint)i, size, type, type != Rlgl.FLOAT, stride, offset);
            Rlgl.EnableVertexAttribute((uint)i);
            offset += type == Rlgl.FLOAT ? size * sizeof(float) : size;
        }

        fixed (ushort* first = indices)
            indexBuffer = Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);
        indexCount = indices.Length;
        Rlgl.DisableVertexArray();
    }

    public static Geometry Of(Engine.Mesh mesh)
    {
        fixed (Vertex* first = mesh.Vertices)
        {
            return new Geometry(
                first, mesh.Vertices.Length, Vertex.Size, mesh.Indices,
                (3, Rlgl.FLOAT), (4, SignedByte), (4, Rlgl.UNSIGNED_BYTE), (4, Rlgl.UNSIGNED_BYTE));
        }
    }

    public static Geometry Of(Vector3[] points, ushort[] indices)
    {
        fixed (Vector3* first = points)
            return new Geometry(first, points.Length, sizeof(Vector3), indices, (3, Rlgl.FLOAT));
    }

    /// <summary>Room for a <see cref="QuadList"/>, to be filled anew for each picture.</summary>
    public static Geometry ForQuads(int capacity)
    {
        // Quad 1 gets the indices 4, 5, 6, 4, 6, 7. They are 16 bits wide, so capacity must not
        // pass 16384 quads.
        int[] corners = [0, 1, 2, 0, 2, 3];
        var indices = Enumerable.Range(0, capacity * 6).Select(i => (ushort)(i / 6 * 4 + corners[i % 6])).ToArray();
        return new Geometry(
            null, capacity * 4, QuadVertex.Size, indices, (3, Rlgl.FLOAT), (2, Rlgl.FLOAT), (4, Rlgl.UNSIGNED_BYTE), (2, Rlgl.FLOAT));
    }

    /// <summary>
    /// The list must not hold more quads than the capacity given to ForQuads.
    /// </summary>
    public void Fill(QuadList quads)
    {
        fixed (QuadVertex* first = quads.Vertices)
            Rlgl.UpdateVertexBuffer(vertexBuffer, first, quads.Vertices.Length * QuadVertex.Size, 0);
    }

    public void Draw() => Draw(0, indexCount);

    /// <summary>
    /// Both numbers count indices, so a quad takes six.
    /// </summary>
    public void Draw(int firstIndex, int count)
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(firstIndex, count, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
    }
}
