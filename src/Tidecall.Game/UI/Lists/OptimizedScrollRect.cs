namespace Tidecall.Game.UI;

/// <summary>
/// A long list or grid of which only the lines in view exist. Its owner lends it the elements; two expanders, before and after
/// them in the content, stand in for all the others. A line is one element of a list, or one row or column of a grid.
/// </summary>
public class OptimizedScrollRect : NestedScrollRect
{
    private readonly List<UiRect> visibleElements = [];
    private GridLayout? grid;
    private int totalNumberOfElements, lineCapacity = 1;
    private float layoutSpacing, averageSize, lengthBefore;
    private int? scheduledJump;
    private Tween? animation;

    public event Action<int, UiRect>? OnRefreshItemRequested;

    public event Action<UiRect>? OnRemoveItemRequested;

    public event Action<float>? OnNormalizedPositionChanged;

    /// <summary>The owner supplies the element for an index.</summary>
    public event Func<int, UiRect>? OnAddItemRequested;

    /// <summary>The parent of the elements, with a stack or a grid layout.</summary>
    public UiRect EntriesContentContainer { get; init; } = null!;

    public LayoutElement StartingExpander { get; init; } = null!;

    public LayoutElement EndingExpander { get; init; } = null!;

    /// <summary>It has been set up and shows at least one element.</summary>
    public bool IsInitialized => visibleElements.Count > 0;

    public float ViewportSize => Viewport.Size[(int)Axis];

    public float ContentPosition => Content.AnchoredPosition[(int)Axis];

    public IReadOnlyList<UiRect> VisibleElements => visibleElements;

    public int FirstVisibleElementIndex { get; private set; }

    public int LastVisibleElementIndex => FirstVisibleElementIndex + visibleElements.Count - 1;

    /// <summary>Along the list's axis. A vertical list starts at 1, a horizontal one at 0.</summary>
    public new float NormalizedPosition
    {
        get => Vertical ? VerticalPosition : HorizontalPosition;
        set
        {
            if (Vertical)
                VerticalPosition = value;
            else
                HorizontalPosition = value;
        }
    }

    /// <summary>Along the list's axis.</summary>
    public new float Velocity
    {
        get => base.Velocity[(int)Axis];
        set => base.Velocity = Vertical ? base.Velocity with { Y = value } : base.Velocity with { X = value };
    }

    protected int Count => totalNumberOfElements;

    protected bool IsAnimating => animation is { IsActive: true };

    private Axis Axis => Vertical ? Axis.Vertical : Axis.Horizontal;

    private float Pitch => Math.Max(averageSize + layoutSpacing, 1);

    /// <summary>Where the viewport begins, measured from the place of the list's first line.</summary>
    private float ViewStart
    {
        get => (Vertical ? ContentPosition : -ContentPosition) - Margin;
        set => MoveContent(Math.Min(value, Range[(int)Axis] - Margin) - ViewStart);
    }

    private float Margin => (Content.Get<LayoutGroup>()?.Padding.Start[(int)Axis] ?? 0)
        + EntriesContentContainer.Get<LayoutGroup>()!.Padding.Start[(int)Axis];

    /// <summary>Where the line after the shown ones begins.</summary>
    private float ShownEnd
    {
        get
        {
            var end = lengthBefore;
            for (var i = 0; i < visibleElements.Count; i += lineCapacity)
                end += Extent(i);
            return end;
        }
    }

