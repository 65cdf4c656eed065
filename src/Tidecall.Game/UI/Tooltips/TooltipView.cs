/*
 * Base of the views that TooltipCanvas fills and places. Initialize passes untyped data through
 * Fill to the typed Initialize of the heir; after placing the content, the canvas calls
 * UpdateStatesVisibility and then Nudge.
 */
namespace Tidecall.Game.UI;

/// <summary>Shows one class of tooltip data.</summary>
public abstract class TooltipView : Component
{
    /// <summary>
    /// The arrow that the last Nudge moved and by how much, kept because views are reused.
    /// </summary>
    private (UiRect Arrow, Vector2 Shift)? shifted;

    /// <summary>What is placed and scaled; without one, this object.</summary>
    public UiRect Content { get => field ?? (Object as UiRect)!; init; }

    /// <summary>The arrow or frame of each placement.</summary>
    public Dictionary<TooltipOrientation, SceneObject> States { get; init; } = [];

    public Dictionary<TooltipOrientation, Vector2> OffsetByState { get; init; } = [];

    public TooltipData? Data { get; private set; }

    public abstract Type DataType { get; }

    public async Task Initialize(TooltipData data, CancellationToken token)
    {
        await Fill(data, token);
        // Set only after filling, so a failed or cancelled fill leaves the earlier data.
        Data = data;
    }

    public void UpdateStatesVisibility(TooltipOrientation orientation)
    {
        foreach (var state in States.Values)
            state.Active = false;
        // A placement without an entry shows no arrow and gets no offset.
        States.GetValueOrDefault(orientation)?.Active = true;
        Content.AnchoredPosition += OffsetByState.GetValueOrDefault(orientation);
    }

    /// <summary>Moves the content sideways while an arrow above or below it keeps pointing at the same spot.</summary>
    internal void Nudge(TooltipOrientation orientation, float distance)
    {
        // Undone before the early return below, or shifts would add up from show to show. A
        // distance of -30 moves the content 30 left and the arrow 30 right within it.
        shifted?.Arrow.AnchoredPosition += shifted.Value.Shift;
        shifted = null;
        var shift = new Vector2(distance, 0);
        Content.AnchoredPosition += shift;
        if (orientation is TooltipOrientation.Left or TooltipOrientation.Right || States.GetValueOrDefault(orientation) is not UiRect arrow)
            return;

        arrow.AnchoredPosition -= shift;
        shifted = (arrow, shift);
    }

    private protected abstract Task Fill(TooltipData data, CancellationToken token);
}

public abstract class TooltipView<T> : TooltipView where T : TooltipData
{
    public new T? Data => base.Data as T;

    public sealed override Type DataType => typeof(T);

    protected abstract Task Initialize(T data, CancellationToken token);

    /// <summary>
    /// The cast holds because TooltipCanvas picks the view whose DataType is the data's own class.
    /// </summary>
    private protected sealed override Task Fill(TooltipData data, CancellationToken token) => Initialize((T)data, token);
}
