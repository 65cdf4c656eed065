namespace Tidecall.Engine;

/// <summary>
/// Draws a model whose parts are ordinary objects, in one call. In the rest pose each part's object stands unturned and
/// unscaled on its pivot; whatever moves the object moves that part, and a part whose object is switched off is not drawn.
/// </summary>
public sealed class FigureRenderer : MeshRenderer
{
    /// <summary>One object for each of the mesh's <see cref="Mesh.Pivots"/>, the root part first.</summary>
    public SceneObject[] Parts { get; init; } = [];

    protected override SceneObject Anchor => Parts[0];

    protected override Matrix4x4 PartMatrix(int part)
    {
        var matrix = Parts[part].LocalToWorld;
        if (!Parts[part].ActiveInHierarchy && Object.ActiveInHierarchy)
            return Matrix4x4.CreateScale(0) * matrix;

        matrix.Translation = Vector3.Transform(-Mesh.Pivots[part], matrix);
        return matrix;
    }
}
