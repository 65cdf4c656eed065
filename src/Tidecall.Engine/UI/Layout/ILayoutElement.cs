namespace Tidecall.Engine;

/// <summary>What a rectangle needs, what it would like, and its share of the room that is left over.</summary>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible);

/// <summary>A component that has wishes for the size of its rectangle.</summary>
public interface ILayoutElement
{
    /// <summary>All widths are settled before a height is asked for, so the answer for the height may depend on the width.</summary>
    LayoutSize Measure(Axis axis);
}

/// <summary>A component that sizes its own rectangle. It is called before the group on the same object places the children.</summary>
public interface ISelfLayout
{
    void Fit(Axis axis);
}
