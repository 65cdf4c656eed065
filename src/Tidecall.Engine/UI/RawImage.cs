namespace Tidecall.Engine;

/// <summary>Any texture, stretched over the rectangle: a camera's picture, a captured frame.</summary>
public sealed class RawImage : Graphic
{
    [Authored]
    public Texture? Texture { get; set => Reshape(ref field, value); }

    /// <summary>The part that is shown: left, top, right, bottom.</summary>
    [Authored]
    public Vector4 Uv { get; set => Reshape(ref field, value); } = new(0, 0, 1, 1);

    protected override void BuildMesh(UiMesh mesh, Rect rect)
    {
        if (Texture == null)
            return;

        mesh.UsePicture(Texture);
        mesh.AddQuad(rect.Min, rect.Max, Uv, Color.White);
    }
}
