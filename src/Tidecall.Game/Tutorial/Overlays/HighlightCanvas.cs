using Tidecall.Game.UI;

namespace Tidecall.Game.Tutorial;

/// <summary>Darkens the screen but for a pulsing hole around one element, and points at that.</summary>
public sealed class HighlightCanvas : SpotlightCanvas,
    IMessageReceiver<Message.Ui.HighlightElement>, IMessageReceiver<Message.Ui.CancelHighlight>
{
    private static readonly Vector2 HandSlant = Vector2.Normalize(new Vector2(2, 3));

    private HighlightingCenterType centerType;
    private float swing;
    private Tween? pulse;
    private int requests;

    public enum HighlightingCenterType { None, Circle, RoundedSquare }

    /// <summary>On the stage; authored with an alpha of 0.</summary>
    public UiGroup Fader { get; init; } = null!;
    public HoleFrame Darkness { get; init; } = null!;

    /// <summary>Laid over the hole.</summary>
    public UiRect Center { get; init; } = null!;

    /// <summary>In the centre: what darkens the hole's corners and draws its rim.</summary>
    public Dictionary<HighlightingCenterType, SceneObject> CenterShapes { get; init; } = [];

    /// <summary>Its finger tip is at its pivot, and points up.</summary>
    public UiRect Hand { get; init; } = null!;

    /// <summary>The least room between the element and the darkness.</summary>
    public float Margin { get; init; }

    /// <summary>How far the hole's edges swing outward.</summary>
    public float AnimationSize { get; init; } = 50;
    public float AnimationDuration { get; init; } = 0.4f;

    public MessageAction OnMessageReceived(Message.Ui.HighlightElement message, bool consumed) =>
        ShowHighlight(message.ElementId, message.Element, message.Offset, message.CenterType, message.FadingTime)
            .ThenAnswer(message.OnFinished);

    public MessageAction OnMessageReceived(Message.Ui.CancelHighlight message, bool consumed) =>
        HideHighlight(message.FadingTime).ThenAnswer(message.OnFinished);

    public async Task ShowHighlight(string id, UiRect target, Rect offset, HighlightingCenterType center, float fadingTime)
    {
        using var hold = ScreenClickBlocker.DoLock(new object());
        requests++;
        (centerType, swing) = (center, 1);
        foreach (var (type, shape) in CenterShapes)
            shape.Active = type == center;
        Begin(id, target.GetAbove<UberUiComponent>()!, offset);

        pulse?.Kill();
        pulse = Tween.Between(this, 1, 0, AnimationDuration, ratio => swing = ratio).SetLoops(Tween.Endless, backAndForth: true);
        await FadeTo(1, fadingTime);
    }

    public async Task HideHighlight(float fadingTime)
    {
        using var hold = ScreenClickBlocker.DoLock(new object());
        var request = ++requests;
        await FadeTo(0, fadingTime);
        if (request != requests)
            return;

        pulse?.Kill();
        End();
    }

    protected override void Arrange(Rect hole)
    {
        base.Arrange(hole);
        var dark = WithinStage(Widened(hole, Margin + swing * AnimationSize));
        Darkness.Surround(dark, Stage.Size);
        Center.PlaceAt(dark);
        PointAt(Widened(hole, Margin));
    }

    /// <summary>So that the rim is seen all round an element at the window's edge.</summary>
    private Rect WithinStage(Rect hole) =>
        Rect.Between(Vector2.Clamp(hole.Min, Vector2.Zero, Stage.Size), Vector2.Clamp(hole.Max, Vector2.Zero, Stage.Size));

    /// <summary>To whole pixels, or a seam would show between the dark parts.</summary>
    private Rect Widened(Rect hole, float by)
    {
        var pixelsPerUnit = Stage.WorldRect.Width / Stage.Size.X;
        return Rect.Between(Snap(hole.Min - new Vector2(by)), Snap(hole.Max + new Vector2(by)));

        Vector2 Snap(Vector2 point) => Vector2.Round(point * pixelsPerUnit) / pixelsPerUnit;
    }

    /// <summary>The hand comes from the side where the screen has room for it.</summary>
    private void PointAt(Rect hole)
    {
        var (middle, half) = (Stage.Size / 2, hole.Size / 2);
        var direction = HandSlant * new Vector2(hole.Max.X < middle.X ? -1 : 1, hole.Center.Y < middle.Y ? -1 : 1);
        var reach = centerType == HighlightingCenterType.Circle
            ? 1 / (HandSlant / half).Length()
            : Math.Min(half.X / HandSlant.X, half.Y / HandSlant.Y);
        Hand.PlaceAt(new Rect(hole.Center - direction * reach, Vector2.Zero));
        Hand.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(-direction.X, direction.Y));
    }

    private Task FadeTo(float alpha, float time)
    {
        Tween.KillAllOf(Fader);
        if (time > 0 && Fader.Alpha != alpha)
            return Fader.TweenAlpha(alpha, time).SetEase(Ease.Linear).ToTaskSafe();

        Fader.Alpha = alpha;
        return Task.CompletedTask;
    }
}
