/*
 * Scrolls rows of differing heights by drag, inertia, spring and animation. The state is
 * firstPosition, the position of items[0], and offset, the place where that row begins. OnUpdate
 * picks one mover for the frame; those that change offset then call Arrange, which fetches and
 * drops rows to fill the viewport, handles an overshoot and places the rows and the scroll bar.
 * GetItem and RemoveItem must be set before Setup is given any rows.
 */
namespace Tidecall.Game.DevTools;

/// <summary>
/// A list of rows of any height that keeps only those in view. Lengths in here run from the anchored edge into the viewport,
/// and a position is a row's place in that direction; speeds are in viewport heights.
/// </summary>
public sealed class FluidVerticalList : Component
{
    private const int SpeedSamples = 10;

    private readonly List<UiRect> items = [];
    private readonly float[] speedBuffer = new float[SpeedSamples];
    private int numberOfItems, firstPosition, speedBufferCount;
    private int? animationTarget;
    /// <summary>
    /// offset is negative when the first row is partly scrolled out, and positive when a gap has
    /// opened before it. inertiaSpeed is a length per second, not in viewport heights.
    /// </summary>
    private float offset, molasses, inertiaSpeed, lastPointerY;
    private bool isTapping;

    public enum Anchor { Top, Bottom }

    public Anchor AnchorType { get; init; }

    public float SpringEffectSpeed { get; init; } = 2;

    /// <summary>The overshoot at which a drag no longer moves the list; 0 turns the resistance off.</summary>
    public float MolassesFactorMaxExtent { get; init; } = 0.22f;

    public float Friction { get; init; } = 0.1f;

    public float AnimationSpeedBase { get; init; } = 3;

    public UiRect? ScrollBarBg { get; init; }

    public UiRect? ScrollBarContent { get; init; }

    /// <summary>Supplies the row of a data index.</summary>
    public Func<int, UiRect> GetItem { get; set; } = null!;

    /// <summary>Takes back a row that is no longer shown.</summary>
    public Action<UiRect> RemoveItem { get; set; } = null!;

    private float Height => UiRect.Size.Y;

    private float Edge => AnchorType == Anchor.Top ? 1 : 0;

    private float Inward => AnchorType == Anchor.Top ? -1 : 1;

    private float End
    {
        get
        {
            var end = offset;
            foreach (var row in items)
                end += row.Size.Y;
            return end;
        }
    }

    public void Setup(int count)
    {
        UiRect.SetPivotInPlace(UiRect.Pivot with { Y = Edge });
        if (ScrollBarContent is { } thumb)
            (thumb.AnchorMin, thumb.AnchorMax, thumb.Pivot) = (new Vector2(0, Edge), new Vector2(1, Edge), new Vector2(0.5f, Edge));
        // Shown rows would keep their old content, so all are given back before the new count is
        // set.
        ClearAllItems();
        SetNumberOfItems(count);
    }

    /// <summary>Shown rows keep their data; if none of them is left, the list returns to its start.</summary>
    public void SetNumberOfItems(int value)
    {
        while (items.Count > 0 && AnchorType == Anchor.Top && firstPosition + items.Count > value)
            Drop(items.Count - 1);
        while (items.Count > 0 && AnchorType == Anchor.Bottom && Mirror(firstPosition) >= value)
            DropFirst();

        // With Bottom, added data comes before the shown rows, so their positions shift. Growing
        // from 10 to 12 moves data index 9 from position 0 to 2, and 12 - 1 - 2 is 9 again. Mirror
        // in the loop above needs the old count, so numberOfItems is set last.
        if (items.Count == 0)
            (firstPosition, offset, molasses) = (0, 0, 0);
        else if (AnchorType == Anchor.Bottom)
            firstPosition += value - numberOfItems;
        (numberOfItems, animationTarget) = (value, null);
        Arrange();
    }

    public void ClearAllItems() => SetNumberOfItems(0);

    /// <summary>Scrolls until the row stands at the anchored edge, or the list ends.</summary>
    public void AnimateTo(int idx, bool canInterruptTouch)
    {
        // Ending the touch sets inertiaSpeed, so it must come before the line that clears it. A
        // touch that is not interrupted goes first, and the animation begins after it.
        if (canInterruptTouch)
            OnInteractionEnded();
        (molasses, inertiaSpeed, animationTarget) = (0, 0, Mirror(Math.Clamp(idx, 0, Math.Max(numberOfItems - 1, 0))));
    }

    public void OnInteractionStarted(Vector2 localPosition) =>
        (isTapping, animationTarget, lastPointerY, speedBufferCount) = (true, null, localPosition.Y, 0);

    public void OnInteractionOngoing(Vector2 localPosition)
    {
        var step = (localPosition.Y - lastPointerY) * Inward * (1 - molasses);
        lastPointerY = localPosition.Y;
        if (Clock.DeltaTime > 0)
            speedBuffer[speedBufferCount++ % SpeedSamples] = step / Clock.DeltaTime;
        offset += step;
        Arrange();
    }

    public void OnInteractionEnded()
    {
        isTapping = false;
        // The buffer is a ring of the last 10 speeds, and Take with a larger count returns all of
        // them. Fewer than 2 samples give no fling.
        inertiaSpeed = speedBufferCount < 2 ? 0 : speedBuffer.Take(speedBufferCount).Average();
    }