    /// <summary>Lays the list out anew and scrolls to the line of the start index. Where that is the first line already, nothing moves.</summary>
    public virtual void Setup(int argTotalNumberOfElements, int argStartFromElementAtIndex = 0)
    {
        var group = EntriesContentContainer.Get<LayoutGroup>();
        if (group == null)
        {
            PlatformLog.Error("There is no layout group in the OptimizedScrollRect");
            return;
        }

        (int First, float Hidden)? before = IsInitialized ? (FirstVisibleElementIndex, ViewStart - lengthBefore) : null;
        GiveBackAll();
        Layout.Rebuild(Content);
        grid = group as GridLayout;
        layoutSpacing = grid?.Spacing[(int)Axis] ?? ((StackLayout)group).Spacing;
        lineCapacity = grid?.LineCapacity ?? 1;
        totalNumberOfElements = Math.Max(argTotalNumberOfElements, 0);

        var start = argStartFromElementAtIndex < totalNumberOfElements ? Math.Max(argStartFromElementAtIndex, 0) : 0;
        FirstVisibleElementIndex = start - start % lineCapacity;
        lengthBefore = 0;
        FillTo(Math.Max(ViewportSize, 1));
        averageSize = IsInitialized ? ShownEnd / Lines(visibleElements.Count) - layoutSpacing : 0;
        lengthBefore = Pitch * (FirstVisibleElementIndex / lineCapacity);
        SizeExpanders();
        Layout.Rebuild(Content);
        if (before is { } same && same.First == FirstVisibleElementIndex)
        {
            ViewStart = lengthBefore + same.Hidden;
        }
        else
        {
            Stop();
            ViewStart = lengthBefore > 0 ? lengthBefore : -Margin;
        }

        Recycle();
    }

    public void ResetView()
    {
        StopAnimation();
        GiveBackAll();
        (FirstVisibleElementIndex, totalNumberOfElements, lengthBefore) = (0, 0, 0);
        SizeExpanders();
    }

    /// <summary>The elements that are shown stay, as far as they are still part of the list.</summary>
    public void SetNewNumberOfElements(int newTotalNumberOfElements)
    {
        if (!IsInitialized || newTotalNumberOfElements <= FirstVisibleElementIndex)
        {
            Setup(newTotalNumberOfElements, IsInitialized ? newTotalNumberOfElements - 1 : 0);
            return;
        }

        totalNumberOfElements = newTotalNumberOfElements;
        while (LastVisibleElementIndex >= totalNumberOfElements)
            GiveBack(visibleElements.Count - 1);
        if (visibleElements.Count % lineCapacity != 0)
            CompleteLastLine();
        SizeExpanders();
    }

    public void RefreshVisibleElements()
    {
        for (var i = 0; i < visibleElements.Count; i++)
            OnRefreshItemRequested?.Invoke(FirstVisibleElementIndex + i, visibleElements[i]);
    }

    /// <summary>Takes effect in the next late update in which the list shows elements.</summary>
    public void JumpToElement(int elementIndex) => scheduledJump = elementIndex;

    public void AnimateToElement(int elementIndex, float time, Ease ease, Action? finishedCallback = null)
    {
        StopAnimation();
        animation = TweenPositionTo(GetNormalizedPositionForIndex(elementIndex), time).SetEase(ease).OnComplete(() =>
        {
            animation = null;
            finishedCallback?.Invoke();
        });
    }

    public void StopAnimation()
    {
        animation?.Kill();
        animation = null;
    }

    public float GetNormalizedPositionForIndex(int elementIndex)
    {
        var share = totalNumberOfElements > 1 ? Math.Clamp(elementIndex / (totalNumberOfElements - 1f), 0, 1) : 0;
        return Vertical ? 1 - share : share;
    }

    protected Tween TweenPositionTo(float position, float time) =>
        Vertical ? this.TweenVerticalPosition(position, time) : this.TweenHorizontalPosition(position, time);

    protected override void OnCreated() =>
        Scrolled += position => OnNormalizedPositionChanged?.Invoke(Horizontal ? position.X : position.Y);

    protected override void OnLateUpdate()
    {
        if (!IsInitialized)
            return;

        if (grid != null && grid.LineCapacity != lineCapacity)
            Setup(totalNumberOfElements, FirstVisibleElementIndex);

        if (scheduledJump is { } index)
        {
            scheduledJump = null;
            NormalizedPosition = GetNormalizedPositionForIndex(index);
            Recycle();
        }

        base.OnLateUpdate();
        Recycle();
    }

