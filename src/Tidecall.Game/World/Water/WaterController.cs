namespace Tidecall.Game.World;

public sealed class WaterController : Component
{
    public Renderer[] WaterMeshes { get; init; } = [];

    /// <summary>An environment without a water material leaves the water as it is.</summary>
    public void InitializeWater(EnvironmentBundleData bundleData)
    {
        if (bundleData.WaterMaterial is not { } material)
            return;

        foreach (var mesh in WaterMeshes)
            mesh.SharedMaterials = [material];
    }
}
