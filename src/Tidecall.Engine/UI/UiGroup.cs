namespace Tidecall.Engine;

/// <summary>Fades, greys or locks everything on and below its object.</summary>
public sealed class UiGroup : Component
{
    /// <summary>Multiplies down the tree. At 0 taps pass through.</summary>
    [Authored]
    public float Alpha { get; set; } = 1;

    [Authored]
    public float Grey { get; set; }

    /// <summary>While false, the controls below still stop the pointer but don't react.</summary>
    [Authored]
    public bool Interactable { get; set; } = true;

    /// <summary>While false, taps pass through.</summary>
    [Authored]
    public bool BlocksInput { get; set; } = true;

    /// <summary>No group on or above the object locks it.</summary>
    public static bool Allows(SceneObject item)
    {
        for (var above = item; above != null; above = above.Parent)
        {
            if (above.Get<UiGroup>() is { Enabled: true, Interactable: false })
                return false;
        }

        return true;
    }
}