    private void Recycle()
    {
        if (!IsInitialized)
            return;

        var shown = (FirstVisibleElementIndex, LastVisibleElementIndex);
        var start = ViewStart;
        var end = start + ViewportSize;
        if ((start > ShownEnd && LastVisibleElementIndex < totalNumberOfElements - 1) || (end < lengthBefore && shown.Item1 > 0))
            RestartAt(Math.Clamp((int)(start / Pitch), 0, Lines(totalNumberOfElements) - 1));

        while (visibleElements.Count > lineCapacity && lengthBefore + Extent(0) < start)
            RemoveFirstLine();
        while (visibleElements.Count > lineCapacity && ShownEnd - Extent(visibleElements.Count - 1) - layoutSpacing > end)
            RemoveLastLine();
        while (FirstVisibleElementIndex > 0 && lengthBefore > start)
            AddFirstLine();
        FillTo(end + layoutSpacing);

        if (shown != (FirstVisibleElementIndex, LastVisibleElementIndex))
            SizeExpanders();
    }

    private void RestartAt(int line)
    {
        GiveBackAll();
        (FirstVisibleElementIndex, lengthBefore) = (line * lineCapacity, line * Pitch);
        CompleteLastLine();
    }

    private void FillTo(float end)
    {
        while (LastVisibleElementIndex < totalNumberOfElements - 1 && ShownEnd < end)
            CompleteLastLine();
    }

    /// <summary>Fills up the last line; after a full one, adds the next.</summary>
    private void CompleteLastLine()
    {
        while (LastVisibleElementIndex < totalNumberOfElements - 1)
        {
            var element = Borrow(LastVisibleElementIndex + 1);
            visibleElements.Add(element);
            element.SetAsLastSibling();
            if (visibleElements.Count % lineCapacity == 0)
                return;
        }
    }

    private void AddFirstLine()
    {
        for (var i = 0; i < lineCapacity; i++)
        {
            var element = Borrow(FirstVisibleElementIndex - 1);
            FirstVisibleElementIndex--;
            visibleElements.Insert(0, element);
            element.SetAsFirstSibling();
        }

        lengthBefore -= Extent(0);
        if (FirstVisibleElementIndex > 0 && lengthBefore > 0)
            return;

        // With lines of unequal size the estimate is off by now: correct it, and move the content so that nothing seems to move.
        var estimate = Pitch * (FirstVisibleElementIndex / lineCapacity);
        MoveContent(estimate - lengthBefore);
        lengthBefore = estimate;
    }

    private void RemoveFirstLine()
    {
        lengthBefore += Extent(0);
        for (var i = 0; i < lineCapacity; i++)
        {
            GiveBack(0);
            FirstVisibleElementIndex++;
        }
    }

    private void RemoveLastLine()
    {
        do
            GiveBack(visibleElements.Count - 1);
        while (visibleElements.Count % lineCapacity != 0);
    }

    private UiRect Borrow(int index)
    {
        var element = OnAddItemRequested?.Invoke(index)
            ?? throw new InvalidOperationException($"Nobody supplies the elements of '{this}'.");
        if (element.Parent != EntriesContentContainer)
            element.SetParent(EntriesContentContainer);
        return element;
    }

    private void GiveBack(int position)
    {
        var element = visibleElements[position];
        visibleElements.RemoveAt(position);
        OnRemoveItemRequested?.Invoke(element);
    }

    private void GiveBackAll()
    {
        while (visibleElements.Count > 0)
            GiveBack(0);
    }

    /// <summary>The size of a shown element's line, with the spacing after it.</summary>
    private float Extent(int position) =>
        (grid?.CellSize[(int)Axis] ?? Layout.Measure(visibleElements[position], Axis).Preferred) + layoutSpacing;

    private int Lines(int elements) => (elements + lineCapacity - 1) / lineCapacity;

    private void MoveContent(float forward) => Content.AnchoredPosition += Vertical ? new Vector2(0, forward) : new Vector2(-forward, 0);

    private void SizeExpanders()
    {
        var lengthAfter = Pitch * (Lines(totalNumberOfElements) - Lines(LastVisibleElementIndex + 1));
        if (Vertical)
            (StartingExpander.PreferredHeight, EndingExpander.PreferredHeight) = (lengthBefore, lengthAfter);
        else
            (StartingExpander.PreferredWidth, EndingExpander.PreferredWidth) = (lengthBefore, lengthAfter);
    }
}
