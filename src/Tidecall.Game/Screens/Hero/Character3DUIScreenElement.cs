using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The presenter inside a page or popup. It stands beside the <see cref="Showcase"/> that takes its picture.</summary>
public sealed class Character3DUIScreenElement : Character3DUI
{
    public DragInputReader? ControlContainersRotationsInput { get; init; }

    protected override void OnCreated() => Setup(ControlContainersRotationsInput);
}
