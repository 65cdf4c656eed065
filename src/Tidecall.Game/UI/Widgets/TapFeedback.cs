/*
 * Recognises taps and plays a pooled effect for each. TapFeedback remembers where the pointer went
 * down and, on a release nearby, takes an item from the pool, places it and calls Set. The item
 * times itself, switches itself off and raises OnFinish, which hands it back to the pool.
 */
namespace Tidecall.Game.UI;

/// <summary>Shows an effect wherever the pointer goes down and comes up again without having moved far.</summary>
public sealed class TapFeedback : Component
{
    /// <summary>Of the screen's height.</summary>
    private const float FarthestShare = 0.05f;

    private QueuePool<TapFeedbackItem>? itemsPool;
    private Vector2? tapPosition;

    public TapFeedbackItem? TapFeedbackItemTemplate { get; init; }

    protected override void OnCreated()
    {
        if (TapFeedbackItemTemplate != null)
            itemsPool = new QueuePool<TapFeedbackItem>(CreateItem, disposeItemFunction: item => item.Object.Destroy());
    }

    protected override void OnUpdate()
    {
        // A press that is already being followed keeps its first position.
        if (Input.PointerWentDown)
            tapPosition ??= Input.PointerPosition;
        if (tapPosition is not { } start)
            return;

        // On a screen 1080 high the pointer may stray 54. Going farther even once drops the tap
        // until the next press.
        var isNear = Vector2.Distance(start, Input.PointerPosition) <= Device.Current.ScreenSize.Y * FarthestShare;
        if (!isNear || Input.PointerWentUp)
            tapPosition = null;
        if (!isNear || !Input.PointerWentUp || itemsPool?.GetItem() is not { } item)
            return;

        item.Object.Position = new Vector3(Input.PointerPosition, 0);
        item.Set();
    }

    protected override void OnDestroyed() => itemsPool?.Dispose();

    private TapFeedbackItem CreateItem()
    {
        var item = TapFeedbackItemTemplate!.Copy(Object);
        // Subscribed once, when the item is made, so reuse does not free it twice.
        item.OnFinish += itemsPool!.FreeItem;
        return item;
    }
}

public sealed class TapFeedbackItem : Component
{
    private float startupTime;

    public event Action<TapFeedbackItem>? OnFinish;

    public float Duration { get; init; } = 1;

    public void Set() => (Object.Active, startupTime) = (true, Clock.Time);

    protected override void OnUpdate()
    {
        if (Clock.Time - startupTime < Duration)
            return;

        Object.Active = false;
        OnFinish?.Invoke(this);
    }
}
