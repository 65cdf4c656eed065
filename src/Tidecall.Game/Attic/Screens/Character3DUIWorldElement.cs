using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;

namespace Tidecall.Game.Attic;

/// <summary>The presenter as the 3D part of a screen state; the state's page hands it a drag area.</summary>
public sealed class Character3DUIWorldElement : SMWorldElement
{
    public Character3DUI Character3DUI { get; init; } = null!;
}
