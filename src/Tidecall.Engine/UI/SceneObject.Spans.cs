using System.Runtime.InteropServices;

namespace Tidecall.Engine;

// For the engine's walks of every frame, which must not allocate and don't change the tree on their way.
public partial class SceneObject
{
    internal ReadOnlySpan<SceneObject> ChildSpan => CollectionsMarshal.AsSpan(children);

    internal ReadOnlySpan<Component> ComponentSpan => CollectionsMarshal.AsSpan(components);
}
