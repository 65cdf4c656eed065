using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The presenter inside a page or popup. It stands beside the <see cref="Showcase"/> that takes its picture.</summary>
public sealed class Character3DUIScreenElement : Character3DUI
{
    public DragInputReader? ControlContainersRotationsInput { get; init; }

    protected override void OnCreated() => Setup(ControlContainersRotationsInput);
}

/// <summary>The presenter as the 3D part of a screen state; the state's page hands it a drag area.</summary>
public sealed class Character3DUIWorldElement : SMWorldElement
{
    public Character3DUI Character3DUI { get; init; } = null!;
}
