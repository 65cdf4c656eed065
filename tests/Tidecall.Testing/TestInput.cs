namespace Tidecall.Testing;

/// <summary>A player's hands: everything goes through the input queue and the hit test, as it does in the window.</summary>
public static partial class TestInput
{
    public static void MovePointer(this TestHost host, Vector2 pixel)
    {
        Input.Queue.MovePointer(pixel);
        host.Frames();
    }

    public static void Press(this TestHost host, Vector2 pixel)
    {
        Input.Queue.MovePointer(pixel);
        Input.Queue.PressPointer();
        host.Frames();
    }

    public static void Release(this TestHost host)
    {
        Input.Queue.ReleasePointer();
        host.Frames();
    }

    public static void Tap(this TestHost host, Vector2 pixel)
    {
        host.Press(pixel);
        host.Release();
    }

    /// <summary>
    /// Taps its middle, whatever lies there. Fails if the object isn't shown at all. The tap is meant, and isn't so hasty as to pass for the
    /// rest of the last one.
    /// </summary>
    public static void Tap(this TestHost host, SceneObject target)
    {
        host.Press(target);
        host.Release();
    }

    public static void Tap(this TestHost host, Component target) => host.Tap(target.Object);

    /// <summary>A tap by a trembling hand: it slips, holds on for long, and often comes down once more.</summary>
    public static void Fumble(this TestHost host, Vector2 pixel, Random dice)
    {
        for (var taps = dice.Next(1, 3); taps > 0; taps--)
        {
            host.Press(pixel + Slip());
            host.Run(dice.NextSingle() * 1.5f, step: 0.05f);
            host.MovePointer(Input.PointerPosition + Slip());
            host.Release();
            host.Run(0.15f + dice.NextSingle() * 0.35f, step: 0.05f);
        }

        Vector2 Slip() => Vector2.Transform(new Vector2(dice.Next(5, 20), 0), Matrix3x2.CreateRotation(dice.NextSingle() * MathF.Tau));
    }

    public static void Press(this TestHost host, Component target) => host.Press(target.Object);

    /// <summary>Whether a tap on its middle would arrive at it, at a part of it, or at the control that it is a part of.</summary>
    public static bool CanBeTapped(this SceneObject target) =>
        target.IsLive
            && new Rect(Vector2.Zero, Device.Current.ScreenSize).Contains(Middle(target))
            && UiSystem.Current.HitTest(Middle(target))?.Object is { } hit && (hit.IsAtOrBelow(target) || target.IsAtOrBelow(hit));

    /// <summary>Presses, moves in even steps, one a frame, and lets go while still moving.</summary>
    public static void Drag(this TestHost host, Vector2 from, Vector2 to, int frames = 10)
    {
        host.Press(from);
        for (var i = 1; i <= frames; i++)
            host.MovePointer(Vector2.Lerp(from, to, (float)i / frames));
        host.Release();
    }

    /// <param name="notches">Negative scrolls down.</param>
    public static void TurnWheel(this TestHost host, Component over, float notches)
    {
        Input.Queue.MovePointer(Middle(over.Object));
        Input.Queue.TurnWheel(new Vector2(0, notches));
        host.Frames();
    }

    /// <summary>Presses the keys in their order for a frame, then lets go of them.</summary>
    public static void PressKeys(this TestHost host, params Key[] keys)
    {
        Array.ForEach(keys, Input.Queue.PressKey);
        host.Frames();
        Array.ForEach(keys, Input.Queue.ReleaseKey);
        host.Frames();
    }

    public static void PressBack(this TestHost host) => host.PressKeys(Key.Escape);

    public static void Type(this TestHost host, string text)
    {
        Input.Queue.Type(text);
        host.Frames();
    }

    private static Vector2 Middle(SceneObject target) =>
        target.IsLive ? ((UiRect)target).WorldRect.Center : throw new InvalidOperationException($"'{target}' is not shown.");

    private static void Press(this TestHost host, SceneObject target)
    {
        while (Input.IsRestOfTap(Middle(target)) && target.CanBeTapped())
            host.Frames();
        host.Press(Middle(target));
    }
}
