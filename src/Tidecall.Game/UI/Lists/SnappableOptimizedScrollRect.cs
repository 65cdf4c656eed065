namespace Tidecall.Game.UI;

/// <summary>A horizontal list as a carousel: it comes to rest on an element, and can wiggle once to show that it may be swiped.</summary>
public sealed class SnappableOptimizedScrollRect : OptimizedScrollRect, IClickHandler
{
    private const float HintDelay = 1, HintDuration = 4, HintLength = 2, ReturnDuration = 0.5f, WheelDuration = 0.25f;

    /// <summary>In units of the content; nearer than this it has arrived.</summary>
    private const float SnapDistance = 0.5f;

    private bool isTransitioning, isHintCancelled;
    private float positionBeforeHint;
    private int wheelTarget;
    private float wheelRest;
    private Tween? hintTween;

    /// <summary>With the old index and the new one.</summary>
    public event Action<int, int>? OnSelectedElementChanged;

    public event Action<bool>? OnTransitionStateChanged, OnHintStateChanged;

    public float MinVelocityToTriggerSnap { get; init; } = 1000;

    /// <summary>The share of the remaining way that each frame covers.</summary>
    public float SnapAnimationTime { get; init; } = 0.2f;

    /// <summary>Over 0 to 2: the offset of the normalised position.</summary>
    public Curve CardHint { get; init; } = Curve.Constant(0);

    public int SelectedElementIndex
    {
        get;
        set
        {
            if (field == value)
                return;

            (var old, field) = (field, value);
            OnSelectedElementChanged?.Invoke(old, value);
        }
    } = -1;

    public float THint
    {
        get;
        set
        {
            field = value;
            NormalizedPosition = positionBeforeHint + CardHint.Evaluate(value);
        }
    }

    /// <summary>It stands on an element, and nothing moves it.</summary>
    public bool IsResting => IsFree && Velocity == 0 && Math.Abs(WayToNearest * Range.X) < SnapDistance;

    private bool IsSlow => !IsDragging && !IsAnimating && Math.Abs(Velocity) < MinVelocityToTriggerSnap;

    private bool IsFree => IsSlow && hintTween is not { IsActive: true };

    // A long frame counts as several, or a slow machine would keep the player waiting for seconds before a card can be chosen.
    private float SnapShare => 1 - MathF.Pow(1 - Math.Clamp(SnapAnimationTime, 0, 1), Math.Max(1, Clock.UnscaledDeltaTime * 60));

    private int Nearest => (int)MathF.Round(Math.Clamp(NormalizedPosition, 0, 1) * Math.Max(Count - 1, 0));

    private float WayToNearest => GetNormalizedPositionForIndex(Nearest) - NormalizedPosition;

    public override void Setup(int argTotalNumberOfElements, int argStartFromElementAtIndex = 0)
    {
        hintTween?.Kill();
        base.Setup(argTotalNumberOfElements, argStartFromElementAtIndex);
        isHintCancelled = false;
    }

    /// <summary>Ends when the hint has begun, a second from now.</summary>
    public async Task PlayHint()
    {
        positionBeforeHint = NormalizedPosition;
        THint = 0;
        await Wait.Seconds(HintDelay, DestroyToken);
        if (isHintCancelled || !IsInitialized)
            return;

        // A hint whose curve has come to rest is over.
        var length = Math.Min(CardHint.Duration, HintLength);
        OnHintStateChanged?.Invoke(true);
        PlayToEndOfHint(
            Tween.Between(this, 0, length, HintDuration * length / HintLength, value => THint = value).SetEase(Ease.Linear));
    }

    /// <summary>Ends the hint where it stands.</summary>
    public void CancelHint(bool transitioning)
    {
        if (!transitioning)
            return;

        OnHintStateChanged?.Invoke(false);
        isHintCancelled = true;
        hintTween?.Kill();
    }

    public void CancelHintAndReturn()
    {
        if (isHintCancelled)
            return;

        isHintCancelled = true;
        hintTween?.Kill();
        PlayToEndOfHint(TweenPositionTo(positionBeforeHint, ReturnDuration).SetEase(Ease.OutCubic));
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        StopAnimation();
        base.OnBeginDrag(pointer);
        if (IsDragging)
            BeginTransition();
    }

    /// <summary>A notch is one element. Touchpads report fractions, which add up to one.</summary>
    public override void OnWheel(PointerEvent pointer)
    {
        wheelRest += pointer.Delta.X + pointer.Delta.Y;
        var notches = (int)wheelRest;
        wheelRest -= notches;
        if (notches != 0)
            GlideTo(Math.Clamp((IsAnimating ? wheelTarget : Nearest) - notches, 0, Math.Max(Count - 1, 0)));
    }

    /// <summary>An element that is tapped comes to the middle.</summary>
    public void OnClick(PointerEvent pointer)
    {
        for (var index = FirstVisibleElementIndex; index <= LastVisibleElementIndex; index++)
        {
            if (index != Nearest && VisibleElements[index - FirstVisibleElementIndex].WorldRect.Contains(pointer.Position))
                GlideTo(index);
        }
    }

    private void GlideTo(int elementIndex)
    {
        if (IsDragging || elementIndex < 0 || elementIndex >= Count)
            return;

        BeginTransition();
        AnimateToElement(wheelTarget = elementIndex, WheelDuration, Ease.OutCubic);
    }

    protected override void OnLateUpdate()
    {
        if (IsInitialized && IsFree && WayToNearest * Range.X is var way && Math.Abs(way) > SnapDistance / 10)
            NormalizedPosition += WayToNearest * (Math.Abs(way) < SnapDistance ? 1 : SnapShare);

        base.OnLateUpdate();
        if (!IsInitialized)
            return;

        if (isTransitioning && IsSlow)
        {
            isTransitioning = false;
            OnTransitionStateChanged?.Invoke(false);
        }

        SelectedElementIndex = Nearest;
    }

    private void PlayToEndOfHint(Tween tween) => hintTween = tween.OnComplete(() => OnHintStateChanged?.Invoke(false));

    private void BeginTransition()
    {
        if (isTransitioning)
            return;

        // The hint ends first: whoever listens to both events is left with "moving".
        if (!isHintCancelled || hintTween is { IsActive: true })
            CancelHint(true);
        isTransitioning = true;
        OnTransitionStateChanged?.Invoke(true);
    }
}
