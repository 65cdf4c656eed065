namespace Tidecall.Engine;

/// <summary>
/// Shows the label or image on its object in the 3D world. The object is a rectangle outside any canvas, whose units are
/// metres before its scale: a label of size 100 under a scale of 0.01 has letters a metre high.
/// </summary>
public sealed class WorldGraphic : Renderer
{
    private const int TextQueue = Material.TransparentQueue + 10;

    private Graphic graphic = null!;

    public Facing Facing { get; init; } = Facing.Object;

    public override void Draw(WorldDrawList list)
    {
        if (!graphic.Enabled || graphic.Alpha <= 0)
            return;

        var world = Object.LocalToWorld;
        var (right, up) = list.View.Axes(Facing, world);
        (right, up) = (right * world.X.Length(), up * world.Y.Length());
        var tint = graphic.TintsMesh ? graphic.Color : Color.White.WithAlpha(graphic.Alpha);
        foreach (var run in graphic.Mesh.Runs)
        {
            list.UsePicture(run.Texture, this, TextQueue);
            var corners = graphic.Mesh.Vertices.Slice(run.Start, run.Count);
            for (var i = 0; i < corners.Length; i += 4)
                list.Pictures.Add(Place(corners[i]), Place(corners[i + 1]), Place(corners[i + 2]), Place(corners[i + 3]));
        }

        QuadVertex Place(in UiVertex corner)
        {
            var color = new Color(corner.Color & 255, corner.Color >> 8 & 255, corner.Color >> 16 & 255, corner.Color >> 24);
            return new QuadVertex(
                world.Translation + right * corner.Position.X + up * corner.Position.Y,
                corner.Uv,
                QuadVertex.Paint(Color.From(color.ToVector4() / 255) * tint, graphic.IsAdditive ? 1 : 0),
                new Vector2(corner.Edge, corner.Softness));
        }
    }

    protected override void OnCreated() => graphic = Object.Require<Graphic>();

    protected internal override void OnLateUpdate() => graphic.RefreshMesh();
}
