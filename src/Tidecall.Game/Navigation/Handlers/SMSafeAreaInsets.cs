namespace Tidecall.Game.Navigation;

/// <summary>How much of the unsafe margin each edge keeps clear of: 0 none, 1 all.</summary>
public readonly record struct EdgeInsets(float Left, float Top, float Right, float Bottom)
{
    public static EdgeInsets All(float value) => new(value, value, value, value);
}

/// <summary>Marks a rectangle of a page or popup that keeps clear of notches and gesture bars.</summary>
public sealed class SMSafeAreaInsets : Component
{
    [Authored]
    public EdgeInsets EdgeInsets { get; set; } = EdgeInsets.All(1);
}