    protected override void OnUpdate()
    {
        if (numberOfItems < 1)
            return;

        var pointer = UiRect.ScreenToLocal(Input.PointerPosition);
        if (isTapping && Input.IsPointerHeld)
            OnInteractionOngoing(pointer);
        else if (isTapping)
            OnInteractionEnded();
        else if (Input.PointerWentDown && UiRect.Rect.Contains(pointer))
            OnInteractionStarted(pointer);
        else if (animationTarget is { } target)
            Animate(target);
        else
            Coast();
    }

    /// <summary>Turns a position into a data index, and back.</summary>
    private int Mirror(int index) => AnchorType == Anchor.Top ? index : numberOfItems - 1 - index;

    private void Coast()
    {
        // Molasses left from a drag means that it was let go in an overshoot, where only the
        // spring may move the list.
        if (molasses > 0)
            inertiaSpeed = 0;
        offset += inertiaSpeed * Clock.DeltaTime;
        inertiaSpeed = MathF.CopySign(Math.Max(Math.Abs(inertiaSpeed) - Friction * Height * Clock.DeltaTime, 0), inertiaSpeed);
        Arrange();
    }

    private void Animate(int target)
    {
        var step = AnimationSpeedBase * Height * Clock.DeltaTime;
        var row = target - firstPosition;
        // The heights of rows that are not loaded are unknown, so twice the step stands for too
        // far: the list moves one full step and goes on. At a step of 48, a loaded row 30 away is
        // reached at once.
        var distance = row < 0 ? -step * 2 : row >= items.Count ? step * 2 : offset + items.Take(row).Sum(item => item.Size.Y);
        offset -= Math.Clamp(distance, -step, step);
        if (!Arrange() || Math.Abs(distance) <= step)
            animationTarget = null;
    }

    /// <summary>False when an end of the list was met.</summary>
    private bool Arrange()
    {
        if (Height <= 0 || numberOfItems < 1)
            return false;

        molasses = 0;
        while (offset > 0 && firstPosition > 0)
            offset -= Fetch(--firstPosition, at: 0).Size.Y;
        while ((items.Count == 0 || End < Height) && firstPosition + items.Count < numberOfItems)
            Fetch(firstPosition + items.Count, at: items.Count);
        // At least one row is kept, since PlaceThumb reads the first and the last. With offset -30
        // and rows of 20, the first ends at -10 and is dropped, which leaves offset -10.
        while (items.Count > 1 && offset + items[0].Size.Y <= 0)
            DropFirst();
        while (items.Count > 1 && End - items[^1].Size.Y >= Height)
            Drop(items.Count - 1);

        // A list that fits is at rest at its start, however much room is left at the far edge.
        var roomAtEnd = Math.Max(Height - End, 0);
        // In a viewport of 100, rows of 60 in all at offset -10 give max(-50, -10) = -10 and
        // return to the start, while 120 at offset -30 give max(-10, -30) = -10 and end flush with
        // the far edge.
        var overshoot = offset > 0 ? offset : firstPosition > 0 ? -roomAtEnd : Math.Max(-roomAtEnd, offset);
        if (overshoot != 0)
            Resist(overshoot);
        PlaceRows();
        PlaceThumb();
        return overshoot == 0;
    }

    private void Resist(float overshoot)
    {
        if (isTapping)
        {
            // At a height of 1000 and an extent of 0.22, an overshoot of 110 gives 0.5, so the
            // next drag step counts half.
            molasses = MolassesFactorMaxExtent > 0 ? Math.Min(Math.Abs(overshoot) / Height / MolassesFactorMaxExtent, 1) : 0;
            return;
        }

        var step = Clock.DeltaTime * SpringEffectSpeed * Height;
        (inertiaSpeed, offset) = (0, offset - Math.Clamp(overshoot, -step, step));
    }

    private void PlaceRows()
    {
        var along = offset;
        foreach (var row in items)
        {
            row.AnchoredPosition = new Vector2(0, along * Inward);
            along += row.Size.Y;
        }
    }

    private void PlaceThumb()
    {
        if (ScrollBarBg is null || ScrollBarContent is not { } thumb)
            return;

        // The thumb counts all rows as equally long. With 10 rows on a bar of 200, 5 loaded rows
        // with half of the first and a quarter of the last hidden give 4.25 * 20 = 85.
        var rowLength = ScrollBarBg.Size.Y / numberOfItems;
        var (before, after) = (Math.Clamp(-offset / items[0].Size.Y, 0, 1), Math.Clamp((End - Height) / items[^1].Size.Y, 0, 1));
        var isWhole = items.Count >= numberOfItems;
        thumb.SetSize(Axis.Vertical, (isWhole ? numberOfItems : items.Count - before - after) * rowLength);
        thumb.AnchoredPosition = thumb.AnchoredPosition with { Y = isWhole ? 0 : (firstPosition + before) * rowLength * Inward };
    }

    private UiRect Fetch(int position, int at)
    {
        var row = GetItem(Mirror(position));
        if (row.Parent != Object)
            row.SetParent(Object);
        // Read before the anchors change and set again after, as new anchors can change the size.
        var height = row.Size.Y;
        (row.Pivot, row.AnchorMin, row.AnchorMax) =
            (row.Pivot with { Y = Edge }, row.AnchorMin with { Y = Edge }, row.AnchorMax with { Y = Edge });
        row.SetSize(Axis.Vertical, height);
        Layout.Rebuild(row);
        items.Insert(at, row);
        return row;
    }

    private void DropFirst()
    {
        // Moving offset on by the lost height keeps the other rows where they are.
        offset += items[0].Size.Y;
        firstPosition++;
        Drop(0);
    }

    private void Drop(int index)
    {
        var row = items[index];
        items.RemoveAt(index);
        RemoveItem(row);
    }
}
