namespace Tidecall.Game.Attic;

/// <summary>Fades the group on its object out while its rectangle is too small.</summary>
public sealed class SizeBasedShowHide : Component
{
    private UiGroup? group;

    public Vector2 MinShowSize { get; init; }

    /// <summary>Alpha a second.</summary>
    public float ShowSpeed { get; init; } = 3;

    private bool IsVisible => Vector2.GreaterThanOrEqualAll(UiRect.Size, MinShowSize);

    protected override void OnStarted()
    {
        group = Object.Require<UiGroup>();
        OnEnabled();
    }

    protected override void OnEnabled() => group?.Alpha = IsVisible ? 1 : 0;

    protected override void OnUpdate() => group!.Alpha = Math.Clamp(group.Alpha + Clock.DeltaTime * ShowSpeed * (IsVisible ? 1 : -1), 0, 1);
}
