/*
 * Keeps one value for each name in Axis and, if told to, puts GetAxis in place of the cameras'
 * axis reader until it is destroyed. A name outside the list is read from the platform instead.
 */
namespace Tidecall.Game.World;

/// <summary>Named input axes that are fed by drag areas on the screen.</summary>
public sealed class VirtualInputManager : Component
{
    private Dictionary<string, float> axisValues = [];

    public List<string> Axis { get; init; } = [];

    /// <summary>Whether cameras read their axes from here.</summary>
    public bool OverrideCameraInputSystem { get; init; } = true;

    public float GetAxis(string name) => axisValues.TryGetValue(name, out var value) ? value : RenderWorld.PlatformAxis(name);

    public void SetAxis(string name, float value)
    {
        // Unlisted names are dropped, as a stored value would hide the platform's axis from
        // GetAxis.
        if (axisValues.ContainsKey(name))
            axisValues[name] = value;
    }

    /// <summary>
    /// Without Distinct, a name listed twice would make ToDictionary throw.
    /// </summary>
    protected override void OnCreated() => axisValues = Axis.Distinct().ToDictionary(name => name, _ => 0f);

    protected override void OnStarted()
    {
        if (OverrideCameraInputSystem)
            RenderWorld.Current.ReadCameraAxis = GetAxis;
    }

    protected override void OnDestroyed()
    {
        if (OverrideCameraInputSystem)
            RenderWorld.Current.ReadCameraAxis = RenderWorld.PlatformAxis;
    }
}
