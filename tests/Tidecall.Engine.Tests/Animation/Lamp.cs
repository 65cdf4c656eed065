/*
 * Serves animation tests as a target: tracks write Power and Color, clip events call Hear, and the
 * texts are kept in order of arrival.
 */
namespace Tidecall.Engine.Tests;

/// <summary>Something for clips to drive and to call.</summary>
internal sealed class Lamp : Component
{
    public List<string> Heard { get; } = [];

    public float Power { get; init; } = 1;

    public Color Color { get; set; } = Color.Red;

    /// <summary>
    /// Each clip lasts one second, so seconds and normalized time are the same number.
    /// </summary>
    public static AnimationClip Clip(string name, float from, float to, bool loop = false, params (float Time, string Text)[] events) =>
        new()
    {
        Name = name,
        Length = 1,
        IsLooping = loop,
        Tracks = [new() { Component = nameof(Lamp), Property = nameof(Power), Channels = [Curve.Linear((0, from), (1, to))] }],
        Events = [.. events.Select(call => new ClipEvent { Time = call.Time, Function = nameof(Hear), Text = call.Text })],
    };

    public void Hear(string text)
    {
        Heard.Add(text);
        // Switches the object off in the midst of event handling.
        if (text == "off") Object.Active = false;
    }
}
